import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof factionsLater, unknown>;

export const factionsLater = {
  ...soon(
    'faction_auto_accept_confirm',
    'faction_remove_member_confirmation_modal',
    'faction_quest_reward_view',
    'faction_quest_reward_collect_view',
  ),
};
