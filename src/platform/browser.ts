import { browserSound } from './browser-sound';
import { type FacebookSdk, loadedFacebookSdk } from './facebook-sdk';
import type { Platform } from './index';
import type { PageAnalytics } from './reports';
import { openSocket } from './socket';

/** What a browser has of its own. The rest of the services exist on devices only. */
export const browser: Platform = {
  sound: browserSound,

  sockets: { open: openSocket },

  dialogs: {
    alert: (text) => window.alert(text),
    confirm: (text) => window.confirm(text),
  },

  // Only pages from a safe origin have it.
  clipboard: navigator.clipboard && { copy: (text) => navigator.clipboard.writeText(text) },

  get facebookSdk(): FacebookSdk | undefined {
    return loadedFacebookSdk();
  },

  /** The page has an analytics script only where the site that embeds it adds one. */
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
