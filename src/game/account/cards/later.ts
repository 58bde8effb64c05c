import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof accountLater, unknown>;

export const accountLater = soon('game_settings', 'fight_settings');
