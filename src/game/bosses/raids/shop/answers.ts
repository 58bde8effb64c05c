import type { Envelope } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

export interface RaidShop {
  /** Seconds until the event ends. */
  time_rem: Numeric;
  tokens: Numeric;
  banner_bg: string;
  /** Seconds for which the player still earns twice as many tokens. */
  boost_time?: Numeric;
  tiers?: RaidShopTier[];
  /** False if boosts aren't for sale, even if `boost_tiers` has some. */
  has_boosts?: boolean;
  boost_tiers?: RaidShopTier[];
}

/** Three offers. Their ids begin at 1 and continue through all tiers of the same kind. */
export interface RaidShopTier {
  tier: Numeric;
  offers: RaidShopOffer[];
}

export interface RaidShopOffer {
  offer_id: Numeric;
  /** "boost" is paid in favor points. All other types are items, which are paid in tokens. */
  offer_type: string;
  cost: Numeric;
  can_buy: boolean;
  rarity?: string;
  item: { title: string; image: string; att?: Numeric; def?: Numeric };
}

declare module '../../../../framework/names' {
  interface Answers {
    /** The path holds the type of the offer, then its id. */
    [path: `raid_shop_purchase/${string}`]: Envelope & { raid_shop?: RaidShop; msg?: string };
  }
}
