import { answers } from '../answers';
import { beginAgain, calendarEntry, calendarRecord, calendarRules, doorsFor, openDoor } from './calendar';
import { askFriends, helpFriend } from './friends';
import { GONE, gameWith } from './games';
import { minigamesAtHome } from './home';
import { buyStock, tiersOf } from './store';

const games = answers({
  'load_minigame_list/all': ({ player }) => ({ minigames: [calendarEntry(player)] }),
  'load_minigame/:game': ({ player }, id) => {
    if (!gameWith(id)) return { txn: false, msg: GONE };
    beginAgain(player);
    return { minigame: calendarRecord(player) };
  },
  'do_minigame_store/:game': (_request, id) => {
    const game = gameWith(id);
    return game ? { items: tiersOf(game) } : { msg: GONE };
  },
  'do_minigame_buyshots/:game/:tier': ({ player }, id, tier) => buyStock(player, id, tier),
  'do_minigame_feed/:game': ({ player }, id) => ({
    feed_items: gameWith(id)
      ?.book(player)
      .feed.map((text) => ({ text })),
  }),
  'do_minigame_payoutlist/:game': () => ({}),
  'do_minigame_payoutlist_help/:game': ({ player }, id) => (gameWith(id) ? calendarRules(player) : { msg: GONE }),

  'load_minigame_help_data/:game': ({ player }, id) => ({ help: { helping: gameWith(id)?.book(player).helpers.size } }),
  'do_minigame_request_help/:game': ({ player }, id) => ({ response: askFriends(player, id) }),
  'minigame_help_friend/:game/:friend/:time': ({ world, player }, id, friend) =>
    helpFriend(player, world.players.get(Number(friend)), id),
  'do_minigame_help/:game/:friend/:time': ({ world, player }, id, friend) => ({
    response: helpFriend(player, world.players.get(Number(friend)), id),
  }),

  'get_calendar_doors/:game': ({ player }, id) => doorsFor(player, id),
  'do_minigame_shoot_target/:game/:player/:door/:row': ({ player }, id, _player, door) =>
    openDoor(player, id, Number(door)),
});

export const minigames = [games, minigamesAtHome].flat();
