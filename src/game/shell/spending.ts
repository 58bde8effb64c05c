import { player } from '../application';
import { ZEPLanguage } from '../plugins';
import { numberIn } from '../views/reading';
import { refusalIn, type Verdict } from '../views/refusals';
import { refuse, showShortfall } from './panels';

/**
 * Whether the server said no. The player has then been told why, and all else stays as it is:
 *
 *   if (answer && !isRefused(answer)) this.draw(answer);
 */
export function isRefused(answer: Verdict & { response?: Verdict | null }): boolean {
  const verdict = refusalIn(answer);
  if (!verdict) return false;
  refuse(verdict.msg || answer.msg);
  return true;
}

/** For what costs favor points: says how many the player lacks, or else why the server refused it. */
export function refuseOffer(price: unknown, msg?: string): void {
  const diff = numberIn(price) - numberIn(player().get('offer_num'));
  if (diff > 0) showShortfall('credit', diff);
  else refuse(msg);
}

/** The same where there may be other reasons. That favor points are short the server says in words only. */
export function refuseSale(price: unknown, msg?: string): void {
  if (msg === ZEPLanguage.fetch('shop.offer_error')) refuseOffer(price, msg);
  else refuse(msg);
}
