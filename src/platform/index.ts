import { browser } from './browser';
import { type CrashReportSettings, type CrashReports, reportCrashes } from './crash-reports';
import type * as device from './device';
import type { FacebookSdk } from './facebook-sdk';
import type { Files } from './files';
import type { KeyStore } from './key-store';
import type { AppRating, GameServices, ShareSheet } from './play-services';
import type { Push } from './push';
import type { AdvertisingId, BranchAttribution, FirebaseAnalytics, PageAnalytics } from './reports';
import type { AmazonLogin, AppleSignIn, FacebookLogin, FirebaseAuthentication, GoogleSignIn } from './sign-in';
import type { Sockets } from './socket';
import type { Sound } from './sound';

export {
  CONTENT_FILES,
  CONTENT_FOLDERS,
  CONTENT_INCOMPLETE,
  type ContentFile,
  type ContentKind,
} from './content-files';
export { openList, SIGNED_LIST, type SignedList, sumOf } from './content-list';
export { loadFacebookSdk } from './facebook-sdk';
export { page } from './page';
export { failureText } from './sign-in';
export type { Socket } from './socket';

/**
 * The services of the device. Any of them can be undefined, because the device doesn't have it or isn't ready yet:
 * check that before you use one.
 */
export interface Platform {
  device?: device.DeviceInformation;
  amazonStore?: device.AmazonStore;
  build?: device.BuildVariables;
  network?: device.NetworkInformation;
  globalization?: device.Globalization;
  splashScreen?: device.SplashScreen;
  statusBar?: device.StatusBar;
  fullScreen?: device.FullScreen;
  fastTaps?: device.FastTaps;
  textZoom?: device.TextZoom;
  keyboard?: device.Keyboard;
  backButton?: device.BackButton;
  inAppBrowser?: device.InAppBrowser;
  app?: device.AppControl;
  dialogs?: device.Dialogs;
  clipboard?: device.Clipboard;
  files?: Files;
  keyStore?: KeyStore;
  crashReports?: CrashReports;
  firebaseAnalytics?: FirebaseAnalytics;
  advertisingId?: AdvertisingId;
  branch?: BranchAttribution;
  pageAnalytics?: PageAnalytics;
  facebook?: FacebookLogin;
  /** Facebook for web pages, once `loadFacebookSdk` has loaded it. */
  facebookSdk?: FacebookSdk;
  google?: GoogleSignIn;
  apple?: AppleSignIn;
  amazon?: AmazonLogin;
  firebaseAuthentication?: FirebaseAuthentication;
  sockets?: Sockets;
  sound?: Sound;
  push?: Push;
  gameServices?: GameServices;
  rating?: AppRating;
  shareSheet?: ShareSheet;
}

declare global {
  interface Window {
    /** Defined by the app's shell around the web view, before the page's scripts run. */
    deviceShell?: Platform;
  }
}

/** Returns the services of the app's shell, and the browser's for those that the shell doesn't have. */
export const platform: Platform = new Proxy(browser, {
  get: (own, name: keyof Platform) => window.deviceShell?.[name] ?? own[name],
});

/** Must be called first, so that errors in all later steps are reported. */
export function startCrashReports(settings: CrashReportSettings, sourceMaps: string): void {
  browser.crashReports = reportCrashes(settings, sourceMaps);
}
