import type { Framework } from '../framework/index';
import { platform } from '../platform';
import { read, remove, write } from './early-services';
import { FrameworkInit } from './framework-init';

export function onDeviceReady(): void {
  window.isAppBackgrounded = false;
  window.hasBootedAppHome = false;
  trackLaunch();
  FrameworkInit.boot(window.AppConfig, bootApplication);
}

export function onDevicePause(): void {
  window.isAppBackgrounded = true;
  window._framework?.appResigningCallback();
}

export function onDeviceResume(): void {
  window.isAppBackgrounded = false;
  window._framework?.appActivatingCallback();
}

/** Stores the link that opened the app until the game runs. The game then replaces this handler with its own. */
export function handleOpenURL(url: string, data?: object): void {
  if (data) write('open_url_data', JSON.stringify(data));
  // The stored data belongs to an earlier link.
  else if (read('open_url') !== url) remove('open_url_data');
  write('open_url', url);
}

export function trackLaunch(): void {
  const { build, firebaseAnalytics } = platform;
  if (!firebaseAnalytics) return;
  if (build?.isTestLab) {
    firebaseAnalytics.setEnabled(false).catch(() => {});
    return;
  }
  const first = read('launch_flag') === null;
  firebaseAnalytics.logEvent(first ? 'first_launch' : 'launch', {}).catch(() => {});
  if (first) write('launch_flag', 'true');
}

export function hideSplashScreen(): void {
  platform.splashScreen?.hide();
  platform.statusBar?.hide();
}

export function bootApplication(framework: Framework): void {
  window._framework = framework;
  platform.fastTaps?.attach(document.body);
  hideSplashScreen();
  window.OrrinMobile.start(framework);
}
