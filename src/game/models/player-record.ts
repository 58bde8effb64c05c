import type { Notifications } from '../application/answers';
import type { SkillRecord } from '../skills/answers';
import type { Numeric } from '../views/server-values';

/** The player as the server tells it. Every answer may bring any part of it as `user`. */
export interface PlayerRecord {
  // identity
  u_id: number;
  user_id: number | string;
  /** True once a record of the server is loaded. */
  is_valid: boolean;
  name: string;
  src: string;
  /** A picture that replaces `src` on quest results. */
  fsrc: string;
  char_id: number;
  /** 1 while the player still has to choose a character; header and footer show only when it is false. */
  char_sel: 1 | false;
  admin: boolean;
  sex: string;
  third_party_id: number | string;
  loyalty_tier: number;
  t1t2_custom_dimension: string;
  app_t1t2_custom_dimension: string;
  platform_custom_dimension: string;
  /** When the account was made, seconds. */
  install: number;
  platform: string | null;
  access_token: string;
  signed_request: string;
  expiration_time: string;

  // level and skills
  lvl: number;
  /** True in the record that reports a level-up. */
  lvl_up: boolean;
  /** Experience that the level needs, progress in percent, experience gathered in it. */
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

  // energy, stamina, health: now, at most, seconds to the next point, seconds a point, refill threshold, percent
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

  // money
  cash: number;
  cash_num: number;
  formatted_cash: string;
  bank: number;
  /** Favor points, the premium currency. */
  offer_num: number;
  /** The same with its unit: "348 FP". */
  offer: string;
  max_cash_thresh: boolean;
  max_bank_thresh: boolean;

  // faction
  faction_id: number | string;
  in_faction: boolean;
  fq_title: string;
  fq_prog: number;
  fq_max: number;
  fq_comp: string;
  fq_prog_type: string;
  fq_prog_tag: string;
  fq_prog_inc: number | string;

  // goals and social
  gp_boss: number;
  gp_help: number;
  gp_quest: number;
  gp_battle: number;
  gen_friend: number;
  gen_max_friend: number;
  gen_hired: number;
  /** What waits for the player, group by group. */
  notifications: Notifications;
  invite_count: number;
  gift_count: number;
  earn_count: number;
  has_admin: boolean;
  admin_message_count: number;
  pending_admin_message: boolean;
  invite_code: string;
  /** Leads whoever opens it to the player as an ally. */
  invite_url: string;
  referral_url: string;
  encoded_handshake: string;

  // tutorial and features
  ftue_key: string;
  gated_features: GatedFeatures | false;
  unlocks: Unlock[];
  login_ab_rewards: object;
  show_discord: boolean;
  show_discourse: boolean;
  loc_name: string;

  // account and prompts
  has_email: boolean;
  tp_pending: boolean;
  warning_message: string;
  render_nps: boolean;
  upgrade_pending: boolean;
  /** A larger picture than `src`, and what the player wears on it. */
  psrc: string;
  vanity_data: VanityData;
  piggy_bank: PiggyBank;

  // news that a record brings
  alert: Alert[];
  daily_quest_complete: CompletedDailyQuest[];
  loot_chest_count: number;
  points_spent: { offer_type: string; offer_cost: number | string };
  points_earned: { points: number | string };
  user_fb_events: SocialEvent[];
}

/** Pictures laid over the player's own, from the lowest up. */
export interface VanityData {
  avatar?: VanityLayer[];
  overlay?: VanityLayer[];
  border?: VanityLayer[];
  badge?: VanityLayer[];
  /** How many badges fit in a row. */
  badge_limit?: number;
}

interface VanityLayer {
  asset?: string;
  css?: string;
  width?: number | string;
  /** Of a badge that leads somewhere. */
  onclick_class?: string;
}

export interface GatedFeatures {
  tier: number;
  locked_features: string[];
  /** The level at which each feature unlocks. */
  feature_unlock_lvls: Record<string, number>;
  /** 0 for a feature that the player hasn't looked at since it was unlocked, 1 afterwards. */
  has_seen_feature_unlocked: Record<string, number>;
}

/** What the player can do from now on. */
export interface Unlock {
  type: 'location' | 'coop' | 'world' | 'minigame' | 'feature';
  title?: string;
  theme?: string;
  /** The id of a boss. */
  bid?: string | number;
  /** The key of a feature. */
  feature?: string;
  /** A location's picture, and its id under the name "loc". */
  img?: string;
  attrs?: { name: string; value: string | number }[];
}

/** Of favor points. Records of the player bring only what changes. */
export interface PiggyBank {
  amount: number | string;
  icon_image: string;
  /** What it holds at most. */
  max?: number | string;
  'bank-image'?: string;
  /** Seconds until it is emptied. */
  e_ts?: number | string;
}

/** What the player has achieved. One with an `a_id` is an achievement, any other a level. */
export interface Alert {
  a_id?: Numeric;
  /** "quest" for a finished adventure. */
  cat?: string;
  src?: string;
  msg?: string;
  /** Skill and favor points that it brings, and texts for the rest. */
  skl_pts?: Numeric;
  ofr_pts?: Numeric;
  xp?: string;
  cash?: string;
  /** Seconds by which health, stamina and energy return faster. */
  hlth_rgn_val?: Numeric;
  st_rgn_val?: Numeric;
  en_rgn_val?: Numeric;
  /** Other rewards, each with the class of its icon. */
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
