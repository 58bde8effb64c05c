import { progress } from '../../src/game/config/progress';
import { DAY, keepFor } from './clock';
import { whenDone } from './deeds';
import { listeners } from './listeners';
import { addToRecord, type Player } from './player';

const { boss_max, battle_max, quest_max, help_max } = progress.gp_settings;
/** What a day brings at most. */
export const MOST = { boss: boss_max, battle: battle_max, quest: quest_max, help: help_max };
export type Points = typeof MOST;
type Kind = keyof Points;

const HELP = 200;
const NONE: Points = { boss: 0, battle: 0, quest: 0, help: 0 };
export const pointsToday = keepFor(DAY, (_player: Player): Points => ({ ...NONE }));

/** The points of players are their guild's, too. */
export const [whenScored, tellOfScore] = listeners<[Player, points: number]>();

/** Gives the points that the day has room for, and says how many: score(player, { battle: 300 }). */
export function score(player: Player, points: Partial<Points>): number {
  const today = pointsToday(player);
  let sum = 0;
  for (const [kind, wanted] of Object.entries(points) as [Kind, number][]) {
    const given = Math.min(wanted, MOST[kind] - today[kind]);
    today[kind] += given;
    sum += given;
  }
  if (sum) tellOfScore(player, sum);
  return sum;
}

/** For whatever is done for a friend: a gift accepted, a place in their clan taken. */
export const scoreHelp = (player: Player, times = 1): number => score(player, { help: times * HELP });
whenDone((player, { answers = 0 }) => {
  if (answers) scoreHelp(player, answers);
});

addToRecord((player) => {
  const { boss: gp_boss, battle: gp_battle, quest: gp_quest, help: gp_help } = pointsToday(player);
  return { gp_boss, gp_battle, gp_quest, gp_help };
});
