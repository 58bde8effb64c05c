/*
 * Registers the names of three cards through `soon`, and adds them to `InlineCards`.
 */
import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof socialLater, unknown>;

export const socialLater = soon('hired_purchase', 'hired_upgrade', 'hired_tip_modal');
