import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof shopLater, unknown>;

export const shopLater = soon(
  'inventory_upgrade',
  'crate_info_modal',
  'crate_items_history_modal',
  'crate_purchase_response',
  'loyalty_info_modal',
);
