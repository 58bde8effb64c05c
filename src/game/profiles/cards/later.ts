import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof profilesLater, unknown>;

export const profilesLater = soon('gamer_points');
