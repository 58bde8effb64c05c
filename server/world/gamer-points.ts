import { progress } from '../../src/game/config/progress';
import { onActions } from './actions';
import { createPeriodStore, DAY } from './clock';
import { createEvent } from './events';
import { addToRecord, type Player } from './player';

const { boss_max, battle_max, quest_max, help_max } = progress.gp_settings;
/** Most gamer points that a player can earn in a day, by kind. */
export const DAILY_LIMITS = { boss: boss_max, battle: battle_max, quest: quest_max, help: help_max };
export type GamerPoints = typeof DAILY_LIMITS;
type Kind = keyof GamerPoints;

const HELP_POINTS = 200;
const NONE: GamerPoints = { boss: 0, battle: 0, quest: 0, help: 0 };
export const pointsToday = createPeriodStore(DAY, (_player: Player): GamerPoints => ({ ...NONE }));

/** Registers a callback for earned gamer points. Guilds count the points of their members this way. */
export const [whenScored, tellOfScore] = createEvent<[Player, points: number]>();

/** Adds points up to the daily limits and returns how many: addGamerPoints(player, { battle: 300 }). */
export function addGamerPoints(player: Player, points: Partial<GamerPoints>): number {
  const today = pointsToday(player);
  let sum = 0;
  for (const [kind, wanted] of Object.entries(points) as [Kind, number][]) {
    const given = Math.min(wanted, DAILY_LIMITS[kind] - today[kind]);
    today[kind] += given;
    sum += given;
  }
  if (sum) tellOfScore(player, sum);
  return sum;
}

/** Adds the points for a friendly act, such as accepting a gift or joining a clan. */
export const addHelpPoints = (player: Player, times = 1): number =>
  addGamerPoints(player, { help: times * HELP_POINTS });
onActions((player, { answers = 0 }) => {
  if (answers) addHelpPoints(player, answers);
});

addToRecord((player) => {
  const { boss: gp_boss, battle: gp_battle, quest: gp_quest, help: gp_help } = pointsToday(player);
  return { gp_boss, gp_battle, gp_quest, gp_help };
});
