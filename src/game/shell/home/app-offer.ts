import { OrrinMobile } from '../../application';
import { now } from '../../application/formatting/clock';
import { card } from '../../application/navigation/screens';

/** Players in a browser may be told of the app. */
export const canOfferApp = (): boolean =>
  !OrrinMobile.framework.isNativeApp() && OrrinMobile.framework.config('disable_native_download') !== true;

/** Until the player has refused too often. The card keeps count, and when to come back. */
export function offerApp(): void {
  const { framework } = OrrinMobile;
  if (!canOfferApp() || !/iPad|iPhone/.test(navigator.userAgent)) return;
  if ((framework.getInteger('apple_native_install_ts') || 0) > now()) return;
  if (framework.getCounterValue('apple_native_install_count') >= framework.config('max_app_install_tries')) return;
  card().render('install_ios_app');
}
