import type { Family, InlineCard } from './card';

/**
 * Cards that the game doesn't have yet: nothing is shown when one opens by itself. A family that arrives takes its
 * keys away from here and says what they are opened with.
 */
export type LaterCards = Record<
  // progress
  | 'offline_achievement'
  | 'armed_squad'
  | 'gamer_points'
  | 'battle_achievements'
  // refills
  | 'no_energy_raid'
  | 'no_stamina'
  | 'power_attack_stamina'
  | 'no_health'
  | 'no_tokens'
  | 'no_keys'
  | 'video_buff'
  // rewards
  | 'view_reward'
  | 'collect_reward'
  | 'campaign_reward_modal'
  | 'campaign_reward_collect_response'
  | 'ab_rewards_modal'
  | 'og_modal'
  | 'view_npp_reward'
  | 'collect_referral_reward'
  // shop
  | 'bank'
  | 'inventory_item_info'
  | 'inventory_upgrade'
  | 'land_upgrade'
  | 'crate_info_modal'
  | 'crate_items_history_modal'
  | 'crate_purchase_response'
  | 'open_loot_chest'
  | 'loot_chest_history'
  | 'loyalty_info_modal'
  | 'piggy_bank'
  | 'piggy_bank_break_response'
  | 'battle_pass_unlock_next_tier'
  | 'battle_pass_info_modal'
  | 'battle_pass_challenge_info_modal'
  // quests
  | 'daily_quest_available_reward'
  | 'daily_quest_help'
  | 'outbreak_assist'
  | 'outbreak_no_assist'
  // bosses and raids
  | 'boss_requirements'
  | 'power_attack'
  | 'key_turn'
  | 'not_enough_actions'
  | 'raid_boss'
  | 'raid_heal'
  | 'raid_invite_renew'
  | 'raid_invite_copy'
  | 'raid_pass_modal'
  | 'raid_leaderboard_collect'
  | 'raid_leaderboard_reward_info'
  | 'raid_totalizer_reward_collect'
  | 'raid_games_comp'
  | 'raid_games_switch_teams_modal'
  | 'raid_games_collected_rewards_modal'
  | 'render_raid_shop'
  | 'render_raid_intro_modal'
  | 'render_raid_help_modal'
  | 'render_raid_drop_chance_modal'
  | 'render_faction_raid_leaderboard_reward_info'
  | 'render_faction_raid_summon_bank_info'
  | 'render_faction_raid_collect_reward_modal'
  | 'render_faction_raid_collected_reward_modal'
  // factions
  | 'faction_modal'
  | 'faction_requests_modal'
  | 'faction_recommendation'
  | 'faction_auto_accept_confirm'
  | 'faction_remove_member_confirmation_modal'
  | 'faction_quest_reward_view'
  | 'faction_quest_reward_collect_view'
  | 'hired_purchase'
  | 'hired_upgrade'
  | 'hired_tip_modal'
  // fights
  | 'bounty_confirm'
  | 'battle_arena_locked'
  | 'battle_royale_leave_game'
  | 'battle_royale_game_over_modal'
  // account and community
  | 'change_name'
  | 'account_link_modal'
  | 'account_link_reward_modal'
  | 'feedback'
  | 'discord_info_modal'
  | 'native_notif_preprompt_modal'
  | 'view_npp_invite'
  | 'view_user_profile'
  | 'game_settings'
  | 'fight_settings',
  unknown
>;

/** Nobody should tap in vain. */
const soon: InlineCard<unknown> = {
  template: 'inline_card_modal_template',
  vars: () => ({ msg: 'This part of the game is still to come.' }),
};

/** What players open by a tap. */
export const later: Partial<Family<LaterCards>> = {
  account_link_modal: soon,
  bank: soon,
  discord_info_modal: soon,
  // With data it opens by itself, to ask for a rating.
  feedback: { ...soon, drawn: (host, rating) => void (rating && host.dismissCard(true)) },
  game_settings: soon,
};
