import type { Markup } from '../../../framework/names';
import { refusalIn } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { OutcomeColor } from '../fight-effects';

/** What was bought, won or improved, or why it wasn't. All of it may be missing. */
export interface PurchaseResponse {
  txn?: unknown;
  /** A text of the server's, which may have a form. */
  msg?: string;
  msg_style?: string;
  success_color?: string;
  /** The price: favor points, loyalty points, or else gold. */
  cost?: Numeric | null;
  is_offer?: boolean;
  is_loyalty?: boolean;
  /** Pictures of what it was. */
  image?: string | null;
  images?: string[];
  image_class?: string;
  /** The name of an icon: "energy". */
  icon?: string | null;
  /** In place of pictures, price and strength. */
  html_content?: Markup | false;
  /** Offers the way to the armoury. */
  should_arm?: boolean;
  item_stats?: ItemStats;
  /** How much more the player needs. Then there is nothing else to show. */
  diff?: Numeric;
  /** "2" means that the player's land can't keep a warrior. */
  error_code?: Numeric | false;
  footer?: Markup;
  /** In place of "Continue". */
  footer_buttons?: Markup | false;
}

/** An item's own values, and what arming it would do. */
export interface ItemStats {
  att?: Numeric;
  def?: Numeric;
  /** What the player's strength changes by. */
  att_diff?: Numeric;
  def_diff?: Numeric;
  att_diff_neg?: boolean;
  def_diff_neg?: boolean;
}

/** The colours that callers and the server name. Any other is an ordinary success. */
const COLORS: Partial<Record<string, OutcomeColor>> = { yellow: 'gold', 'bp-premium': 'gold', 'bp-regular': 'frost' };

export const hasFailed = ({ txn }: PurchaseResponse): boolean => refusalIn({ txn }) !== undefined;

export const outcomeColorOf = (response: PurchaseResponse): OutcomeColor =>
  hasFailed(response) ? 'ember' : (COLORS[response.success_color ?? ''] ?? 'moss');
