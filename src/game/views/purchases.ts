import $ from 'jquery';
import type { NoData } from '../../framework/events';
import type { Framework } from '../../framework/index';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { qAsk } from './requests';

declare module '../../framework/events' {
  interface AppEvents {
    /** Nobody knows whether what the player paid for was done. */
    purchase_lost: NoData;
  }
}

/** A tap, or the button itself. */
export type Tapped = { currentTarget: HTMLElement } | JQuery | undefined;

const underWay = new WeakMap<Framework, Promise<unknown>>();

/** See `buy` of the views. */
export async function buy<T>(tapped: Tapped, purchase: () => Promise<T>): Promise<T | undefined> {
  const { framework } = ZEPViewManager;
  const button = tapped && 'currentTarget' in tapped ? $(tapped.currentTarget) : $(tapped ?? []);
  button.addClass('disabled');
  const other = underWay.get(framework);
  const own = other ? undefined : purchase();
  if (own) underWay.set(framework, own);
  try {
    await other?.catch(() => {});
    return await own;
  } finally {
    if (own) underWay.delete(framework);
    button.removeClass('disabled');
  }
}

/**
 * Asks for what costs the player something. Such a request isn't dropped when others run. Without an answer the
 * player is told, and the header shows what the server says they have.
 */
export async function qSpend<P extends Path>(
  path: P,
  options?: RequestOptions,
): Promise<Answers[P] | null | undefined> {
  const { framework } = ZEPViewManager;
  // One word is enough: the cards of failed requests would cover it.
  const request = qAsk(path, { can_queue: true, suppress_error_msg: true, ...options });
  let isSent = true;
  const answer = await request.catch((reason) => {
    isSent = reason !== 'dropped';
    return null;
  });
  // That the session is over is told by the login screen.
  if (answer) return (answer as Envelope).invalid === true ? undefined : answer;
  if (isSent) reportLostAnswer();
  else framework.notify('connection_lost', 'system');
  return isSent ? null : undefined;
}

export const reportLostAnswer = (): void => ZEPViewManager.framework.notify('purchase_lost', 'app');
