import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { ItemStats } from '../../shell';
import type { Numeric } from '../../views/server-values';
import type { PurchaseResult, Upgrade } from '../result';

/** Price of one item. `icon` and `name_short` name the currency, such as "credit" and "FP". The default is gold. */
export interface Price {
  /** Formatted for display. */
  price?: Numeric;
  price_num?: Numeric;
  icon?: string;
  name_short?: string;
}

/** An item as the server lists it in the shop or the inventory. */
export interface ShopItem {
  id: Numeric;
  name: string;
  /** "weapon", "soldier" */
  type: string;
  type_name?: string;
  src: string;
  /** Attack. The number may be followed by text: "4 Attack". */
  att?: Numeric;
  def?: Numeric;
  own?: Numeric;
  /** A plain number is a price in loyalty points. */
  cost?: Price | Numeric;
  upkeep?: Numeric;
  sell?: unknown;
  lvl?: Numeric;
  locked?: unknown;
  /** Player level required to buy the item. */
  level?: Numeric;
  /** Discount in percent. */
  save?: Numeric;
  disc_tag?: string;
  lt_type?: string;
  sale_type?: string;
  /** Seconds until the offer ends. */
  e_ts?: Numeric;
  /** Stock of an offer with a limited quantity. `false` means sold out. */
  rem?: Numeric | false;
  is_loyalty?: boolean;
  tier_name?: string;
}

export interface InventoryStats extends ClanArms {
  user_item_count: Numeric;
  max_items: Numeric;
}

export interface InventoryAnswer extends RoutedAnswer {
  inventory?: { items?: ShopItem[] };
  stats?: InventoryStats;
}

/** The result of buying or selling an item. */
export type TradeResult = PurchaseResult & Pick<ShopItem, 'own' | 'rem'> & { user_lp_available?: Numeric };

export interface TradeAnswer extends Envelope {
  response?: TradeResult;
  stats?: InventoryStats;
}

export interface ItemInfo extends Envelope {
  item_stats?: ShopItem &
    ItemStats & {
      /** Name of the loyalty tier that unlocks the item. */
      tier?: string;
      can_buy?: {
        txn_result?: Numeric;
        diff?: Numeric;
        /** "2" means that the player's income can't pay the upkeep. */
        error_code?: Numeric;
      };
    };
  player_stats?: {
    pers_att: Numeric;
    pers_def: Numeric;
    type_strength?: TypeStrength | TypeStrength[] | null;
    total_att: Numeric;
    total_def: Numeric;
  };
}

type TypeStrength = ItemStats & { type: string };

interface Level {
  src: string;
  level: Numeric;
  atk: Numeric;
  def: Numeric;
}

export interface ItemUpgrade extends Upgrade {
  inv_id: Numeric;
  type: string;
  current: Level;
  next: Level;
}

/** An offer for favor points that takes effect at once, such as an energy refill. */
export interface Vital {
  /** Path of the request that buys it. */
  target: `do_offer_accept/${string}`;
  type: string;
  name: string;
  desc?: string;
  src?: string;
  cost: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_inventory_new/': InventoryAnswer;
    /** Opens the inventory from another screen. */
    'load_inventory_new/1': InventoryAnswer;
    /** The variable part is the item and the quantity: "1001/5". */
    [path: `do_item_buy_new/${string}`]: TradeAnswer;
    [path: `do_item_remove/${string}`]: TradeAnswer;
    [path: `do_inventory_upgrade/${string}`]: TradeAnswer;
    [path: `do_inventory_quick_upgrade/${string}`]: TradeAnswer;
    [path: `get_inventory_item_info/${string}`]: ItemInfo;
  }
}
