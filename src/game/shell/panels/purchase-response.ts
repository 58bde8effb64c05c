import type { Markup } from '../../../framework/names';
import { refusalIn } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { OutcomeColor } from '../fight-effects';

/** The result of a purchase, an upgrade or a reward. Every field may be missing. */
export interface PurchaseResponse {
  txn?: unknown;
  /** Text from the server, which may contain simple markup. */
  msg?: string;
  msg_style?: string;
  success_color?: string;
  /** Price in favor points (`is_offer`), loyalty points (`is_loyalty`) or gold. */
  cost?: Numeric | null;
  is_offer?: boolean;
  is_loyalty?: boolean;
  /** URLs of the items' pictures. */
  image?: string | null;
  images?: string[];
  image_class?: string;
  /** Name of an icon, such as "energy". */
  icon?: string | null;
  /** Markup that replaces pictures, price and strength. */
  html_content?: Markup | false;
  /** Adds a button that opens the armoury. */
  should_arm?: boolean;
  item_stats?: ItemStats;
  /** Amount of currency that the player lacks. If it is set, nothing else is shown. */
  diff?: Numeric;
  /** 2 means that the player's income is too low for the upkeep of a warrior. */
  error_code?: Numeric | false;
  footer?: Markup;
  /** Markup that replaces the "Continue" button. */
  footer_buttons?: Markup | false;
}

/** The strength of an item, and how arming it would change the player's strength. */
export interface ItemStats {
  att?: Numeric;
  def?: Numeric;
  /** Change of the player's strength. */
  att_diff?: Numeric;
  def_diff?: Numeric;
  att_diff_neg?: boolean;
  def_diff_neg?: boolean;
}

/** Colours for the values of `success_color`. All others get the colour of an ordinary success. */
const COLORS: Partial<Record<string, OutcomeColor>> = { yellow: 'gold', 'bp-premium': 'gold', 'bp-regular': 'frost' };

export const hasFailed = ({ txn }: PurchaseResponse): boolean => refusalIn({ txn }) !== undefined;

export const outcomeColorOf = (response: PurchaseResponse): OutcomeColor =>
  hasFailed(response) ? 'ember' : (COLORS[response.success_color ?? ''] ?? 'moss');
