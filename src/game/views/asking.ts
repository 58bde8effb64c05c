import type { NoData } from '../../framework/events';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { flagIn } from './reading';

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
    tellUnreadable(reason);
    return undefined;
  }
}

/** As `ask`, for a whole screen: without a record there is none to open, and a tap must not end in silence. */
export async function askForScreen<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P] | undefined> {
  const { framework } = ZEPViewManager;
  const answer = await ask(path, options);
  if (answer || answer === undefined) return answer;
  framework.notify('connection_parse', 'system');
  return undefined;
}

/**
 * Draws what came. What can't be drawn counts as an answer that can't be read: the player hears of it, where the tap
 * would have ended in silence, or a card would have waited for ever.
 */
export function drawAnswer(draw: () => void): void {
  const { framework } = ZEPViewManager;
  try {
    draw();
  } catch (error) {
    reportError(error);
    framework.notify('connection_parse', 'system');
  }
}

export const QUIETLY: RequestOptions = { suppress_load_fn: true, suppress_error_msg: true };

/**
 * For what nobody waits for: news, counts, marks for the server. It goes out beside whatever the player does, and
 * when nothing comes back there is nothing to tell.
 */
export async function askQuietly<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P] | undefined> {
  const answer = await qAsk(path, { ...QUIETLY, ...options }).catch(() => undefined);
  return (answer as Envelope | null | undefined)?.invalid === true ? undefined : answer;
}

export interface Verdict {
  txn?: unknown;
  msg?: string;
}

/** The part of an answer in which the server says no, and why. */
export const refusalIn = (answer: Verdict & { response?: Verdict | null }): Verdict | undefined =>
  [answer, answer.response].find((part) => part && flagIn(part.txn) === false) ?? undefined;

export function tellUnreadable(reason: unknown): void {
  const { framework } = ZEPViewManager;
  if (reason === 'parsererror' || reason instanceof SyntaxError) framework.notify('connection_parse', 'system');
}
