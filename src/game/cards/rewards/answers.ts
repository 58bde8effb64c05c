import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

interface Quantity {
  value: Numeric;
}

/** What belongs together: the player gets all of it, or chooses another. */
export interface Package {
  items?: { object: { name: string; image: string; attack?: Numeric; defense?: Numeric } }[];
  stamina?: Quantity;
  energy?: Quantity;
  cash?: Quantity;
  fp?: Quantity;
  /** Only the first counts. */
  loot_cases?: { name: string; image_path: string; qty: Numeric }[];
}

export interface PackageChoice {
  response?: { msg?: string; items?: Record<string, Package> | null };
}

export interface CollectedPackage {
  txn?: unknown;
  msg?: string;
  items?: Package | null;
}

export interface Reward {
  /** With its form. */
  name?: string;
  image: string;
  qty?: Numeric;
  show_qty?: boolean;
  /** The name of an icon. */
  type?: string;
  is_inventory?: boolean;
  is_battle_pass?: boolean;
  item_stats?: { atk?: Numeric; def?: Numeric };
  /** What there is to say at length. */
  more_name?: string;
  more_attdef_desc?: string;
}

interface Rewards {
  all_inventory?: boolean;
  has_multiple_rewards?: boolean;
  reward_bundles?: { reward_id?: Numeric; rewards: Reward[] }[];
}

export interface Campaign extends Rewards {
  campaign_id: Numeric;
  /** 1: the player picks one bundle. Otherwise all are theirs. */
  c_type?: Numeric;
  subtitle?: string;
  can_collect?: { result: unknown; message?: string };
}

export interface CollectedCampaign extends Envelope, Rewards {
  result: boolean;
  message?: string;
}

/** What the home screen and several lists may bring along. */
export interface News {
  campaign_rewards?: Campaign;
  rewards?: PackageChoice;
}
declare module '../../application/answers' {
  interface HomeAnswer extends News {}
  interface RoutedAnswer extends News {}
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `collect_reward/${string}`]: Envelope & { response?: CollectedPackage };
    /** The campaign, then the bundle that was picked. */
    [path: `collect_campaign_reward/${string}`]: CollectedCampaign;
  }
}
