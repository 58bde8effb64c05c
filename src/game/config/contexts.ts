import type { Context } from '../application/navigation/contexts';

/** Before the first screen there is none. */
type ContextOrNone = Context | '';

/** What header, footer and the page do while a navigation context is current. */
interface ContextSettings {
  /** Only the title bar stays. */
  header_collapsed_contexts: ContextOrNone[];
  /** Top notifications wait here too. */
  header_hidden_contexts: ContextOrNone[];
  /** The header keeps the layout that it had. */
  header_static_contexts: ContextOrNone[];
  /** Values change without their animation. */
  header_frozen_contexts: ContextOrNone[];
  footer_hidden_contexts: ContextOrNone[];
  /** The footer button that is lit. */
  footer_icon_contexts: Partial<Record<ContextOrNone, string>>;
  /** For a screen that lies above the usual footer. Notices lie on 1900. */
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
    squad_view: 'nav_clan',
    captains_view: 'nav_clan',
    referrals_view: 'nav_clan',
    menu_view: 'nav_more',
  },
  footer_zindex_contexts: {},
};

export const contexts = { context_settings };
