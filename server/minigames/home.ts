import type { Activity } from '../../src/game/goals/answers';
import { extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import { secondsLeftIn } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { CALENDAR } from './calendar';
import { count, type Game, idOf } from './game';
import { GAMES } from './games';

/** What other screens show about the minigames. */
export const minigamesAtHome = extendAnswers({
  'load_home_new/': ({ player }) => {
    const { stock } = CALENDAR.stateOf(player);
    const monthly = {
      time_left: secondsLeftIn(CALENDAR.period),
      has_shots: stock.value() > 0,
      next_shot: stock.secondsToNext(),
    };
    return { calendar: { monthly } };
  },
  'do_get_energy_cost_and_boosts/': ({ player }) => ({
    can_do_challenge: isOpen(player) && GAMES.some((game) => game.stateOf(player).stock.value() > 0),
  }),
  'get_goals_data/': ({ player }) => ({
    daily_activities: isOpen(player) ? GAMES.map((game, place) => banner(player, game, place)) : [],
  }),
  'get_polled_data/': ({ player }) => {
    announceNewGames(player);
    return {};
  },
});

const isOpen = (player: Player): boolean => !isLocked(player, 'challenges');

function banner(player: Player, game: Game, place: number): Activity {
  const { kind, image } = game.banner;
  const stock = game.stateOf(player).stock.value();
  const unit = game.unit.toLowerCase();
  return {
    class_id: `daily_${kind}_banner`,
    order: 5 + place,
    image: `${PICTURES}banners/${image}.png`,
    title: game.name,
    mg: true,
    [kind]: true,
    shots_desc: stock ? `You have ${count(stock, unit)}.` : `You'll get a new ${unit} soon.`,
    active: stock > 0,
    time: secondsLeftIn(game.period),
  };
}

const announced = createStore((_player: Player) => GAMES.map(idOf));

/** Adds a notice about games that have begun since the last notice. */
function announceNewGames(player: Player): void {
  const newGames = GAMES.filter((game) => !announced(player).includes(idOf(game)));
  if (!newGames.length || !isOpen(player)) return;
  announced(player).splice(0, GAMES.length, ...GAMES.map(idOf));
  player.oneTimeFields = {
    ...player.oneTimeFields,
    unlocks: newGames.map(({ name }) => ({ type: 'minigame', title: name })),
  };
}
