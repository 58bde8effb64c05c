import type { NoData } from '../../framework/events';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { showRefusal } from './notices';
import { type Expected, findExpected, hasMoreThanMessage, type Received, refusalIn } from './refusals';

declare module '../../framework/events' {
  interface SystemEvents {
    /** The player waits for an answer, but it can't be read or drawn. All other failures have events of their own. */
    connection_parse: NoData;
  }
}

/**
 * Sends a request even while another one is running. Unlike the framework's own function, it also rejects if the
 * request is dropped.
 */
export function requestOrReject<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P]> {
  const { framework } = ZEPViewManager;
  return new Promise((resolve, reject) => {
    const on_drop = () => reject('dropped');
    framework.qAjaxRequest(path, { ignore_lock: true, ...options, on_drop }).then(resolve, reject);
  });
}

/**
 * Sends a request that the player waits for. Returns undefined if it failed, which the player has been told, or if the
 * session is over.
 */
export async function ask<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P] | undefined> {
  try {
    const answer = await requestOrReject(path, options);
    return (answer as Envelope | null)?.invalid === true ? undefined : answer;
  } catch (reason) {
    if (!options?.suppress_error_msg) reportUnreadable(reason);
    return undefined;
  }
}

export interface AnswerOptions<A, K extends string = never, T = never> {
  /** What the answer must contain. Without it, any answer that isn't just a message is a success. */
  expects?: Expected<A, K, T>;
  /** Shows the refusal, if not in the red notice. */
  refused?: (msg: string | undefined, answer: A) => void;
}

/**
 * Draws the answer, or shows why the server refused the request. Returns false after a refusal. If drawing fails, the
 * player sees the notice for unreadable answers instead of waiting for nothing.
 */
export function drawAnswer<A, K extends string = never, T = never>(
  answer: A,
  draw: (content: Received<A, K, T>, answer: A) => void,
  { expects, refused = (msg) => showRefusal(msg) }: AnswerOptions<A, K, T> = {},
): boolean {
  const refusal = refusalIn(answer, expects ?? hasMoreThanMessage);
  if (refusal) refused(refusal.msg, answer);
  else if (!runSafely(() => draw(findExpected(answer, expects) as Received<A, K, T>, answer))) {
    ZEPViewManager.framework.notify('connection_parse', 'system');
  }
  return !refusal;
}

/** Runs the function and reports any error it throws. Returns whether it succeeded. */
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
 * Sends a request that the player doesn't wait for, such as one for a badge count. It shows no loading panel, and
 * failures stay silent.
 */
export async function askInBackground<P extends Path>(
  path: P,
  options?: RequestOptions,
): Promise<Answers[P] | undefined> {
  const answer = await requestOrReject(path, { ...IN_BACKGROUND, ...options }).catch(() => undefined);
  return (answer as Envelope | null | undefined)?.invalid === true ? undefined : answer;
}

/** Tells the player if a request failed because its answer can't be read. */
export function reportUnreadable(reason: unknown): void {
  const { framework } = ZEPViewManager;
  if (reason === 'parsererror' || reason instanceof SyntaxError) framework.notify('connection_parse', 'system');
}
