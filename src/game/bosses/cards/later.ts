import { soon } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof bossesLater, unknown>;

export const bossesLater = {
  ...soon(
    'render_faction_raid_leaderboard_reward_info',
    'render_faction_raid_summon_bank_info',
    'render_faction_raid_collect_reward_modal',
    'render_faction_raid_collected_reward_modal',
  ),
};
