import $ from 'jquery';
import type { NoData } from '../../framework/events';
import type { Framework } from '../../framework/index';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { requestOrReject } from './requests';

declare module '../../framework/events' {
  interface AppEvents {
    /** A purchase got no answer: the server may or may not have carried it out. */
    purchase_lost: NoData;
  }
}

/** The event of a tap, or the tapped button itself. */
export type Tapped = { currentTarget: HTMLElement } | JQuery | undefined;

const runningPurchases = new WeakMap<Framework, Promise<unknown>>();

/** Runs one purchase at a time and disables the tapped button meanwhile. Views call it through `ZEPView.buy`. */
export async function buy<T>(tapped: Tapped, purchase: () => Promise<T>): Promise<T | undefined> {
  const { framework } = ZEPViewManager;
  const button = tapped && 'currentTarget' in tapped ? $(tapped.currentTarget) : $(tapped ?? []);
  button.addClass('disabled');
  const other = runningPurchases.get(framework);
  const own = other ? undefined : purchase();
  if (own) runningPurchases.set(framework, own);
  try {
    await other?.catch(() => {});
    return await own;
  } finally {
    if (own) runningPurchases.delete(framework);
    button.removeClass('disabled');
  }
}

/**
 * Sends a request that costs the player something. While the app sleeps or is offline, it is queued and not dropped.
 * Returns null if the answer got lost, which the player is told, and undefined if nothing was sent or the session is
 * over.
 */
export async function sendPurchase<P extends Path>(
  path: P,
  options?: RequestOptions,
): Promise<Answers[P] | null | undefined> {
  const { framework } = ZEPViewManager;
  // The notice about the lost purchase is enough: the framework's cards for failed requests would cover it.
  const request = requestOrReject(path, { can_queue: true, suppress_error_msg: true, ...options });
  let isSent = true;
  const answer = await request.catch((reason) => {
    isSent = reason !== 'dropped';
    return null;
  });
  // The login screen already tells the player that the session is over.
  if (answer) return (answer as Envelope).invalid === true ? undefined : answer;
  if (isSent) reportLostAnswer();
  else framework.notify('connection_lost', 'system');
  return isSent ? null : undefined;
}

export const reportLostAnswer = (): void => ZEPViewManager.framework.notify('purchase_lost', 'app');
