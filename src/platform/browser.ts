import { browserSound } from './browser-sound';
import { type FacebookSdk, loadedFacebookSdk } from './facebook-sdk';
import type { Platform } from './index';
import type { PageAnalytics } from './reports';
import { openSocket } from './socket';

/** The services that browsers have. All others exist only on devices. */
export const browser: Platform = {
  sound: browserSound,

  sockets: { open: openSocket },

  dialogs: {
    alert: (text) => window.alert(text),
    confirm: (text) => window.confirm(text),
  },

  // Browsers offer the clipboard only over HTTPS and on localhost.
  clipboard: navigator.clipboard && { copy: (text) => navigator.clipboard.writeText(text) },

  get facebookSdk(): FacebookSdk | undefined {
    return loadedFacebookSdk();
  },

  /** Exists only if the website that embeds the game has added an analytics script. */
  get pageAnalytics(): PageAnalytics | undefined {
    const { gtag } = window;
    return (
      gtag && {
        event: (name, params) => gtag('event', name, params),
        pageView: (path) => gtag('event', 'page_view', { page_path: path }),
        setUserId: (id) => gtag('set', { user_id: id }),
      }
    );
  },
};

declare global {
  interface Window {
    gtag?(command: 'event' | 'set', ...args: unknown[]): void;
  }
}
