import type { Card } from '../shell/cards';
import type { InlineCardView } from './inline-card-view';

export type InlineCard<Data> = Card<InlineCardView, Data>;
