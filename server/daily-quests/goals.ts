import type { HelpType } from '../../src/game/daily-quests/answers';
import type { ActionCounts } from '../world/actions';

export interface Goal {
  name: string;
  note: string;
  /** The client's number for the screen on which the quest is done. */
  type: number;
  /** Kind of help that counts, for quests about helping others. */
  help?: HelpType;
  action: keyof ActionCounts;
  times: number;
  unit: string;
  /** File name of the chest's picture, without the folder. */
  chest: string;
}

/** Goals in the order in which players get them. */
export const GOALS: Goal[] = [
  {
    name: 'Three Broken Noses',
    note: 'None of them yours, if possible.',
    type: 2,
    action: 'victories',
    times: 3,
    unit: 'Battles won',
    chest: 'locked_chest',
  },
  {
    name: 'Sweat Runs Downhill',
    note: 'So does everything else here.',
    type: 1,
    action: 'energy',
    times: 120,
    unit: 'Energy spent',
    chest: 'chest',
  },
  {
    name: 'Drink What You Are Given',
    note: 'It was brewed with love. Mostly with love.',
    type: 8,
    action: 'boosts',
    times: 1,
    unit: 'Boosts used',
    chest: 'chest',
  },
  {
    name: 'Finders, Keepers',
    note: 'Losers may write to the jarl.',
    type: 1,
    action: 'finds',
    times: 3,
    unit: 'Items found',
    chest: 'locked_chest',
  },
  {
    name: 'Tell It at the Fire',
    note: 'A good saga needs twenty-five chapters.',
    type: 1,
    action: 'adventures',
    times: 25,
    unit: 'Adventures done',
    chest: 'locked_chest',
  },
  {
    name: 'Known for Something',
    note: 'It need not be something good.',
    type: 1,
    action: 'stars',
    times: 2,
    unit: 'Stars earned',
    chest: 'chest',
  },
  {
    name: 'Something Large Is Asleep',
    note: 'Wake it, then put it back.',
    type: 3,
    action: 'bosses',
    times: 1,
    unit: 'Bosses defeated',
    chest: 'locked_chest',
  },
  {
    name: 'One More Bench',
    note: 'Somebody has to sit on it.',
    type: 13,
    action: 'invites',
    times: 2,
    unit: 'Players invited',
    chest: 'chest',
  },
  {
    name: 'Somebody Will Want It',
    note: 'You do not. That makes it a present.',
    type: 7,
    action: 'gifts',
    times: 2,
    unit: 'Gifts sent',
    chest: 'chest',
  },
  {
    name: 'One for the Neighbours',
    note: 'They brewed the last one.',
    type: 8,
    action: 'sentBoosts',
    times: 1,
    unit: 'Boosts sent',
    chest: 'chest',
  },
  {
    name: 'Carry the Other End',
    note: 'It is always the heavier one.',
    type: 6,
    help: 'QUEST_HELP',
    action: 'answers',
    times: 2,
    unit: 'Calls answered',
    chest: 'chest',
  },
  {
    name: 'It Was Open',
    note: 'It is now.',
    type: 4,
    action: 'minigames',
    times: 1,
    unit: 'Challenges completed',
    chest: 'locked_chest',
  },
  {
    name: 'The Bucket Owes You',
    note: 'Two right numbers are enough.',
    type: 9,
    action: 'lotteryPrizes',
    times: 1,
    unit: 'Lottery prizes won',
    chest: 'locked_chest',
  },
];
