import type { HelpType } from '../../src/game/daily-quests/answers';
import type { ActionCounts } from '../world/actions';

export interface Goal {
  name: string;
  note: string;
  /** The client's number for where it is played. */
  type: number;
  /** What kind of help counts, where it is played by helping. */
  help?: HelpType;
  deed: keyof ActionCounts;
  times: number;
  unit: string;
  /** The words of the chest's picture. */
  chest: string;
}

/** In the order in which they are handed out, again and again. */
export const GOALS: Goal[] = [
  {
    name: 'Three Broken Noses',
    note: 'None of them yours, if possible.',
    type: 2,
    deed: 'victories',
    times: 3,
    unit: 'Battles won',
    chest: 'locked_chest',
  },
  {
    name: 'Sweat Runs Downhill',
    note: 'So does everything else here.',
    type: 1,
    deed: 'energy',
    times: 120,
    unit: 'Energy spent',
    chest: 'chest',
  },
  {
    name: 'Drink What You Are Given',
    note: 'It was brewed with love. Mostly with love.',
    type: 8,
    deed: 'boosts',
    times: 1,
    unit: 'Boosts used',
    chest: 'chest',
  },
  {
    name: 'Finders, Keepers',
    note: 'Losers may write to the jarl.',
    type: 1,
    deed: 'finds',
    times: 3,
    unit: 'Items found',
    chest: 'locked_chest',
  },
  {
    name: 'Tell It at the Fire',
    note: 'A good saga needs twenty-five chapters.',
    type: 1,
    deed: 'adventures',
    times: 25,
    unit: 'Adventures done',
    chest: 'locked_chest',
  },
  {
    name: 'Known for Something',
    note: 'It need not be something good.',
    type: 1,
    deed: 'stars',
    times: 2,
    unit: 'Stars earned',
    chest: 'chest',
  },
  {
    name: 'Something Large Is Asleep',
    note: 'Wake it, then put it back.',
    type: 3,
    deed: 'bosses',
    times: 1,
    unit: 'Bosses defeated',
    chest: 'locked_chest',
  },
  {
    name: 'One More Bench',
    note: 'Somebody has to sit on it.',
    type: 13,
    deed: 'invites',
    times: 2,
    unit: 'Players invited',
    chest: 'chest',
  },
  {
    name: 'Somebody Will Want It',
    note: 'You do not. That makes it a present.',
    type: 7,
    deed: 'gifts',
    times: 2,
    unit: 'Gifts sent',
    chest: 'chest',
  },
  {
    name: 'One for the Neighbours',
    note: 'They brewed the last one.',
    type: 8,
    deed: 'sentBoosts',
    times: 1,
    unit: 'Boosts sent',
    chest: 'chest',
  },
  {
    name: 'Carry the Other End',
    note: 'It is always the heavier one.',
    type: 6,
    help: 'QUEST_HELP',
    deed: 'answers',
    times: 2,
    unit: 'Calls answered',
    chest: 'chest',
  },
  {
    name: 'It Was Open',
    note: 'It is now.',
    type: 4,
    deed: 'minigames',
    times: 1,
    unit: 'Challenges completed',
    chest: 'locked_chest',
  },
  {
    name: 'The Bucket Owes You',
    note: 'Two right numbers are enough.',
    type: 9,
    deed: 'lotteryPrizes',
    times: 1,
    unit: 'Lottery prizes won',
    chest: 'locked_chest',
  },
];
