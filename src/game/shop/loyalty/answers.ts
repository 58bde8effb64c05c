import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { ShopItem } from '../items/answers';

export interface LoyaltyAnswer extends RoutedAnswer {
  lp_available?: Numeric;
  /** Names of all tiers, lowest first. */
  loyalty_tiers?: string[];
  /** The player's tier, as an index into `loyalty_tiers`. */
  tier?: Numeric;
  tier_name?: string;
  next_tier_name?: string;
  next_tier_percent?: Numeric;
  loyalty_offers?: LoyaltyGroup[] | null;
}

interface LoyaltyGroup {
  tier: Numeric;
  tier_name: string;
  offers?: ShopItem[];
}

export interface LoyaltyInfo extends Envelope {
  user_tier?: Numeric;
  user_tier_name?: string;
  tier_info_data?: {
    tier: Numeric;
    tier_name: string;
    /** "%s" stands for the icon of loyalty points. */
    loyalty_desc?: string;
    bonus_desc?: string;
  }[];
}

declare module '../../../framework/names' {
  interface Answers {
    'load_loyalty/': LoyaltyAnswer;
    'get_loyalty_info/': LoyaltyInfo;
  }
}
