import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { ItemStats } from '../../shell';
import type { Numeric } from '../../views/server-values';
import type { PurchaseResult, Upgrade } from '../result';

/** Of one. `icon` and `name_short` name the currency, gold if there is none: "credit" and "FP". */
export interface Price {
  /** As it is shown. */
  price?: Numeric;
  price_num?: Numeric;
  icon?: string;
  name_short?: string;
}

/** What can be bought, or sold again. */
export interface ShopItem {
  id: Numeric;
  name: string;
  /** "weapon", "soldier" */
  type: string;
  type_name?: string;
  src: string;
  /** With words behind the number, maybe. */
  att?: Numeric;
  def?: Numeric;
  own?: Numeric;
  /** A loyalty offer has only a number of loyalty points. */
  cost?: Price | Numeric;
  upkeep?: Numeric;
  sell?: unknown;
  lvl?: Numeric;
  locked?: unknown;
  /** That unlocks it. */
  level?: Numeric;
  /** Percent off. */
  save?: Numeric;
  disc_tag?: string;
  lt_type?: string;
  sale_type?: string;
  /** Seconds until the offer ends. */
  e_ts?: Numeric;
  /** How many are left of a limited number. */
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

/** What came of buying or selling. */
export type TradeResult = PurchaseResult & Pick<ShopItem, 'own' | 'rem'> & { user_lp_available?: Numeric };

export interface TradeAnswer extends Envelope {
  response?: TradeResult;
  stats?: InventoryStats;
}

export interface ItemInfo extends Envelope {
  item_stats?: ShopItem &
    ItemStats & {
      /** Of a loyalty offer. */
      tier?: string;
      can_buy?: {
        txn_result?: Numeric;
        diff?: Numeric;
        /** "2" means that the player's land can't keep a warrior. */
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

/** A refill for favor points, or another offer of the kind. */
export interface Vital {
  /** What accepts it. */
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
    /** For who comes from elsewhere. */
    'load_inventory_new/1': InventoryAnswer;
    /** The item and how many. */
    [path: `do_item_buy_new/${string}`]: TradeAnswer;
    [path: `do_item_remove/${string}`]: TradeAnswer;
    [path: `do_inventory_upgrade/${string}`]: TradeAnswer;
    [path: `do_inventory_quick_upgrade/${string}`]: TradeAnswer;
    [path: `get_inventory_item_info/${string}`]: ItemInfo;
  }
}
