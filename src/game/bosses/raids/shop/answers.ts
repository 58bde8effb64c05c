import type { Envelope } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

export interface RaidShop {
  /** Seconds. */
  time_rem: Numeric;
  tokens: Numeric;
  banner_bg: string;
  /** Seconds for which tokens still come twice as fast. */
  boost_time?: Numeric;
  tiers?: RaidShopTier[];
  /** False while they aren't for sale, whatever tiers there are. */
  has_boosts?: boolean;
  boost_tiers?: RaidShopTier[];
}

/** Three offers, counted from 1 through all tiers of their kind. */
export interface RaidShopTier {
  tier: Numeric;
  offers: RaidShopOffer[];
}

export interface RaidShopOffer {
  offer_id: Numeric;
  /** "boost", paid in favor points, or the kind of item, paid in tokens. */
  offer_type: string;
  cost: Numeric;
  can_buy: boolean;
  rarity?: string;
  item: { title: string; image: string; att?: Numeric; def?: Numeric };
}

declare module '../../../../framework/names' {
  interface Answers {
    /** The kind of offer, then its number. */
    [path: `raid_shop_purchase/${string}`]: Envelope & { raid_shop?: RaidShop; msg?: string };
  }
}
