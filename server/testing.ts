import type { LocalServer } from './index';

/** The answer to a guest in a browser: the player "x", unless the form brings another token. */
export async function askAsGuest({ url }: LocalServer, path: string, form: Record<string, string> = {}) {
  const body = new URLSearchParams({ auth_network: 'anon', access_token: 'x', ...form });
  return (await fetch(`${url}/xmobile/skarn_vald/web/mobile/${path}`, { method: 'POST', body })).json();
}
