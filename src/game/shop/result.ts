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

/** What came of a purchase, as the server tells it. */
export interface PurchaseResult extends RequestResult, ItemStats {
  /** Of what was bought. */
  id?: Numeric;
  /** Favor points are paid for an offer; any other word means gold. */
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

/** What the next level of something takes, or how far it is. */
export interface Upgrade {
  name: string;
  /** Parts that the player has, and that it takes. */
  kit_qty: Numeric;
  kits_required: Numeric;
  cash_cost: Numeric;
  /** For who doesn't want to wait. */
  fp_cost: Numeric;
  /** Seconds. */
  duration: Numeric;
  /** No other can begin now. */
  in_progress_max?: unknown;
  /** Seconds, while it is under way. */
  total_upgrade_time?: Numeric;
  remaining_upgrade_time?: Numeric;
}

interface Sold<R> {
  response?: R | null;
  offer_response?: unknown;
  stats?: InventoryStats;
}

/**
 * How the shop trades: what came of it slides up, and the page shows what the player has. The price matters where it
 * may be in favor points.
 *
 *   const bought = await this.transact(tap, `do_land_buy_new/${id}/1`, sale());
 */
export function sale<R extends PurchaseResult>(price: Numeric = 0): Transaction<Sold<R>, never, R> {
  const countPoints = purse();
  return {
    expects: ({ response }) => acceptedResult(response) as R,
    draw: (result, { stats }) => {
      countPoints(result as R);
      shop().renderResponse(result as R, stats);
    },
    refused: (reason, { response }) =>
      showSaleRefusal(price, reason && withPlainSpaces(reason), (msg) =>
        shop().renderResponse({ ...response, txn: false, msg }),
      ),
    refresh: () => shop().recount(),
  };
}

/** Opened before the request: not every answer says how many favor points are left. */
export function purse(): (result: PurchaseResult) => void {
  const before = player().get('offer_num');
  return ({ purchase_type, cost }) => {
    if (purchase_type !== 'offer' || player().get('offer_num') !== before) return;
    player().set('offer_num', numberIn(before) - numberIn(cost));
  };
}

const COLOURS = { offer: 'yellow', loyalty: 'yellow', cash: 'green' };

/** As the result panel draws it. */
export function responseTo(result: PurchaseResult): PurchaseResponse {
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
