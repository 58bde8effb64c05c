import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof factionsLater, unknown>;

export const factionsLater = {
  ...soon('faction_remove_member_confirmation_modal'),
};
