import type { CardRequest, CardTable } from '../shell/cards';
import type { InlineCardView } from './inline-card-view';

/**
 * The data that each card is opened with, by its key. Each family of cards adds its own keys:
 *
 *   declare module '../../cards/table' {
 *     interface InlineCards extends RaidCards {}
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the families of cards extend it
export interface InlineCards {}

/** The cards of a family, by key. */
export type CardDefinitions<Cards> = CardTable<InlineCardView, Cards>;

/**
 * Arguments that open a card: its key and data. If `overPage` is true, the card covers the header too. With 1 it is
 * only attached to `#mobile_wrapper`.
 */
export type InlineCardRequest = [...CardRequest<InlineCards>, overPage?: boolean | 1];

export const CARDS: Partial<CardDefinitions<InlineCards>> = {};

/** Registers all cards. They come in one call, so that the compiler can check that no key lacks its card. */
export function joinCards(families: CardDefinitions<InlineCards>): void {
  Object.assign(CARDS, families);
}
