import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** One or three crates of a kind: 1 to 3, then the same by threes. */
export type OfferId = 1 | 2 | 3 | 4 | 5 | 6;

/** Keyed by anything, the last opened where the server wants it. */
type CrateHistory = Record<string, OpenedCrate> | null;

export interface CrateList extends RoutedAnswer, Partial<Record<`${OfferId}_cost`, Numeric>> {
  crate_src_1?: string;
  crate_src_2?: string;
  crate_src_3?: string;
  /** Three of the third kind. */
  crate_src_3_3?: string;
  crate_history?: CrateHistory;
}

/** What can be bought next: one crate, or three. */
export interface NextCrates {
  crate_1_id?: Numeric;
  crate_1_cost?: Numeric;
  crate_1_qty?: Numeric;
  crate_2_id?: Numeric;
  crate_2_cost?: Numeric;
  crate_2_qty?: Numeric;
}

interface CrateItem {
  type?: string;
  name: string;
  att?: Numeric;
  def?: Numeric;
}

export interface CrateInfo extends Envelope, NextCrates {
  /** "Master" */
  crate_title: string;
  /** "October" */
  crate_month?: string;
  crate_tier?: string;
  crate_image_src?: string;
  /** How rare what comes out can be. */
  tiers?: CrateTier[];
}

export interface CrateTier {
  /** The name of its colour. */
  class: string;
  title: string;
  sub_title?: string;
  rarity_badge?: string;
  own_any?: unknown;
  items?: (CrateItem & { src: string; owned?: unknown; own_qty?: Numeric })[];
}

/** What came out of a crate, or why it stayed shut. */
export interface CrateResult extends NextCrates {
  txn_result?: unknown;
  msg?: string;
  /** What was to be paid. */
  cost?: Numeric;
  crate_month?: string;
  crate_name?: string;
  payout?: (CrateItem & { src: string; rarity?: string; class?: string; rarity_badge?: string })[];
  hide_arm?: unknown;
}

export interface OpenedCrate {
  crate_id: Numeric;
  crate_name: string;
  open_date: string;
  index?: Numeric;
  /** The picture comes as markup. */
  items?: (CrateItem & { img?: string; title?: string; sub_title?: string; rarity_badge?: string })[];
  hide_arm?: unknown;
}

type BoughtCrate = CrateResult & { crate_history?: CrateHistory };

declare module '../../../framework/names' {
  interface Answers {
    'get_crate_list/': CrateList;
    /** The kind, then the offer. */
    [path: `get_crate_items/${string}`]: CrateInfo;
    [path: `buy_crate/${string}`]: Envelope & BoughtCrate & { response?: BoughtCrate };
  }
}
