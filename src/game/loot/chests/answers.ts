import type { Envelope } from '../../application/answers';
import type { InlineCards } from '../../cards/table';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

export interface Chest {
  image: string;
  name: string;
  /** How many of them the player has. */
  count: Numeric;
  /** Favor points for the next level. */
  up_cost?: Numeric;
  is_upgradeable?: Numeric;
  /** What may be in it, in words. */
  rewards: string[];
  crate: { data: { _id: Numeric } };
}

export interface OpenedChest {
  img: string;
  name: string;
  level: Numeric;
  is_upgradeable?: Numeric;
  /** When, in words. */
  open_ts: string;
  rewards: { img: string; name: string; quantity?: Numeric; atk?: Numeric; def?: Numeric }[];
}

export interface ChestList extends Envelope {
  /** By a name that says "_up" where the chest has been upgraded. */
  chests?: Record<string, Chest> | null;
  total_count?: Numeric;
  time_to_next_day?: Numeric;
  chest_history?: OpenedChest[] | null;
}

/** What lies under a card. */
export interface Treasure {
  data: {
    name: string;
    image: string;
    rarity?: string;
    quantity?: Numeric;
    /** Counted without an "x", as energy is. */
    en?: unknown;
    /** Favor points: the name says how many. */
    fp?: unknown;
    attack?: Numeric;
    defense?: Numeric;
  };
  /** The picture on the back of the card. */
  card_back?: string;
}

export interface Opening extends Envelope {
  chest_name?: string;
  chest_level?: Numeric;
  is_upgradeable?: Numeric;
  chest_result?: ChestResult | null;
}

type Crate = InlineCards['crate_purchase_response'];
interface ChestResult extends Crate {
  rewards?: Treasure[] | null;
  /** The chest holds itself, upgraded. */
  special_payout?: { data: { name: string; img: string } };
  /** It holds a crate: the rest of the record is what came out of that. */
  item_crate_payout?: boolean;
}

export interface Upgrade extends Envelope {
  result?: RequestResult;
  data?: { name: string; img: string; upgraded?: Numeric; is_upgradeable?: Numeric };
}

declare module '../../../framework/names' {
  interface Answers {
    view_loot_chest_list: ChestList;
    [path: `open_loot_chest/${string}`]: Opening;
    [path: `upgrade_loot_chest/${string}`]: Upgrade;
  }
}
