import type { Envelope } from '../../application/answers';
import type { InlineCards } from '../../cards/table';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';

export interface Chest {
  image: string;
  name: string;
  /** Number of these chests that the player has. */
  count: Numeric;
  /** Price of the upgrade, in favor points. */
  up_cost?: Numeric;
  is_upgradeable?: Numeric;
  /** Names of the possible contents. */
  rewards: string[];
  crate: { data: { _id: Numeric } };
}

export interface OpenedChest {
  img: string;
  name: string;
  level: Numeric;
  is_upgradeable?: Numeric;
  /** Date, formatted for display. */
  open_ts: string;
  rewards: { img: string; name: string; quantity?: Numeric; atk?: Numeric; def?: Numeric }[];
}

export interface ChestList extends Envelope {
  /** The keys of upgraded chests contain "_up". */
  chests?: Record<string, Chest> | null;
  total_count?: Numeric;
  time_to_next_day?: Numeric;
  chest_history?: OpenedChest[] | null;
}

/** A single reward from a chest. */
export interface Treasure {
  data: {
    name: string;
    image: string;
    rarity?: string;
    quantity?: Numeric;
    /** True for energy and similar values, whose quantity is shown without an "x". */
    en?: unknown;
    /** True for favor points, whose name contains the quantity. */
    fp?: unknown;
    attack?: Numeric;
    defense?: Numeric;
  };
  /** Picture that is shown until the player reveals the reward. */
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
  /** Set if the chest contained an upgrade of itself. */
  special_payout?: { data: { name: string; img: string } };
  /** Set if the chest contained a crate. The other fields are then the contents of the crate. */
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
