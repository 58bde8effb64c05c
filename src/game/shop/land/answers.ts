import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Journey, TravelAnswer } from '../../quests/answers';
import type { Numeric } from '../../views/server-values';
import type { PurchaseResult, Upgrade } from '../result';

/** A kind of land or building. The player can own several of each. */
export interface LandUnit {
  id: Numeric;
  name: string;
  src: string;
  own?: Numeric;
  /** Price of one building, formatted for display. */
  cost?: Numeric;
  /** Hourly income of one building. */
  inc?: Numeric;
  locked?: unknown;
  /** Player level required to buy it. */
  level?: Numeric;
  /** Whether the player owns the maximum. */
  max?: unknown;
  /** Whether it can be upgraded. `up_max` means that it has reached the highest level. */
  up?: unknown;
  up_max?: unknown;
  /** True while an upgrade is running. The answer to an upgrade has the duration as text instead. */
  time?: unknown;
}

/** Hourly sums of all land that the player owns. */
export interface CashFlow {
  total_income: Numeric;
  upkeep: Numeric;
  /** Income after upkeep. If it is a loss, `prefix` is a minus sign. */
  adjusted_income: Numeric;
  prefix?: string | null;
}

export interface LandAnswer extends RoutedAnswer {
  land?: { units?: LandUnit[] };
  loc_data?: Journey;
  cashflow?: CashFlow;
}

interface LandPurchase extends Envelope {
  response?: PurchaseResult & { unit?: LandUnit; cashflow?: CashFlow };
}

/** The upgraded land. If the upgrade takes time, the fields hold the old level, and `next` the new one. */
export interface ImprovedUnit extends LandUnit {
  lvl?: Numeric;
  next?: { src: string; lvl: Numeric; inc: Numeric };
  prev?: { lvl: Numeric };
  /** Favor points paid to finish at once. */
  upgrade_cost?: Numeric;
}
export interface UpgradeAnswer extends Envelope {
  response?: PurchaseResult & { unit?: ImprovedUnit; cashflow?: CashFlow };
}

interface Level {
  src: string;
  level: Numeric;
  income: Numeric;
}

export interface UpgradeCost extends Envelope, Upgrade {
  land_id: Numeric;
  icon?: string;
  current: Level;
  next: Level;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_land/': LandAnswer;
    [path: `do_location_new/${string}/land`]: TravelAnswer & LandAnswer;
    /** The variable part is the id of the land and the quantity: "12/5". */
    [path: `do_land_buy_new/${string}`]: LandPurchase;
    [path: `get_land_upgrade_cost/${string}`]: UpgradeCost;
    [path: `do_land_upgrade/${string}`]: UpgradeAnswer;
    [path: `do_land_quick_upgrade/${string}`]: UpgradeAnswer;
  }
}
