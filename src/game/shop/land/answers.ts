import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Journey, TravelAnswer } from '../../quests/answers';
import type { Numeric } from '../../views/server-values';
import type { PurchaseResult, Upgrade } from '../result';

/** Land of one kind, of which the player may own many. */
export interface LandUnit {
  id: Numeric;
  name: string;
  src: string;
  own?: Numeric;
  /** Of one, as it is shown. */
  cost?: Numeric;
  /** What each brings in an hour. */
  inc?: Numeric;
  locked?: unknown;
  /** That unlocks it. */
  level?: Numeric;
  /** No more can be bought. */
  max?: unknown;
  /** It can be improved, `up_max` as far as it goes. */
  up?: unknown;
  up_max?: unknown;
  /** It is being improved. After an upgrade it says how long that takes. */
  time?: unknown;
}

/** Of all the player's land, an hour. */
export interface CashFlow {
  total_income: Numeric;
  upkeep: Numeric;
  /** What is left of it, with a minus as its `prefix` when it is a loss. */
  adjusted_income: Numeric;
  prefix?: string | null;
}

export interface LandAnswer extends RoutedAnswer {
  land?: { units?: LandUnit[] };
  loc_data?: Journey;
  cashflow?: CashFlow;
}

/** What came of buying land. */
interface LandTrade extends Envelope {
  response?: PurchaseResult & { unit?: LandUnit; cashflow?: CashFlow };
}

/** One that takes time answers with the unit as it was, and with its next level. */
export interface ImprovedUnit extends LandUnit {
  lvl?: Numeric;
  next?: { src: string; lvl: Numeric; inc: Numeric };
  prev?: { lvl: Numeric };
  /** The favor points that it took. */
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
    /** The unit and how many. */
    [path: `do_land_buy_new/${string}`]: LandTrade;
    [path: `get_land_upgrade_cost/${string}`]: UpgradeCost;
    [path: `do_land_upgrade/${string}`]: UpgradeAnswer;
    [path: `do_land_quick_upgrade/${string}`]: UpgradeAnswer;
  }
}
