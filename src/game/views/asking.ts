import type { NoData } from '../../framework/events';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { refuse } from './notices';
import { type Brought, find, notOnlyWords, refusalIn, type Wanted } from './refusals';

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
    if (!options?.suppress_error_msg) tellUnreadable(reason);
    return undefined;
  }
}

/** What the answer must bring, and how to say why it doesn't, if not in the red notice. */
export interface Reading<A, K extends string = never, T = never> {
  brings?: Wanted<A, K, T>;
  refused?: (msg: string | undefined, answer: A) => void;
}

/**
 * Draws what came, or says why the server refused it. What can't be drawn counts as an answer that can't be read: the
 * player hears of it, where the tap would have ended in silence, or a card would have waited for ever. False after a
 * refusal.
 */
export function drawAnswer<A, K extends string = never, T = never>(
  answer: A,
  draw: (brought: Brought<A, K, T>, answer: A) => void,
  { brings, refused = (msg) => refuse(msg) }: Reading<A, K, T> = {},
): boolean {
  const refusal = refusalIn(answer, brings ?? notOnlyWords);
  if (refusal) refused(refusal.msg, answer);
  else if (!succeeds(() => draw(find(answer, brings) as Brought<A, K, T>, answer))) {
    ZEPViewManager.framework.notify('connection_parse', 'system');
  }
  return !refusal;
}

export function succeeds(draw: () => void): boolean {
  try {
    draw();
    return true;
  } catch (error) {
    reportError(error);
    return false;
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

export function tellUnreadable(reason: unknown): void {
  const { framework } = ZEPViewManager;
  if (reason === 'parsererror' || reason instanceof SyntaxError) framework.notify('connection_parse', 'system');
}
