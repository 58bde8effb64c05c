import type { Envelope } from '../application/answers';
import type { Campaign } from '../cards/rewards/answers';
import type { InlineCards } from '../cards/table';
import type { ItemStats } from '../shell';
import type { Numeric } from '../views/server-values';

/** A season of the battle pass with the player's progress. Flags may come as text. */
export interface BattlePassAnswer extends Envelope {
  header_banner_url: string;
  event_info: string;
  /** Time until the season ends, formatted for display. */
  time_remaining: string;
  is_upcoming?: unknown;
  is_active: unknown;
  is_premium: unknown;
  /** The tier that the player is working on. */
  curr_tier: Numeric;
  prev_tier: Numeric;
  num_tiers: Numeric;
  is_all_complete: unknown;
  /** Progress through the whole season. */
  curr_xp_progress: Numeric;
  max_xp_progress: Numeric;
  total_progress_percent: Numeric;
  /** End of each tier, in percent of the season. */
  tier_percent?: Numeric[];
  curr_xp_to_tier: Numeric;
  total_xp_to_tier: Numeric;
  needed_xp_to_tier: Numeric;
  /** Price of the next tier, in favor points. */
  unlock_tier_fp_cost: Numeric;
  info_modal?: SeasonInfo;
  /** Whether the card about the season opens without a tap. */
  show_info_modal?: unknown;
  campaign_rewards?: Campaign;
  tiers?: Tier[] | Record<string, Tier>;
  challenge_data?: Challenge[];
}

export interface SeasonInfo {
  title: string;
  subtitle?: string;
  desc?: string;
  desc_2?: string;
  desc_3?: string;
}

export interface Tier {
  tier: Numeric;
  /** Accessible name of the tier. */
  tier_title?: string;
  is_complete?: unknown;
  is_recent_unlock?: unknown;
  /** Progress through this tier. */
  progress_percent: Numeric;
  regular?: Reward;
  premium?: Reward;
}

export interface Reward {
  title: string;
  images: string[];
  is_inv_item?: unknown;
  needs_info_modal?: unknown;
  info_modal_lang?: string;
  att?: Numeric;
  def?: Numeric;
  can_collect?: unknown;
  has_collected?: unknown;
}

export interface Challenge {
  /** The kind of challenge, such as "TYPE_FIGHT". Decides which screen a tap opens. */
  type: string;
  title: string;
  progress: Numeric;
  req: Numeric;
  percent_complete: Numeric;
  num_x_completed: Numeric;
  /** Experience for completing it once more. `xp_earned` is the total so far. */
  xp_payout: Numeric;
  xp_earned: Numeric;
}

export interface CollectAnswer extends Partial<BattlePassAnswer> {
  collected_tier?: Pick<Reward, 'title' | 'images' | 'is_inv_item'> & ItemStats & { is_premium: unknown };
  crate_payout_result?: InlineCards['crate_purchase_response'];
}

declare module '../../framework/names' {
  interface Answers {
    get_battle_pass_reward_data: BattlePassAnswer;
    get_battle_pass_challenge_data: BattlePassAnswer;
    [path: `collect_battle_pass_tier/${string}`]: CollectAnswer;
    [path: `unlock_battle_pass_tier/${string}`]: Envelope;
  }
}
