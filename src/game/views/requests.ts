import type { NoData } from '../../framework/events';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { showRefusal } from './notices';
import { type Expected, findExpected, hasMoreThanMessage, type Received, refusalIn } from './refusals';

declare module '../../framework/events' {
  interface SystemEvents {
    /** The player waits for an answer that can't be read. All other failures have an event of their own. */
    connection_parse: NoData;
  }
}

/** As the framework's own, but a request that is dropped fails. It is sent past the lock. */
export function qAsk<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P]> {
  const { framework } = ZEPViewManager;
  return new Promise((resolve, reject) => {
    const on_drop = () => reject('dropped');
    framework.qAjaxRequest(path, { ignore_lock: true, ...options, on_drop }).then(resolve, reject);
  });
}

/**
 * The answer to what the player waits for. Nothing when there is none for them: they have been told already if
 * the request failed, and are at the login screen if the session is over.
 */
export async function ask<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P] | undefined> {
  try {
    const answer = await qAsk(path, options);
    return (answer as Envelope | null)?.invalid === true ? undefined : answer;
  } catch (reason) {
    if (!options?.suppress_error_msg) reportUnreadable(reason);
    return undefined;
  }
}

/** What the answer must bring, and how to say why it doesn't, if not in the red notice. */
export interface AnswerOptions<A, K extends string = never, T = never> {
  expects?: Expected<A, K, T>;
  refused?: (msg: string | undefined, answer: A) => void;
}

/**
 * Draws what came, or says why the server refused it. What can't be drawn counts as an answer that can't be read: the
 * player hears of it, where the tap would have ended in silence, or a card would have waited for ever. False after a
 * refusal.
 */
export function drawAnswer<A, K extends string = never, T = never>(
  answer: A,
  draw: (brought: Received<A, K, T>, answer: A) => void,
  { expects, refused = (msg) => showRefusal(msg) }: AnswerOptions<A, K, T> = {},
): boolean {
  const refusal = refusalIn(answer, expects ?? hasMoreThanMessage);
  if (refusal) refused(refusal.msg, answer);
  else if (!runSafely(() => draw(findExpected(answer, expects) as Received<A, K, T>, answer))) {
    ZEPViewManager.framework.notify('connection_parse', 'system');
  }
  return !refusal;
}

export function runSafely(draw: () => void): boolean {
  try {
    draw();
    return true;
  } catch (error) {
    reportError(error);
    return false;
  }
}

export const IN_BACKGROUND: RequestOptions = { suppress_load_fn: true, suppress_error_msg: true };

/**
 * For what nobody waits for: news, counts, marks for the server. It goes out beside whatever the player does, and
 * when nothing comes back there is nothing to tell.
 */
export async function askInBackground<P extends Path>(
  path: P,
  options?: RequestOptions,
): Promise<Answers[P] | undefined> {
  const answer = await qAsk(path, { ...IN_BACKGROUND, ...options }).catch(() => undefined);
  return (answer as Envelope | null | undefined)?.invalid === true ? undefined : answer;
}

export function reportUnreadable(reason: unknown): void {
  const { framework } = ZEPViewManager;
  if (reason === 'parsererror' || reason instanceof SyntaxError) framework.notify('connection_parse', 'system');
}
