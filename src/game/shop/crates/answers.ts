import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** Offers 1 to 3 are for one novice, advanced or master crate. Offers 4 to 6 are for three of them. */
export type OfferId = 1 | 2 | 3 | 4 | 5 | 6;

/** Opened crates in display order. The keys have no meaning. */
type CrateHistory = Record<string, OpenedCrate> | null;

export interface CrateList extends RoutedAnswer, Partial<Record<`${OfferId}_cost`, Numeric>> {
  crate_src_1?: string;
  crate_src_2?: string;
  crate_src_3?: string;
  /** Picture of three master crates. */
  crate_src_3_3?: string;
  crate_history?: CrateHistory;
}

/** The two offers on a crate's card: one crate and three crates. */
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
  /** Possible contents, grouped by rarity. */
  tiers?: CrateTier[];
}

export interface CrateTier {
  /** CSS class of the rarity's colour. */
  class: string;
  title: string;
  sub_title?: string;
  rarity_badge?: string;
  own_any?: unknown;
  items?: (CrateItem & { src: string; owned?: unknown; own_qty?: Numeric })[];
}

/** The contents of a crate that was bought, or the reason for a refusal. */
export interface CrateResult extends NextCrates {
  txn_result?: unknown;
  msg?: string;
  /** Price in favor points. */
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
  /** `img` is the markup of a picture. */
  items?: (CrateItem & { img?: string; title?: string; sub_title?: string; rarity_badge?: string })[];
  hide_arm?: unknown;
}

type BoughtCrate = CrateResult & { crate_history?: CrateHistory };

declare module '../../../framework/names' {
  interface Answers {
    'get_crate_list/': CrateList;
    /** The variable part is the kind of crate (1 to 3) and the offer: "3/6". */
    [path: `get_crate_items/${string}`]: CrateInfo;
    [path: `buy_crate/${string}`]: Envelope & BoughtCrate & { response?: BoughtCrate };
  }
}
