import { loadScript } from './load-script';
import type { FacebookLogin, FacebookLoginAnswer } from './sign-in';

/**
 * What Facebook's script for web pages puts there as `FB`: the calls that the game makes, and all that a
 * stand-in for the script must have. Failures come through the callbacks too.
 */
export interface FacebookScript {
  /** Comes before every other call. `xfbml` draws the social plug-ins that the page holds. */
  init(options: { appId: string; version: string; xfbml: boolean }): void;
  getLoginStatus(callback: (answer: FacebookLoginAnswer) => void): void;
  /** `scope` holds the permissions, joined by commas. A refused login answers without `authResponse`. */
  login(callback: (answer: FacebookLoginAnswer) => void, options: { scope: string }): void;
  /** May never answer when nobody is signed in. */
  logout(callback: () => void): void;
  api(path: string, method: 'get' | 'post', params: object, callback: (answer?: { error?: unknown }) => void): void;
  /** A dialog that the player closes answers nothing, or an error that says "canceled". */
  ui(options: object, callback: (answer?: { error_code?: number; error_message?: string }) => void): void;
}

declare global {
  interface Window {
    FB?: FacebookScript;
  }
}

/** The script's calls as promises, in the words of the device's own Facebook login where both have one. */
export interface FacebookSdk extends Pick<FacebookLogin, 'status' | 'login' | 'logout' | 'dialog'> {
  graph(path: string, params: object): Promise<unknown>;
  post(path: string, params: object): Promise<unknown>;
}

export async function loadFacebookSdk(address: string, appId: string, version: string): Promise<void> {
  if (window.FB) return;
  const FB = await loadFacebook(address);
  FB.init({ appId, version, xfbml: true });
}

/** Undefined until the script has been loaded. */
export const loadedFacebookSdk = (): FacebookSdk | undefined => window.FB && inPromises(window.FB);

function inPromises(FB: FacebookScript): FacebookSdk {
  const status = () => new Promise<FacebookLoginAnswer>((resolve) => FB.getLoginStatus(resolve));
  const request = (path: string, method: 'get' | 'post', params: object) =>
    new Promise((resolve, reject) => {
      FB.api(path, method, params, (answer) => (answer && !answer.error ? resolve(answer) : reject(answer?.error)));
    });
  return {
    status,
    /** Whoever is signed in to Facebook in this browser isn't asked again. */
    async login(permissions) {
      const known = await status();
      if (known.authResponse) return known;
      return new Promise((resolve) => FB.login(resolve, { scope: permissions.join(',') }));
    },
    logout: () => new Promise((resolve) => FB.logout(resolve)),
    graph: (path, params) => request(path, 'get', params),
    post: (path, params) => request(path, 'post', params),
    dialog: (options) =>
      new Promise((resolve, reject) => {
        FB.ui(options, (answer) => (answer && !answer.error_code ? resolve(answer) : reject(answer ?? 'canceled')));
      }),
  };
}

async function loadFacebook(address: string): Promise<FacebookScript> {
  await loadScript(address);
  if (!window.FB) throw new Error(`No Facebook script at ${address}`);
  return window.FB;
}
