import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof fightsLater, unknown>;

export const fightsLater = soon(
  'daily_quest_available_reward',
  'daily_quest_help',
  'outbreak_assist',
  'outbreak_no_assist',
);
