import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { ClanArms } from '../../cards/progress/answers';
import type { ItemStats } from '../../shell';
import type { Count } from '../../views/reading';
import type { PurchaseResult, Upgrade } from '../result';

/** Of one. `icon` and `name_short` name the currency, gold if there is none: "credit" and "FP". */
export interface Price {
  /** As it is shown. */
  price?: Count;
  price_num?: Count;
  icon?: string;
  name_short?: string;
}

/** What can be bought, or sold again. */
export interface ShopItem {
  id: Count;
  name: string;
  /** "weapon", "soldier" */
  type: string;
  type_name?: string;
  src: string;
  /** With words behind the number, maybe. */
  att?: Count;
  def?: Count;
  own?: Count;
  /** A loyalty offer has only a number of loyalty points. */
  cost?: Price | Count;
  upkeep?: Count;
  sell?: unknown;
  lvl?: Count;
  locked?: unknown;
  /** That unlocks it. */
  level?: Count;
  /** Percent off. */
  save?: Count;
  disc_tag?: string;
  lt_type?: string;
  sale_type?: string;
  /** Seconds until the offer ends. */
  e_ts?: Count;
  /** How many are left of a limited number. */
  rem?: Count | false;
  is_loyalty?: boolean;
  tier_name?: string;
}

export interface InventoryStats extends ClanArms {
  user_item_count: Count;
  max_items: Count;
}

export interface InventoryAnswer extends RoutedAnswer {
  inventory?: { items?: ShopItem[] };
  stats?: InventoryStats;
}

/** What came of buying or selling. */
export type TradeResult = PurchaseResult & Pick<ShopItem, 'own' | 'rem'> & { user_lp_available?: Count };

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
        txn_result?: Count;
        diff?: Count;
        /** "2" means that the player's land can't keep a warrior. */
        error_code?: Count;
      };
    };
  player_stats?: {
    pers_att: Count;
    pers_def: Count;
    type_strength?: TypeStrength | TypeStrength[] | null;
    total_att: Count;
    total_def: Count;
  };
}

type TypeStrength = ItemStats & { type: string };

interface Level {
  src: string;
  level: Count;
  atk: Count;
  def: Count;
}

export interface ItemUpgrade extends Upgrade {
  inv_id: Count;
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
  cost: Count;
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
