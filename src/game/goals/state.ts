import { flagIn, isTruthy, listOf } from '../views/server-values';
import type { Activity, DailyReward, GoalsAnswer } from './answers';

/** What the server has told last of the goals, and what has happened since. */
export interface GoalsState {
  reward_data: DailyReward | false;
  has_season: boolean;
  /** Unfinished, and unopened. */
  daily_quest: number | false;
  loot_chest: number | false;
  daily_activities: Activity[];
}

export const nothingKnown = (): GoalsState => ({
  reward_data: false,
  has_season: false,
  daily_quest: false,
  loot_chest: false,
  daily_activities: [],
});

/** An answer that leaves out the activities has no news of them. */
export function take(state: GoalsState, answer: GoalsAnswer): void {
  const { rewards = false, season, daily_quest, loot_chest, daily_activities } = answer;
  state.reward_data = rewards;
  state.has_season = isTruthy(season);
  state.daily_quest = countIn(daily_quest);
  state.loot_chest = countIn(loot_chest);
  if (daily_activities === undefined) return;
  state.daily_activities = listOf(daily_activities).filter(({ class_id }) => class_id);
}

/** What waits to be collected. All other goals take their time. */
export function countWaiting({ reward_data, has_season }: GoalsState): number {
  const { has_collected_today, lottery_free_ticket } = reward_data || {};
  return [flagIn(has_collected_today) === false, isTruthy(lottery_free_ticket), has_season].filter(Boolean).length;
}

/** "3" too. False is what counts nothing. */
export function countIn(value: unknown): number | false {
  const count = Number.parseInt(String(value), 10);
  return Number.isNaN(count) ? false : count;
}
