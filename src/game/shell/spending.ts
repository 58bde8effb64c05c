import { player } from '../application';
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
export function refuseOffer(price: number, msg?: string): void {
  const diff = price - Number(player().get('offer_num'));
  if (diff > 0) showShortfall('credit', diff);
  else refuse(msg);
}
