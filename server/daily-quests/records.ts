// Daily quests in the form in which the client reads them.
import type { PastQuest as PastRecord, DailyQuest as QuestRecord } from '../../src/game/daily-quests/answers';
import { PICTURES } from '../hosts/addresses';
import type { Goal } from './goals';
import type { DailyQuest, PastQuest } from './rules';

export const questRecord = ({ id, goal, done }: DailyQuest): QuestRecord => ({
  id,
  name: goal.name,
  subname: goal.note,
  types: [goal.type],
  help_type: goal.help,
  progress: {
    percent: Math.floor((100 * Math.min(done, goal.times)) / goal.times),
    string_p1: `${Math.min(done, goal.times)} / ${goal.times}`,
    string_p2: goal.unit,
  },
  rewards: [chestOf(goal)],
});

export const pastRecord = ({ goal, rerolled, at }: PastQuest): PastRecord => ({
  name: goal.name,
  subname: goal.note,
  rewards: [chestOf(goal)],
  rerolled,
  ts: new Date(at * 1000).toLocaleDateString('en', { month: 'short', day: 'numeric', timeZone: 'UTC' }),
});

const chestOf = ({ chest }: Goal) => ({
  name: 'Loot Chest',
  image: `${PICTURES}loot/${chest}.png`,
  quantity: 1,
  level: 1,
});
