import { player } from '../application';
import { shop } from '../application/navigation/screens';
import {
  acceptedResult,
  type ItemStats,
  type PurchaseResponse,
  safeMarkup,
  showSaleRefusal,
  withPlainSpaces,
} from '../shell';
import type { RequestResult } from '../views/refusals';
import { type Numeric, numberIn } from '../views/server-values';
import type { Transaction } from '../views/transactions';
import type { InventoryStats } from './items/answers';

/** The server's result of a purchase. */
export interface PurchaseResult extends RequestResult, ItemStats {
  /** Id of the purchased item. */
  id?: Numeric;
  /** The currency: favor points for "offer", loyalty points for "loyalty", gold for any other value. */
  purchase_type?: 'offer' | 'loyalty' | 'cash';
  cost?: Numeric;
  image?: string;
  icon?: string;
  should_arm?: boolean;
  diff?: Numeric;
  error_code?: Numeric;
  footer?: string;
  html_content?: string;
  msg_style?: string;
  success_color?: string;
}

/** The price of an item's or building's next level, and the progress if the upgrade is running. */
export interface Upgrade {
  name: string;
  /** Upgrade parts that the player has. */
  kit_qty: Numeric;
  kits_required: Numeric;
  cash_cost: Numeric;
  /** Favor points to finish at once. */
  fp_cost: Numeric;
  /** Seconds that the upgrade takes. */
  duration: Numeric;
  /** Whether the limit of upgrades running at the same time is reached. */
  in_progress_max?: unknown;
  /** Seconds. Only present while the upgrade is running. */
  total_upgrade_time?: Numeric;
  remaining_upgrade_time?: Numeric;
}

interface ShopAnswer<R> {
  response?: R | null;
  offer_response?: unknown;
  stats?: InventoryStats;
}

/**
 * Returns the options of `transact` for a purchase or sale in the shop. A panel shows the result. `price` is needed if
 * the player may pay in favor points: the refusal then tells how many are missing.
 *
 *   const bought = await this.transact(tap, `do_land_buy_new/${id}/1`, shopTransaction());
 */
export function shopTransaction<R extends PurchaseResult>(price: Numeric = 0): Transaction<ShopAnswer<R>, never, R> {
  const updateFavorPoints = trackFavorPoints();
  return {
    expects: ({ response }) => acceptedResult(response) as R,
    draw: (result, { stats }) => {
      updateFavorPoints(result as R);
      shop().renderResponse(result as R, stats);
    },
    refused: (reason, { response }) =>
      showSaleRefusal(price, reason && withPlainSpaces(reason), (msg) =>
        shop().renderResponse({ ...response, txn: false, msg }),
      ),
    refresh: () => shop().refresh(),
  };
}

/**
 * Call this before a purchase, and the returned function with the result. That function subtracts the price from the
 * player's favor points if the answer didn't contain the new balance.
 */
export function trackFavorPoints(): (result: PurchaseResult) => void {
  const before = player().get('offer_num');
  return ({ purchase_type, cost }) => {
    if (purchase_type !== 'offer' || player().get('offer_num') !== before) return;
    player().set('offer_num', numberIn(before) - numberIn(cost));
  };
}

const COLOURS = { offer: 'yellow', loyalty: 'yellow', cash: 'green' };

/** Converts a result to the data of the panel that shows it. */
export function panelResponseOf(result: PurchaseResult): PurchaseResponse {
  const { txn, msg, purchase_type, cost, image, icon, should_arm, diff, error_code, msg_style } = result;
  const { att_diff, def_diff, att_diff_neg, def_diff_neg, footer, html_content } = result;
  return {
    txn,
    msg,
    msg_style,
    is_offer: purchase_type === 'offer',
    is_loyalty: purchase_type === 'loyalty',
    success_color: purchase_type ? COLOURS[purchase_type] : result.success_color,
    cost,
    image,
    icon,
    should_arm,
    item_stats: { att_diff, def_diff, att_diff_neg, def_diff_neg },
    diff,
    error_code,
    footer: footer ? safeMarkup(footer) : undefined,
    html_content: html_content ? safeMarkup(html_content) : undefined,
  };
}
