import type { Envelope } from '../../../application/answers';
import type { Count } from '../../../views/reading';

export interface RaidShop {
  /** Seconds. */
  time_rem: Count;
  tokens: Count;
  banner_bg: string;
  /** Seconds for which tokens still come twice as fast. */
  boost_time?: Count;
  tiers?: RaidShopTier[];
  /** False while they aren't for sale, whatever tiers there are. */
  has_boosts?: boolean;
  boost_tiers?: RaidShopTier[];
}

/** Three offers, counted from 1 through all tiers of their kind. */
export interface RaidShopTier {
  tier: Count;
  offers: RaidShopOffer[];
}

export interface RaidShopOffer {
  offer_id: Count;
  /** "boost", paid in favor points, or the kind of item, paid in tokens. */
  offer_type: string;
  cost: Count;
  can_buy: boolean;
  rarity?: string;
  item: { title: string; image: string; att?: Count; def?: Count };
}

declare module '../../../../framework/names' {
  interface Answers {
    /** The kind of offer, then its number. */
    [path: `raid_shop_purchase/${string}`]: Envelope & { raid_shop?: RaidShop; msg?: string };
  }
}
