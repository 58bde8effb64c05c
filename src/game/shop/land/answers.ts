import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Journey, TravelAnswer } from '../../quests/answers';
import type { Count } from '../../views/reading';
import type { PurchaseResult, Upgrade } from '../result';

/** Land of one kind, of which the player may own many. */
export interface LandUnit {
  id: Count;
  name: string;
  src: string;
  own?: Count;
  /** Of one, as it is shown. */
  cost?: Count;
  /** What each brings in an hour. */
  inc?: Count;
  locked?: unknown;
  /** That unlocks it. */
  level?: Count;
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
  total_income: Count;
  upkeep: Count;
  /** What is left of it, with a minus as its `prefix` when it is a loss. */
  adjusted_income: Count;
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
  lvl?: Count;
  next?: { src: string; lvl: Count; inc: Count };
  prev?: { lvl: Count };
  /** The favor points that it took. */
  upgrade_cost?: Count;
}
export interface UpgradeAnswer extends Envelope {
  response?: PurchaseResult & { unit?: ImprovedUnit; cashflow?: CashFlow };
}

interface Level {
  src: string;
  level: Count;
  income: Count;
}

export interface UpgradeCost extends Envelope, Upgrade {
  land_id: Count;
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
