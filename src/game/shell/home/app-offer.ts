import { OrrinMobile } from '../../application';
import { now } from '../../application/formatting/clock';
import { card } from '../../application/navigation/screens';

/** Whether the game may offer its app: only in a browser, unless the configuration forbids it. */
export const canOfferApp = (): boolean =>
  !OrrinMobile.framework.isNativeApp() && OrrinMobile.framework.config('disable_native_download') !== true;

/** Offers the app on iPhones and iPads. The card stores how often players refused, and when to ask again. */
export function offerApp(): void {
  const { framework } = OrrinMobile;
  if (!canOfferApp() || !/iPad|iPhone/.test(navigator.userAgent)) return;
  if ((framework.getInteger('apple_native_install_ts') || 0) > now()) return;
  if (framework.getCounterValue('apple_native_install_count') >= framework.config('max_app_install_tries')) return;
  card().render('install_ios_app');
}
