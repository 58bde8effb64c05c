import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Count } from '../../views/reading';
import type { ShopItem } from '../items/answers';

export interface LoyaltyAnswer extends RoutedAnswer {
  lp_available?: Count;
  /** Their names, the lowest first. */
  loyalty_tiers?: string[];
  /** The player's, as a place in that list. */
  tier?: Count;
  tier_name?: string;
  next_tier_name?: string;
  next_tier_percent?: Count;
  loyalty_offers?: LoyaltyGroup[] | null;
}

interface LoyaltyGroup {
  tier: Count;
  tier_name: string;
  offers?: ShopItem[];
}

export interface LoyaltyInfo extends Envelope {
  user_tier?: Count;
  user_tier_name?: string;
  tier_info_data?: {
    tier: Count;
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
