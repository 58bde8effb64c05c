import type { Framework } from '../../framework/index';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPLanguage } from '../plugins';
import { qAsk, refusalIn, type Verdict } from '../plugins/asking';
import { refuse, showShortfall } from './panels';

/**
 * Asks for what costs the player something. Such a request isn't dropped when others run. Without an answer
 * nobody knows whether it was done: the player is told, and the header shows what the server says they have.
 */
export async function qSpend<P extends Path>(
  framework: Framework,
  path: P,
  options?: RequestOptions,
): Promise<Answers[P] | null> {
  // One word is enough: the cards of failed requests would cover it.
  const request = qAsk(framework, path, { can_queue: true, suppress_error_msg: true, ...options });
  const answer = await request.catch(() => null);
  // That the session is over is told by the login screen.
  if (answer) return (answer as Envelope).invalid === true ? null : answer;
  refuse(framework, ZEPLanguage.fetch('panel.lost_answer'));
  const header = framework.fetchView('header');
  if (header) header.update({});
  return null;
}

/**
 * Whether the server said no. The player has then been told why, and all else stays as it is:
 *
 *   if (answer && !isRefused(this.framework, answer)) this.draw(answer);
 */
export function isRefused(framework: Framework, answer: Verdict & { response?: Verdict | null }): boolean {
  const verdict = refusalIn(answer);
  if (!verdict) return false;
  refuse(framework, verdict.msg || answer.msg);
  return true;
}

/** For what costs favor points: says how many the player lacks, or else why the server refused it. */
export function refuseOffer(framework: Framework, price: number, msg?: string): void {
  const user = framework.fetchObject('user') || undefined;
  const diff = price - Number(user?.get('offer_num'));
  if (diff > 0) showShortfall(framework, 'credit', diff);
  else refuse(framework, msg);
}
