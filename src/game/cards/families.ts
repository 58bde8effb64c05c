import type { CardRequest } from '../shell/cards';
import type { Family } from './card';
import { type LaterCards, later } from './later';
import { type MessageCards, messages } from './messages';
import { type ProgressCards, progress } from './progress';
import { type QuestCards, quests } from './quests';
import { type RefillCards, refills } from './refills';
import { type RewardCards, rewards } from './rewards';

/** What each card is opened with. A family has a folder of its own, and a line here and below. */
export interface InlineCards extends MessageCards, ProgressCards, QuestCards, RefillCards, RewardCards, LaterCards {}

export const CARDS: Partial<Family<InlineCards>> = {
  ...messages,
  ...progress,
  ...quests,
  ...refills,
  ...rewards,
  ...later,
};

/** A key, the data of that card, and whether it covers the header too; with 1 only the page's wrapper holds it. */
export type InlineCardRequest = [...CardRequest<InlineCards>, overPage?: boolean | 1];
