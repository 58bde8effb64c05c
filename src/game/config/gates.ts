import type { Feature } from './locked-features';

/** How a screen shows that a feature is locked. */
export interface Gate {
  /** Template of the lock that is added to each button. */
  overlay_template_id:
    | 'gated_features_half_page_button_template'
    | 'gated_features_full_page_button_template'
    | 'gated_features_small_top_right_lock_template'
    | 'gated_features_lock_with_level_template'
    | 'gated_features_footer_lock_template'
    | false;
  overlay_align_class: string | false;
  on_click_class: string;
  /** Ids of the feature's buttons. */
  bb_ids: string[];
  /** The class that handles the taps of each button, in the same order. */
  bb_classes: string[];
  elements_to_hide: string[] | false;
  /** Whether a newly unlocked feature is marked until the player opens it. */
  has_unlock_state: boolean;
  apply_gray_scale: boolean;
  bb_change_color?: { remove_class: string; add_class: string };
}
type Gates = Partial<Record<Feature, Partial<Gate>>>;
type Screen =
  | 'home'
  | 'profile'
  | 'more'
  | 'goals'
  | 'stamina_panel'
  | 'hoard_panel'
  | 'footer'
  | 'header'
  | 'quick_view_menu'
  | 'modal'
  | 'fight_list';

const half = { overlay_template_id: 'gated_features_half_page_button_template' } as const;
const full = { overlay_template_id: 'gated_features_full_page_button_template' } as const;
const small = { overlay_template_id: 'gated_features_small_top_right_lock_template' } as const;
const offset = { ...small, overlay_align_class: 'gated-more-menu-position-offset' };
const level = { overlay_template_id: 'gated_features_lock_with_level_template', has_unlock_state: false } as const;
const footer = { overlay_template_id: 'gated_features_footer_lock_template', has_unlock_state: false } as const;
const toolTip = { ...footer, on_click_class: 'gated-tool-tip-info' };

/** Locks by screen and feature. Missing fields have the values of `locked_features_default_data`. */
export const locked_features_data: Record<Screen, Gates> = {
  home: {
    faction: { ...half, bb_ids: ['bb_home_guild'], apply_gray_scale: false },
    boss: {
      ...half,
      overlay_align_class: 'right',
      bb_ids: ['bb_home_bosses'],
      elements_to_hide: ['home_bosses_badge'],
      apply_gray_scale: false,
    },
    inventory: { ...small, bb_ids: ['bb_home_inventory'] },
    mob: { ...small, bb_ids: ['bb_home_invite'] },
    challenges: { ...small, bb_ids: ['bb_home_minigame'] },
    rivals: { ...small, bb_ids: ['bb_home_rival'] },
    hitlist: { ...small, bb_ids: ['bb_home_hitlist'] },
    lottery: { ...small, bb_ids: ['bb_home_lottery'] },
    gifts: { ...small, bb_ids: ['bb_home_gifts'] },
    boosts: { ...small, bb_ids: ['bb_home_boosts'] },
    battle_arena: {
      ...full,
      bb_ids: ['bb_home_battle_arena'],
      bb_classes: ['bb_home_battle_arena'],
      elements_to_hide: ['home_battle_arena_button_next_event_time'],
      has_unlock_state: false,
      apply_gray_scale: false,
    },
    battle_royale: {
      ...full,
      bb_ids: ['bb_home_battle_royale'],
      bb_classes: ['bb_home_battle_royale'],
      apply_gray_scale: false,
    },
  },

  profile: {
    bank: { ...offset, bb_ids: ['bb_profile_bank'] },
    gifts: { ...offset, bb_ids: ['bb_profile_wishlist'] },
    news: { elements_to_hide: ['bb_profile_contracts', 'bb_profile_contracts_content'], has_unlock_state: false },
  },

  more: {
    faction: { ...offset, bb_ids: ['menu_faction_alerts'] },
    bank: { ...offset, bb_ids: ['menu_bank'] },
    chat: { ...offset, bb_ids: ['menu_chat'] },
    messages: { ...offset, bb_ids: ['menu_messages'] },
    discord: { ...offset, bb_ids: ['menu_discord'] },
  },

  goals: {
    faction: {
      ...offset,
      bb_ids: ['goals_faction_season'],
      bb_classes: ['bb_faction_season', 'bb_faction_quest'],
      elements_to_hide: ['faction_circle_element'],
    },
    shop: {
      ...offset,
      bb_ids: ['goals_loot_chest', 'goals_daily_lottery'],
      bb_classes: ['bb_loot_chest', 'daily_lottery'],
      elements_to_hide: ['goals_daily_lottery', 'loot_chest_circle_element', 'lottery_circle_element'],
      has_unlock_state: false,
    },
    quests: {
      ...offset,
      bb_ids: ['goals_daily_quest'],
      bb_classes: ['bb_daily_quest'],
      elements_to_hide: ['goal_circle_element'],
    },
    gamer_points: {
      ...offset,
      bb_ids: ['gp_goal'],
      bb_classes: ['daily_gp'],
      elements_to_hide: ['gp_circle_element'],
    },
  },

  stamina_panel: {
    boss: { ...level, bb_ids: ['bb_stamina_panel_go_to_bosses'], bb_classes: ['bb_stamina_panel_go_to_bosses'] },
  },

  hoard_panel: {
    bank: { ...level, bb_ids: ['hoard_panel_go_to_bank'] },
    inventory: { ...level, bb_ids: ['hoard_panel_go_to_inventory'] },
    shop: {
      ...level,
      bb_ids: ['hoard_panel_go_to_shop'],
      bb_change_color: { remove_class: 'yellow-button', add_class: 'red-button' },
    },
  },

  footer: {
    news: { ...toolTip, bb_ids: ['nav_news'], elements_to_hide: ['footer_badge_news'] },
    shop: { ...toolTip, bb_ids: ['nav_shop'] },
    mob: { ...toolTip, bb_ids: ['nav_clan'] },
    chat: { elements_to_hide: ['chat_footer_toggle', 'chat_footer'], has_unlock_state: false },
  },

  header: {
    alert: {
      ...footer,
      overlay_align_class: 'gated-header-lock-offset',
      bb_ids: ['header_alerts'],
      elements_to_hide: ['header_alert_badge'],
    },
  },

  quick_view_menu: { boss: { ...offset, bb_ids: ['bb_quick_menu_bosses'] } },
  modal: { mob: { bb_ids: ['inv_squad_hire'], has_unlock_state: false } },
  fight_list: { boss: { ...level, bb_ids: ['bb_fight_bosses'] } },
};
