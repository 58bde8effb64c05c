import { soon, unseen } from '../../cards/soon';

declare module '../../cards/table' {
  interface InlineCards extends LaterCards {}
}
type LaterCards = Record<keyof typeof bossesLater, unknown>;

export const bossesLater = {
  ...soon(
    'boss_requirements',
    'power_attack',
    'key_turn',
    'not_enough_actions',
    'raid_boss',
    'raid_heal',
    'raid_invite_renew',
    'raid_invite_copy',
    'raid_pass_modal',
    'raid_leaderboard_collect',
    'raid_leaderboard_reward_info',
    'raid_totalizer_reward_collect',
    'raid_games_switch_teams_modal',
    'raid_games_collected_rewards_modal',
    'render_raid_shop',
    'render_raid_intro_modal',
    'render_raid_help_modal',
    'render_raid_drop_chance_modal',
    'render_faction_raid_leaderboard_reward_info',
    'render_faction_raid_summon_bank_info',
    'render_faction_raid_collect_reward_modal',
    'render_faction_raid_collected_reward_modal',
  ),
  ...unseen('raid_games_comp'),
};
