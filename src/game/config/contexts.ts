const footer_icon_contexts: Record<string, string> = {
  home_view: 'nav_home',
  news_view: 'nav_news',
  shop_view: 'nav_shop',
  squad_view: 'nav_clan',
  menu_view: 'nav_more',
};
const footer_zindex_contexts: Record<string, number> = { game_alerts_view: 2000 };

/** What header, footer and the page do while a navigation context is current. */
export const contexts = {
  context_settings: {
    /** Elements that a context may ask to be removed from the page. */
    cleanup_ids: [
      'minigame_overlay',
      'secure_account_bg',
      'chat_modal_wrapper',
      'game_alert_wrapper',
      'chat_profile_wrapper',
      'inline_card_container',
      'faction_wars_container',
      'message_view_container',
      'battle_arena_container',
      'item_purchase_response_container',
      'daily_rewards_container',
      'mini_game_modal_shade',
      'quick_view_menu_wrapper',
      'profile_modal_content',
      'battle_arena_modal_container',
      'faction_wars_modal_container',
      'alert_shade',
      'tutorial_modal_wrapper',
      'boss_battle_overlay',
    ],

    /** Only the title bar stays. */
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
    /** Top notifications wait here too. */
    header_hidden_contexts: [
      'battle_royale_game_view',
      'battle_pass_view',
      'battle_pass_rewards_view',
      'battle_pass_challenges_view',
    ],
    /** The header keeps the layout that it had. */
    header_static_contexts: ['profile_modal_view'],
    /** Values change without their animation. */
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
      'share_gift_modal_view',
      'arming_view',
      'battle_royale_game_view',
      'faction_raid_leaderboard_view',
      'edit_trophy_case_view',
    ],
    /** The footer button that is lit. */
    footer_icon_contexts,
    footer_zindex_contexts,
  },
};
