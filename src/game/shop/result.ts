import { player } from '../application';
import { shop } from '../application/navigation/screens';
import { accepted, formatted, type ItemStats, type PurchaseResponse, plain, refuseSale } from '../shell';
import { type Count, numberIn } from '../views/reading';
import type { Verdict } from '../views/refusals';
import type { Trade } from '../views/trading';
import type { InventoryStats } from './items/answers';

/** What came of a purchase, as the server tells it. */
export interface PurchaseResult extends Verdict, ItemStats {
  /** Of what was bought. */
  id?: Count;
  /** Favor points are paid for an offer; any other word means gold. */
  purchase_type?: 'offer' | 'loyalty' | 'cash';
  cost?: Count;
  image?: string;
  icon?: string;
  should_arm?: boolean;
  diff?: Count;
  error_code?: Count;
  footer?: string;
  html_content?: string;
  msg_style?: string;
  success_color?: string;
}

/** What the next level of something takes, or how far it is. */
export interface Upgrade {
  name: string;
  /** Parts that the player has, and that it takes. */
  kit_qty: Count;
  kits_required: Count;
  cash_cost: Count;
  /** For who doesn't want to wait. */
  fp_cost: Count;
  /** Seconds. */
  duration: Count;
  /** No other can begin now. */
  in_progress_max?: unknown;
  /** Seconds, while it is under way. */
  total_upgrade_time?: Count;
  remaining_upgrade_time?: Count;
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
 *   const bought = await this.trade(tap, `do_land_buy_new/${id}/1`, sale());
 */
export function sale<R extends PurchaseResult>(price: Count = 0): Trade<Sold<R>, never, R> {
  const countPoints = purse();
  return {
    brings: ({ response }) => accepted(response) as R,
    draw: (result, { stats }) => {
      countPoints(result as R);
      shop().renderResponse(result as R, stats);
    },
    refused: (reason, { response }) =>
      refuseSale(price, reason && plain(reason), (msg) => shop().renderResponse({ ...response, txn: false, msg })),
    renew: () => shop().recount(),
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
    footer: footer ? formatted(footer) : undefined,
    html_content: html_content ? formatted(html_content) : undefined,
  };
}
