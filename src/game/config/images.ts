import { PICTURES_URL, SHARED_PICTURES_URL } from './settings';

/** Images by key, for the image manager. Paths are relative to the game's folder on the content network. */
const config_images = {
  // Player and currencies
  energy: 'energy_pack.png',
  stamina: 'stamina_pack.png',
  health: 'health_pack.png',
  cash: 'money_pack.png',
  cash_icon: 'money_pack.png',
  coin: 'fp_coin_200x200.png',
  xp_coin: 'xp_coin_150x150.png',
  fp_stack: 'fp_coin_stack.png',
  fp_stack_0: 'fp_coin_stack_1.png',
  fp_stack_1: 'fp_coin_stack_2.png',
  fp_stack_2: 'fp_coin_stack_3.png',
  fp_stack_no_shadow_0: '../common/mobile/fp_1.png',
  fp_stack_no_shadow_1: '../common/mobile/fp_2.png',
  fp_stack_no_shadow_2: '../common/mobile/fp_3.png',
  skill: 'skill_book_150x150.png',
  token: 'token_150x150.png',
  loyalty_icon: 'loyalty_150x150.png',
  fb: 'fb_150x150.png',
  lock: 'lock_150x150.png',

  // Home, menu and clan
  home_1: 'mobile/viking_longhouse.png',
  home_2: 'mobile/drakkar.png',
  home_3: 'mobile/mountains.png',
  invite: 'invite_hunting_horn.png',
  gifts: 'gift_150x150.png',
  armada: 'armada_drakkar.png',
  rule: 'rule_village.png',
  rule_card: 'rule_village_card.png',
  downloads: 'cloud_download.png',
  default_ach_icon: 'achievement_trophy.png',
  pre_notif_exclusive_item: 'inventory/exclusive_raven_axe.png',

  // Shop
  shop: 'shop_crate.png',
  shop_character: 'mobile/gold_elf_helmet.png',
  crate: 'wooden_crate.png',
  sale: 'sale_ribbon.png',
  best_deal: 'best_deal_ribbon.png',
  most_popular: 'most_popular_ribbon.png',
  sale_corner_30: '../common/30_percent_off_sm.png',
  sale_corner_50: '../common/50_percent_off_sm.png',
  sale_corner_55: '../common/55_percent_off_sm.png',
  sale_corner_80: '../common/80_percent_off_sm.png',
  sale_corner_83: '../common/83_percent_off_sm.png',
  sale_corner_84: '../common/84_percent_off_sm.png',
  sale_corner_85: '../common/85_percent_off_sm.png',
  sale_corner_86: '../common/86_percent_off_sm.png',
  bonus_corner_50: '../common/50_percent_bonus_sm.png',
  bonus_corner_55: '../common/55_percent_bonus_sm.png',
  bonus_corner_60: '../common/60_percent_bonus_sm.png',

  // Items, boosts and arming
  land_parts: 'copper_planks.png',
  no_slot_1: 'unarmed_weapon_small.png',
  no_slot_2: 'unarmed_weapon_small.png',
  no_slot_3: 'unarmed_weapon_small.png',
  no_slot_4: 'unarmed_soldier_small.png',
  boost_icon: 'boost_icon.png',
  boost_icon_sm: 'boost_icon.png',
  boost_icon_lg: 'inventory/berserker_boost.png',
  boost_feed: 'boost_feed_90x90.png',

  // Fights and bosses
  left: 'mobile/mobile_battle_bg_l_v2.png',
  center: 'mobile/forest_camp_bg.png',
  right: 'mobile/mobile_battle_bg_r_v2.png',
  gradient: 'mobile/mobile_battle_bg_gradient.png',
  win: 'win_response_bg_v2.png',
  loss: 'loss_response_bg_v2.png',
  normal_attack: 'inventory/battle_axe.png',
  power_attack: 'inventory/bare_handed.png',
  dead_boss: 'skull_crossed_bones.png',
  undead: 'undead_skull.png',

  // Battle arena and faction wars
  battle_arena: 'battle_arena_logo.png',
  battle_arena_bg: 'mobile/mobile_battle_arena_bg.jpg',
  battle_arena_bg_left: 'mobile/mobile_battle_arena_bg_l.png',
  battle_arena_bg_right: 'mobile/mobile_battle_arena_bg_r.png',
  faction_wars: 'faction_wars_shield.png',
  faction_wars_logo: 'faction_wars_logo.png',
  faction_quests_logo: 'faction_quests_logo.png',
  faction_wars_bg: 'mobile/mobile_faction_wars_bg.jpg',
  faction_wars_bg_left: 'mobile/mobile_faction_wars_bg_l.png',
  faction_wars_bg_right: 'mobile/mobile_faction_wars_bg_r.png',
  you_win: 'fw_you_win.png',
  you_lose: 'fw_you_lose.png',
  death_blow: 'fw_death_blow.png',

  // Backgrounds of screens and their headers
  guild_land: 'places/viking_longhouse.png',
  /** For a guild that is being created. */
  new_guild: 'flags/frost_dragon_head.png',
  clan_fire: 'grounds/campfire.png',
  boss_call: 'bosses/frost_sea_serpent.png',
  own_sky: 'grounds/northern_lights.png',
  other_sky: 'grounds/burning_sky.png',
  arena_ring: 'grounds/arena.png',
  war_chart: 'grounds/sea_chart.png',
  royale_island: 'grounds/island.png',

  // Goals
  goal_reward: 'loot/gold_locked_chest.png',
  goal_boss: 'ember_sea_dragon.png',
  goal_points: 'gold_laurel_crown.png',
  goal_guild: 'steel_flag_objective.png',
  goal_quests: 'copper_scroll_unfurled.png',
  goal_chests: 'loot/locked_chest.png',

  // Ranks
  rank_ribbon_1: 'rank_ribbon_1.png',
  rank_ribbon_2: 'rank_ribbon_2.png',
  rank_ribbon_3: 'rank_ribbon_3.png',
  leaderboard_1: 'leaderboard_1.png',
  leaderboard_2: 'leaderboard_2.png',
  leaderboard_3: 'leaderboard_3.png',
  leaderboard_you: 'leaderboard_you.png',

  // Minigames
  key_icon: 'horizontal_bullet_big_ac.png',
  chip_icon: '../common/minigame_chip_150x150.png',
  highroller_header: 'mobile/minigame_card_title_464x46.png',

  // Sign-in and first steps
  mobile_login_bg: 'mobile/login_mountains_bg.svg',
  mobile_login_bg_login_fb_200fp: 'mobile/login_mountains_bg.svg',
  intro_01_bg: 'mobile/intro_peaks_bg.jpg',
  intro_02_bg: 'mobile/intro_viking_longhouse_bg.jpg',
  intro_03_bg: 'mobile/intro_wolf_head_bg.jpg',
  intro_04_bg: 'mobile/intro_drakkar_bg.jpg',
  char_select_bg: 'mobile/peaks_bg.jpg',
  ftue_host: 'mobile/host_character.png',

  // Other games of the company
  skarnvald_banner: 'mobile/viking_longhouse_banner.jpg',
  kestervale_banner: '../kester_vale/mobile/mounted_knight_banner.jpg',
  saltmarrow_banner: '../salt_marrow/mobile/pirate_flag_banner.jpg',
  dustmere_banner: '../dust_mere/mobile/revolver_banner.jpg',
  kestervale_icon: '../kester_vale/mounted_knight_app.png',
  saltmarrow_icon: '../salt_marrow/pirate_flag_app.png',
  dustmere_icon: '../dust_mere/revolver_app.png',
};

