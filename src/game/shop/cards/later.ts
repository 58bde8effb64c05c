import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof shopLater, unknown>;

export const shopLater = soon('inventory_upgrade');
