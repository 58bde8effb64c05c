import { soon, unseen } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof bossesLater, unknown>;

export const bossesLater = {
  ...soon(
    'raid_games_switch_teams_modal',
    'raid_games_collected_rewards_modal',
    'render_raid_help_modal',
    'render_faction_raid_leaderboard_reward_info',
    'render_faction_raid_summon_bank_info',
    'render_faction_raid_collect_reward_modal',
    'render_faction_raid_collected_reward_modal',
  ),
  ...unseen('raid_games_comp'),
};
