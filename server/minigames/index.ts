import { answers } from '../answers';
import { refusal } from '../world/refusal';
import { calendar } from './calendar';
import { askFriends, helpFriend } from './friends';
import { entryOf, GAME_OVER, recordOf } from './game';
import { GAMES, gameWith } from './games';
import { highRoller } from './high-roller';
import { minigamesAtHome } from './home';
import { shooter } from './shooter';
import { buyStock, tiersOf } from './store';

/** Paths that all minigames share. Those of a single game are in its own file. */
const games = answers({
  'load_minigame_list/all': ({ player }) => ({ minigames: GAMES.map((game) => entryOf(player, game)) }),
  'load_minigame/:game': ({ player }, id) => {
    const game = gameWith(id);
    if (!game) return refusal(GAME_OVER);
    game.opened?.(player);
    return { minigame: recordOf(player, game) };
  },
  'do_minigame_store/:game': (_request, id) => {
    const game = gameWith(id);
    return game ? { items: tiersOf(game) } : { msg: GAME_OVER };
  },
  'do_minigame_buyshots/:game/:tier': ({ player }, id, tier) => buyStock(player, id, tier),
  'do_minigame_feed/:game': ({ player }, id) => ({
    feed_items: gameWith(id)
      ?.stateOf(player)
      .feed.map((text) => ({ text })),
  }),
  'do_minigame_payoutlist/:game': () => ({}),
  'do_minigame_payoutlist_help/:game': ({ player }, id) => gameWith(id)?.rules(player) ?? { msg: GAME_OVER },

  'load_minigame_help_data/:game': ({ player }, id) => ({
    help: { helping: gameWith(id)?.stateOf(player).helpers.size },
  }),
  'do_minigame_request_help/:game': ({ player }, id) => ({ response: askFriends(player, id) }),
  'minigame_help_friend/:game/:friend/:time': ({ world, player }, id, friend) =>
    helpFriend(player, world.players.get(Number(friend)), id),
  'do_minigame_help/:game/:friend/:time': ({ world, player }, id, friend) => ({
    response: helpFriend(player, world.players.get(Number(friend)), id),
  }),
});

export const minigames = [games, calendar, highRoller, shooter, minigamesAtHome].flat();