export const images = {
  config_images,
  /** Images to preload, by group. */
  config_prefetch_images: {
    icons: {
      top_nav_icons: 'mobile/top_nav_icons@2x.png',
      icons: 'icons@2x.png',
      nav_icons: 'mobile/nav_icons@2x.png',
      feature_icons: 'mobile/feature_icons@2x.png',
      msging_icons: 'mobile/msging_icons@2x.png',
    },
    char_select: {},
  },

  // Paths in the game's folder on the content network
  user_img: 'no_photo_facebook.gif',
  clan_no_profile: 'no_avatar_profile.png',
  cash_icon: config_images.cash_icon,
  /** In the folder `inventory`. */
  raid_power_attack_image: 'raid_barrage_attack.png',

  // Full URLs
  credit_image: `${PICTURES_URL}fp_coin_200x200.png`,
  key_image: `${PICTURES_URL}horizontal_bullet_big_ac.png`,
  no_character_image: `${PICTURES_URL}character0.png`,
  vanity_character_char_fallback_url: `${SHARED_PICTURES_URL}checkered_avatar_bg.png`,
  tessel_logo: `${SHARED_PICTURES_URL}tesselplay_logo.png`,
  platform_logos: {
    facebook: `${SHARED_PICTURES_URL}facebook_icon_white.png`,
    ios: `${SHARED_PICTURES_URL}apple_icon_white.png`,
    android: `${SHARED_PICTURES_URL}google_icon.png`,
    tesselplay: `${SHARED_PICTURES_URL}tesselplay_icon_gold.png`,
    amazon: `${SHARED_PICTURES_URL}amazon_icon.png`,
    apple: `${SHARED_PICTURES_URL}apple_icon.png`,
  },

  // Sizes of the original images in pixels, which are used to scale them to the screen
  image_sizes_settings: {
    char_images: { width: 730, height: 765 },
    bg_center: { width: 805, height: 1136, abs_height: 875 },
    bg_left: { width: 640, height: 1136, abs_width: 395, abs_height: 875 },
    bg_right: { width: 640, height: 1136, abs_width: 395, abs_height: 875 },
    bg_win_lose: { width: 756, height: 999 },
    gradient: { width: 640, height: 221 },
  },
  character_image_options: { profile: { width: 134 }, battle: { width: 100 } },
  orrin_settings: {
    flip_fight_images: true,
    small_user_images: false,
    small_fight_images: false,
    /** The fight result slides out further, to fit the images of this game. */
    adjust_slide_out_pvp_qh: true,
  },
};
