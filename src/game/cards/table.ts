import type { CardRequest, CardTable } from '../shell/cards';
import type { InlineCardView } from './inline-card-view';

/**
 * What each card is opened with. A family adds its own keys, beside its cards:
 *
 *   declare module '../../cards/table' {
 *     interface InlineCards extends RaidCards {}
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the families fill it
export interface InlineCards {}

/** The cards of a family: how each looks and acts. */
export type CardDefinitions<Cards> = CardTable<InlineCardView, Cards>;

/** A key, the data of that card, and whether it covers the header too; with 1 only the page's wrapper holds it. */
export type InlineCardRequest = [...CardRequest<InlineCards>, overPage?: boolean | 1];

export const CARDS: Partial<CardDefinitions<InlineCards>> = {};

/** Every key needs its card: the game joins them all at once, where its features come together. */
export function joinCards(families: CardDefinitions<InlineCards>): void {
  Object.assign(CARDS, families);
}
