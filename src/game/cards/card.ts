import type { Card, CardTable } from '../shell/cards';
import type { InlineCardView } from './inline-card-view';

export type InlineCard<Data> = Card<InlineCardView, Data>;
/** The cards of a family: what opens each, and how it looks and acts. */
export type Family<Cards> = CardTable<InlineCardView, Cards>;
