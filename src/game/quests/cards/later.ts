import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof questsLater, unknown>;

export const questsLater = soon('daily_quest_available_reward', 'daily_quest_help');
