import type { Notifications } from '../application/answers';
import type { SkillRecord } from '../skills/answers';
import type { Numeric } from '../views/server-values';

/** The player's record from the server. Every answer can contain parts of it as `user`. */
export interface PlayerRecord {
  // --- identity
  u_id: number;
  user_id: number | string;
  /** True once the server's record has been loaded. */
  is_valid: boolean;
  name: string;
  src: string;
  /** Picture that replaces `src` on quest results. */
  fsrc: string;
  char_id: number;
  /** 1 while the player still has to choose a character. The header and footer are only visible if it is false. */
  char_sel: 1 | false;
  admin: boolean;
  sex: string;
  third_party_id: number | string;
  loyalty_tier: number;
  t1t2_custom_dimension: string;
  app_t1t2_custom_dimension: string;
  platform_custom_dimension: string;
  /** When the account was created, in seconds since 1970. */
  install: number;
  platform: string | null;
  access_token: string;
  signed_request: string;
  expiration_time: string;

  // --- level and skills
  lvl: number;
  /** True in the record that reports a level-up. */
  lvl_up: boolean;
  /** Experience required for this level, progress in percent, and experience gained in this level. */
  lvl_max: number;
  lvl_prog: number;
  lvl_xp: number;
  /** Unspent skill points. */
  skl: number;
  skills: SkillRecord;
  att: number;
  def: number;
  ach: number;
  ach_max: number;

  // --- energy, stamina and health: points, maximum, seconds to the next point and for each, refill limit, percent
  en: number;
  en_max: number;
  en_curr: number;
  en_step: number;
  en_cutoff: number;
  en_prog: number;
  st: number;
  st_max: number;
  st_curr: number;
  st_step: number;
  st_cutoff: number;
  st_prog: number;
  hp: number;
  hp_max: number;
  hp_curr: number;
  hp_step: number;
  hp_cutoff: number;
  hp_prog: number;
  hp_code: string;

  // --- money
  cash: number;
  cash_num: number;
  formatted_cash: string;
  bank: number;
  /** Favor Points, the premium currency. */
  offer_num: number;
  /** Favor Points with their unit: "348 FP". */
  offer: string;
  max_cash_thresh: boolean;
  max_bank_thresh: boolean;

  // --- guild
  faction_id: number | string;
  in_faction: boolean;
  fq_title: string;
  fq_prog: number;
  fq_max: number;
  fq_comp: string;
  fq_prog_type: string;
  fq_prog_tag: string;
  fq_prog_inc: number | string;

  // --- goals and social
  gp_boss: number;
  gp_help: number;
  gp_quest: number;
  gp_battle: number;
  gen_friend: number;
  gen_max_friend: number;
  gen_hired: number;
  /** Counts for the badges. */
  notifications: Notifications;
  invite_count: number;
  gift_count: number;
  earn_count: number;
  has_admin: boolean;
  admin_message_count: number;
  pending_admin_message: boolean;
  invite_code: string;
  /** Link with which other players become allies of this player. */
  invite_url: string;
  referral_url: string;
  encoded_handshake: string;

  // --- tutorial and features
  ftue_key: string;
  gated_features: GatedFeatures | false;
  unlocks: Unlock[];
  login_ab_rewards: object;
  show_discord: boolean;
  show_discourse: boolean;
  loc_name: string;

  // --- account and prompts
  has_email: boolean;
  tp_pending: boolean;
  warning_message: string;
  render_nps: boolean;
  upgrade_pending: boolean;
  /** Larger version of `src`, without the decorations in `vanity_data`. */
  psrc: string;
  vanity_data: VanityData;
  piggy_bank: PiggyBank;

  // --- events that a record announces
  alert: Alert[];
  daily_quest_complete: CompletedDailyQuest[];
  loot_chest_count: number;
  points_spent: { offer_type: string; offer_cost: number | string };
  points_earned: { points: number | string };
  user_fb_events: SocialEvent[];
}

/** Pictures that decorate the player's own, from bottom to top. */
export interface VanityData {
  avatar?: VanityLayer[];
  overlay?: VanityLayer[];
  border?: VanityLayer[];
  badge?: VanityLayer[];
  /** Maximum number of badges in a row. */
  badge_limit?: number;
}

interface VanityLayer {
  asset?: string;
  css?: string;
  width?: number | string;
  /** CSS class that makes the badge a link. */
  onclick_class?: string;
}

export interface GatedFeatures {
  tier: number;
  locked_features: string[];
  /** The level at which each feature unlocks. */
  feature_unlock_lvls: Record<string, number>;
  /** 0 if the player hasn't opened the feature since it was unlocked, or else 1. */
  has_seen_feature_unlocked: Record<string, number>;
}

/** Something that the player has just unlocked. */
export interface Unlock {
  type: 'location' | 'coop' | 'world' | 'minigame' | 'feature';
  title?: string;
  theme?: string;
  /** Id of a boss. */
  bid?: string | number;
  /** Key of a feature. */
  feature?: string;
  /** Picture of a location. Its id is in `attrs` under the name "loc". */
  img?: string;
  attrs?: { name: string; value: string | number }[];
}

/** The piggy bank with Favor Points. Later records may contain only the fields that have changed. */
export interface PiggyBank {
  amount: number | string;
  icon_image: string;
  /** Maximum number of Favor Points. */
  max?: number | string;
  'bank-image'?: string;
  /** Seconds until the offer to open it ends. */
  e_ts?: number | string;
}

/** An achievement if it has an `a_id`, or else a new level. */
export interface Alert {
  a_id?: Numeric;
  /** "quest" for a finished adventure. */
  cat?: string;
  src?: string;
  msg?: string;
  /** Rewards: skill points, Favor Points, and texts for experience and coins. */
  skl_pts?: Numeric;
  ofr_pts?: Numeric;
  xp?: string;
  cash?: string;
  /** Rewards: seconds by which health, stamina and energy refill faster. */
  hlth_rgn_val?: Numeric;
  st_rgn_val?: Numeric;
  en_rgn_val?: Numeric;
  /** Other rewards. `icon` is a CSS class. */
  rb?: { icon: string; title: string }[];
}

export interface CompletedDailyQuest {
  types?: Numeric[];
  name: string;
  subname: string;
  progress?: { string_p1: string; string_p2: string; percent: number };
  rewards?: { name: string; image: string; quantity: number; level?: number }[];
}

interface SocialEvent {
  name: string;
  params?: object;
  value_to_sum?: number | string;
  is_sent?: boolean;
}
