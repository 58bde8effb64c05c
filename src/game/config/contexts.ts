import type { Context } from '../application/navigation/contexts';

/** The context is empty before the first screen. */
type ContextOrNone = Context | '';

/** How the header, footer and notices behave in each context. */
interface ContextSettings {
  /** Only the title bar of the header is visible. */
  header_collapsed_contexts: ContextOrNone[];
  /** The header is hidden, and notices at the top of the screen wait until the player leaves these contexts. */
  header_hidden_contexts: ContextOrNone[];
  /** The header keeps its previous layout. */
  header_static_contexts: ContextOrNone[];
  /** Values in the header change without animation. */
  header_frozen_contexts: ContextOrNone[];
  footer_hidden_contexts: ContextOrNone[];
  /** The highlighted button of the footer. */
  footer_icon_contexts: Partial<Record<ContextOrNone, string>>;
  /** z-index of the footer where it differs from the usual one. Notices are at 1900. */
  footer_zindex_contexts: Partial<Record<ContextOrNone, number>>;
}

const context_settings: ContextSettings = {
  header_collapsed_contexts: [
    'faction_view',
    'faction_members',
    'faction_feed',
    'faction_board',
    'faction_settings',
    'faction_list_view',
    'tutorial_view',
    'share_gift_modal_view',
    'arming_view',
    'battle_royale_lobby_achievements_view',
    'battle_royale_lobby_rewards_view',
    'battle_royale_leaderboard_view',
    'battle_royale_event_info_view',
    'edit_trophy_case_view',
    'achievement_view',
  ],
  header_hidden_contexts: [
    'battle_royale_game_view',
    'battle_pass_view',
    'battle_pass_rewards_view',
    'battle_pass_challenges_view',
  ],
  header_static_contexts: ['profile_modal_view'],
  header_frozen_contexts: [
    'msg_view',
    'chat_view',
    'faction_view',
    'faction_members',
    'faction_feed',
    'faction_board',
    'game_alerts_view',
    'leaderboard_view',
    'faction_list_view',
    'faction_wars_view',
    'battle_arena_view',
    'mini_game_play_view',
    'edit_trophy_case_view',
  ],
  footer_hidden_contexts: [
    'boss_battle_response_view',
    'boss_battle_news_response_view',
    'battle_response_view',
    'message_reply_view',
    'quest_response_view',
    'chat_view',
    'faction_board',
    'faction_feed',
    'friend_inviter_active_view',
    'share_gift_modal_view',
    'arming_view',
    'battle_royale_game_view',
    'faction_raid_leaderboard_view',
    'edit_trophy_case_view',
  ],
  footer_icon_contexts: {
    home_view: 'nav_home',
    news_view: 'nav_news',
    game_news_view: 'nav_news',
    shop_view: 'nav_shop',
    shop_crate_view: 'nav_shop',
    shop_loyalty_view: 'nav_shop',
    shop_loot_view: 'nav_shop',
    squad_view: 'nav_clan',
    captains_view: 'nav_clan',
    referrals_view: 'nav_clan',
    menu_view: 'nav_more',
  },
  footer_zindex_contexts: {},
};

export const contexts = { context_settings };
