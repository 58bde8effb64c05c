/*
 * Declares both settings cards through `soon` and derives their types from its keys.
 */
import type { NoData } from '../../../framework/events';
import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof accountLater, NoData>;

export const accountLater = soon('game_settings', 'fight_settings');
