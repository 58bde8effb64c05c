import { loadScript } from './load-script';
import type { FacebookLogin, FacebookLoginAnswer } from './sign-in';

/**
 * The functions of Facebook's script for web pages that the game uses. The script makes them global as `FB`. Errors,
 * too, are passed to the callbacks.
 */
export interface FacebookScript {
  /** Must be called first. `xfbml` draws Facebook's social plug-ins on the page. */
  init(options: { appId: string; version: string; xfbml: boolean }): void;
  getLoginStatus(callback: (answer: FacebookLoginAnswer) => void): void;
  /** `scope` lists the permissions, separated by commas. After a refused login, `authResponse` is missing. */
  login(callback: (answer: FacebookLoginAnswer) => void, options: { scope: string }): void;
  /** The callback may never run if nobody is signed in. */
  logout(callback: () => void): void;
  api(path: string, method: 'get' | 'post', params: object, callback: (answer?: { error?: unknown }) => void): void;
  /** If the player closes the dialog, there is no answer, or an error that says "canceled". */
  ui(options: object, callback: (answer?: { error_code?: number; error_message?: string }) => void): void;
}

declare global {
  interface Window {
    FB?: FacebookScript;
  }
}

/** Facebook's script with promises instead of callbacks, and as similar as possible to the login of devices. */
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
export const loadedFacebookSdk = (): FacebookSdk | undefined => window.FB && withPromises(window.FB);

function withPromises(FB: FacebookScript): FacebookSdk {
  const status = () => new Promise<FacebookLoginAnswer>((resolve) => FB.getLoginStatus(resolve));
  const request = (path: string, method: 'get' | 'post', params: object) =>
    new Promise((resolve, reject) => {
      FB.api(path, method, params, (answer) => (answer && !answer.error ? resolve(answer) : reject(answer?.error)));
    });
  return {
    status,
    /** Skips the login dialog if the player is already signed in to Facebook in this browser. */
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
