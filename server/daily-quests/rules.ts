import { createStore } from '../world';
import { canDoAction, onActions } from '../world/actions';
import { now, today } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { GOALS, type Goal } from './goals';
import { questRecord } from './records';

/** At a time. */
export const MOST = 3;
const REROLLS_A_DAY = 1;
/** More of the past isn't kept. */
const REMEMBERED = 20;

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
interface Board {
  /** The last one that brought something new, counted from 1970. */
  day: number;
  dealt: number;
  rerolls: number;
  quests: DailyQuest[];
  /** The latest first. */
  past: PastQuest[];
}

const boards = createStore((player: Player): Board => {
  const board: Board = { day: today(), dealt: 0, rerolls: REROLLS_A_DAY, quests: [], past: [] };
  while (board.quests.length < MOST) board.quests.push(deal(player, board));
  return board;
});

/** With what the midnights since the last look have brought: one quest each, while there is room. */
export function dailyQuestsOf(player: Player): Board {
  const board = boards(player);
  if (board.day < today()) board.rerolls = REROLLS_A_DAY;
  for (; board.day < today(); board.day++) if (board.quests.length < MOST) board.quests.push(deal(player, board));
  return board;
}

/** The next goal that the player can reach and that isn't on the board. */
function deal(player: Player, board: Board): DailyQuest {
  let goal: Goal;
  do {
    goal = GOALS[board.dealt % GOALS.length] as Goal;
    board.dealt += 1;
  } while (!canDoAction(player, goal.deed) || board.quests.some((quest) => quest.goal === goal));
  return { id: board.dealt, goal, done: 0 };
}

/** Another quest in the place of this one, or why not. */
export function reroll(player: Player, id: number): string | undefined {
  const board = dailyQuestsOf(player);
  const quest = board.quests.find((each) => each.id === id);
  if (!quest) return 'The gods have no such quest for you.';
  if (!board.rerolls) return 'The gods have changed their minds once today. Ask them tomorrow.';
  board.rerolls -= 1;
  board.quests[board.quests.indexOf(quest)] = deal(player, board);
  remember(board, quest, true);
  return undefined;
}

onActions((player, deeds) => {
  // Beginners are told of nothing but their next step.
  if (player.extraFields.ftue_key || isLocked(player, 'quests')) return;
  const board = dailyQuestsOf(player);
  for (const quest of [...board.quests]) {
    quest.done += deeds[quest.goal.deed] ?? 0;
    if (quest.done >= quest.goal.times) finish(player, board, quest);
  }
});

function finish(player: Player, board: Board, quest: DailyQuest): void {
  board.quests.splice(board.quests.indexOf(quest), 1);
  remember(board, quest, false);
  player.lootChests += 1;
  const { daily_quest_complete = [] } = player.oneTimeFields;
  player.oneTimeFields.daily_quest_complete = [...daily_quest_complete, questRecord(quest)];
  player.oneTimeFields.loot_chest_count = player.lootChests;
}

function remember({ past }: Board, { goal }: DailyQuest, rerolled: boolean): void {
  past.unshift({ goal, rerolled, at: now() });
  past.splice(REMEMBERED);
}
