import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

interface Quantity {
  value: Numeric;
}

/** A package of rewards. The player chooses one of several. */
export interface Package {
  items?: { object: { name: string; image: string; attack?: Numeric; defense?: Numeric } }[];
  stamina?: Quantity;
  energy?: Quantity;
  cash?: Quantity;
  fp?: Quantity;
  /** Only the first one is used. */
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
  /** May contain markup. */
  name?: string;
  image: string;
  qty?: Numeric;
  show_qty?: boolean;
  /** Key of an icon in `ICONS`. */
  type?: string;
  is_inventory?: boolean;
  is_battle_pass?: boolean;
  item_stats?: { atk?: Numeric; def?: Numeric };
  /** Longer name and description for the details. */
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
  /** With 1 the player picks one bundle, otherwise they get all of them. */
  c_type?: Numeric;
  subtitle?: string;
  can_collect?: { result: unknown; message?: string };
}

export interface CollectedCampaign extends Envelope, Rewards {
  result: boolean;
  message?: string;
}

/** Rewards that the answers of the home screen and several lists may contain, for players who followed a link. */
export interface LinkRewards {
  campaign_rewards?: Campaign;
  rewards?: PackageChoice;
}
declare module '../../application/answers' {
  interface HomeAnswer extends LinkRewards {}
  interface RoutedAnswer extends LinkRewards {}
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `collect_reward/${string}`]: Envelope & { response?: CollectedPackage };
    /** The path holds the campaign's id, then that of the chosen bundle if there is a choice. */
    [path: `collect_campaign_reward/${string}`]: CollectedCampaign;
  }
}
