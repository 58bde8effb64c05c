import type { Framework } from '../../framework/index';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPLanguage } from '../plugins';
import { refuse } from './panels';

/**
 * Asks for what costs the player something. Such a request isn't dropped when others run. Without an answer
 * nobody knows whether it was done: the player is told, and the header shows what the server says they have.
 */
export async function qSpend<P extends Path>(
  framework: Framework,
  path: P,
  options?: RequestOptions,
): Promise<Answers[P] | null> {
  const request = framework.qAjaxRequest(path, { ignore_lock: true, can_queue: true, ...options });
  const answer = await request.catch(() => null);
  // That the session is over is told by the login screen.
  if (answer) return (answer as Envelope).invalid === true ? null : answer;
  refuse(framework, ZEPLanguage.fetch('panel.lost_answer'));
  const header = framework.fetchView('header');
  if (header) header.update({});
  return null;
}
