import { type Count, formatted, type ItemStats, type PurchaseResponse } from '../shell';
import { refusalIn, type Verdict } from '../views/refusals';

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

/** Without a result nothing was bought, and the answer itself may say why. */
export const resultIn = <R extends PurchaseResult>({ response, msg }: Verdict & { response?: R | null }): R =>
  response ?? ({ txn: false, msg } as R);

/** Whether the page may be wrong: a lost purchase may be done, and what is refused may be gone, on another device too. */
export const isInDoubt = (answer: Parameters<typeof refusalIn>[0] | null | undefined): boolean =>
  answer === null || Boolean(answer && refusalIn(answer));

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
