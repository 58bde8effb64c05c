import type { Context } from '../application/navigation/contexts';
import { type Gate, locked_features_data } from './gates';

export type Feature =
  | 'inventory'
  | 'alert'
  | 'mob'
  | 'news'
  | 'chat'
  | 'messages'
  | 'shop'
  | 'boss'
  | 'challenges'
  | 'quests'
  | 'gamer_points'
  | 'faction'
  | 'hitlist'
  | 'rivals'
  | 'battle_arena'
  | 'gifts'
  | 'bank'
  | 'boosts'
  | 'lottery'
  | 'battle_royale'
  | 'discord';

const locked_features_default_data: Gate = {
  overlay_template_id: false,
  overlay_align_class: false,
  on_click_class: 'gated-slide-up-info',
  bb_ids: [],
  bb_classes: [],
  elements_to_hide: false,
  has_unlock_state: true,
  apply_gray_scale: true,
};

/** The contexts of each feature. */
const locked_features_contexts: Partial<Record<Feature, { contexts: Context[] }>> = {
  inventory: { contexts: ['inventory_view'] },
  alert: { contexts: ['game_alerts_view'] },
  mob: { contexts: ['squad_view', 'referrals_view', 'captains_view'] },
  news: { contexts: ['news_view'] },
  chat: { contexts: ['chat_view'] },
  messages: { contexts: ['chat_view'] },
  shop: { contexts: ['shop_view', 'shop_crate_view', 'shop_loot_view'] },
  boss: {
    contexts: [
      'boss_list_view',
      'boss_battle_response_view',
      'boss_battle_news_response_view',
      'boss_battle_activity_view',
      'boss_battle_leader_view',
    ],
  },
  challenges: { contexts: ['mini_game_view', 'mini_game_play_view', 'minigame_feed'] },
  quests: { contexts: ['shop_loot_view'] },
  gamer_points: { contexts: ['gamer_point_view'] },
  faction: {
    contexts: [
      'faction_view',
      'faction_members',
      'faction_feed',
      'faction_board',
      'faction_list_view',
      'faction_wars_view',
      'faction_settings',
    ],
  },
  hitlist: { contexts: ['fight_hitlist_list_view'] },
  rivals: { contexts: ['fight_rival_list_view'] },
  battle_arena: { contexts: ['battle_arena_view'] },
  gifts: { contexts: ['gifts_received_view', 'gifts_share_view', 'gifts_wishlist_view'] },
  bank: { contexts: ['bank_modal_view'] },
  boosts: { contexts: ['boosts_modal_view'] },
  lottery: { contexts: ['lottery_view'] },
  battle_royale: {
    contexts: [
      'battle_royale_lobby_view',
      'battle_royale_game_view',
      'battle_royale_lobby_achievements_view',
      'battle_royale_lobby_rewards_view',
      'battle_royale_leaderboard_view',
      'battle_royale_event_info_view',
    ],
  },
};

/** Banners on the home screen that are hidden while a feature is locked. */
const locked_features_banner_restrictions: Partial<Record<Feature, string[]>> = {
  shop: ['home_limiteds_banner', 'daily_quests_banner', 'crate-banner', 'promo'],
  battle_arena: ['home_arena_banner'],
  hitlist: ['home_bounty_blitz_banner'],
  battle_royale: ['home_battle_royale_banner'],
  faction: ['home_faction_quest_banner'],
};

/** Features that unlock at a certain level, and how their locks look. The server decides which ones are locked. */
export const lockedFeatures = {
  locked_features_default_data,
  locked_features_data,
  locked_features_contexts,
  locked_features_banner_restrictions,
};
