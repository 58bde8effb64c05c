import { onTestFinished, vi } from 'vitest';
import { createServer, type LocalServer } from './index';
import type { Player } from './world/player';

/** A world for one test, with two strangers in it. Its clock stands until the test sets it, and all luck is even. */
export async function startWorld(now = Date.now()): Promise<{ server: LocalServer; player: Player; other: Player }> {
  vi.useFakeTimers({ now, toFake: ['Date'] });
  const server = await createServer();
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  onTestFinished(async () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    await server.close();
  });
  const [player, other] = ['x', 'y'].map((token) => server.world.playerOf('anon', token));
  return { server, player: player as Player, other: other as Player };
}

/** The answer to a guest in a browser: the player "x", unless the form brings another token. */
export async function askAsGuest({ url }: LocalServer, path: string, form: Record<string, string> = {}) {
  const body = new URLSearchParams({ auth_network: 'anon', access_token: 'x', ...form });
  return (await fetch(`${url}/xmobile/skarn_vald/web/mobile/${path}`, { method: 'POST', body })).json();
}
