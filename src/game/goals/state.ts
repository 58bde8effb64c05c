import { flagIn, isTruthy, listOf } from '../views/server-values';
import type { Activity, DailyReward, GoalsAnswer } from './answers';

/** The server's last answer about the goals, updated by events since then. */
export interface GoalsState {
  reward_data: DailyReward | false;
  has_season: boolean;
  /** Number of unfinished daily quests. `loot_chest` is the number of unopened chests. */
  daily_quest: number | false;
  loot_chest: number | false;
  daily_activities: Activity[];
}

export const emptyGoalsState = (): GoalsState => ({
  reward_data: false,
  has_season: false,
  daily_quest: false,
  loot_chest: false,
  daily_activities: [],
});

/** Updates the state from an answer. The activities stay if the answer doesn't contain them. */
export function applyAnswer(state: GoalsState, answer: GoalsAnswer): void {
  const { rewards = false, season, daily_quest, loot_chest, daily_activities } = answer;
  state.reward_data = rewards;
  state.has_season = isTruthy(season);
  state.daily_quest = parseCount(daily_quest);
  state.loot_chest = parseCount(loot_chest);
  if (daily_activities === undefined) return;
  state.daily_activities = listOf(daily_activities).filter(({ class_id }) => class_id);
}

/** Returns the number on the icon: only goals with something to collect count. */
export function countCollectable({ reward_data, has_season }: GoalsState): number {
  const { has_collected_today, lottery_free_ticket } = reward_data || {};
  return [flagIn(has_collected_today) === false, isTruthy(lottery_free_ticket), has_season].filter(Boolean).length;
}

/** Reads a count, which may be text. Returns false for anything else. */
export function parseCount(value: unknown): number | false {
  const count = Number.parseInt(String(value), 10);
  return Number.isNaN(count) ? false : count;
}
