import { createStore } from '../world';
import { canDoAction, onActions } from '../world/actions';
import { now, today } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { GOALS, type Goal } from './goals';
import { questRecord } from './records';

/** Number of quests that a player can have at the same time. */
export const MAX_QUESTS = 3;
const REROLLS_A_DAY = 1;
/** Number of past quests that the history keeps. */
const MAX_HISTORY = 20;

export interface DailyQuest {
  id: number;
  goal: Goal;
  done: number;
}
export interface PastQuest {
  goal: Goal;
  rerolled: boolean;
  /** Seconds since 1970. */
  at: number;
}
interface QuestState {
  /** Last day on which the player got new quests, counted from 1970. */
  day: number;
  dealtCount: number;
  rerolls: number;
  quests: DailyQuest[];
  /** Past quests, latest first. */
  past: PastQuest[];
}

const questStates = createStore((player: Player): QuestState => {
  const state: QuestState = { day: today(), dealtCount: 0, rerolls: REROLLS_A_DAY, quests: [], past: [] };
  while (state.quests.length < MAX_QUESTS) state.quests.push(nextQuest(player, state));
  return state;
});

/** Returns the player's quests. Each midnight since the last look has added one if there was room. */
export function dailyQuestsOf(player: Player): QuestState {
  const state = questStates(player);
  if (state.day < today()) state.rerolls = REROLLS_A_DAY;
  for (; state.day < today(); state.day++)
    if (state.quests.length < MAX_QUESTS) state.quests.push(nextQuest(player, state));
  return state;
}

/** Returns a quest with the next goal that the player can reach and doesn't have yet. */
function nextQuest(player: Player, state: QuestState): DailyQuest {
  let goal: Goal;
  do {
    goal = GOALS[state.dealtCount % GOALS.length] as Goal;
    state.dealtCount += 1;
  } while (!canDoAction(player, goal.action) || state.quests.some((quest) => quest.goal === goal));
  return { id: state.dealtCount, goal, done: 0 };
}

/** Replaces a quest with another one. Returns the reason if that isn't possible. */
export function reroll(player: Player, id: number): string | undefined {
  const state = dailyQuestsOf(player);
  const quest = state.quests.find((each) => each.id === id);
  if (!quest) return "You don't have this quest any more.";
  if (!state.rerolls) return 'You can only replace one quest a day. Try again tomorrow!';
  state.rerolls -= 1;
  state.quests[state.quests.indexOf(quest)] = nextQuest(player, state);
  addToHistory(state, quest, true);
  return undefined;
}

onActions((player, actions) => {
  // Don't disturb the tutorial.
  if (player.extraFields.ftue_key || isLocked(player, 'quests')) return;
  const state = dailyQuestsOf(player);
  for (const quest of [...state.quests]) {
    quest.done += actions[quest.goal.action] ?? 0;
    if (quest.done >= quest.goal.times) finish(player, state, quest);
  }
});

function finish(player: Player, state: QuestState, quest: DailyQuest): void {
  state.quests.splice(state.quests.indexOf(quest), 1);
  addToHistory(state, quest, false);
  player.lootChests += 1;
  const { daily_quest_complete = [] } = player.oneTimeFields;
  player.oneTimeFields.daily_quest_complete = [...daily_quest_complete, questRecord(quest)];
  player.oneTimeFields.loot_chest_count = player.lootChests;
}

function addToHistory({ past }: QuestState, { goal }: DailyQuest, rerolled: boolean): void {
  past.unshift({ goal, rerolled, at: now() });
  past.splice(MAX_HISTORY);
}
