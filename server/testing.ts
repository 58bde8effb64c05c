import { onTestFinished, vi } from 'vitest';
import { createServer, type LocalServer } from './index';
import type { Player } from './world/player';

/** In a form, asks as the other player: `ask('load_quest/', asOther)`. */
export const asOther = { access_token: 'y' };

/** The answer to the player, or to whose token the form brings. */
export type Ask = <A = ReturnType<JSON['parse']>>(path: string, form?: Record<string, string>) => Promise<A>;

/** The same for all that it asks. */
export const otherOf =
  (ask: Ask): Ask =>
  (path, form) =>
    ask(path, { ...asOther, ...form });

interface TestWorld {
  server: LocalServer;
  ask: Ask;
  /** A guest in a browser, whose token is "x". */
  player: Player;
  /** Another, whose token is "y". */
  other: Player;
}

/** A world for one test. Its clock stands until the test sets it, and all luck is even. */
export async function startWorld(now = Date.now()): Promise<TestWorld> {
  vi.useFakeTimers({ now, toFake: ['Date'] });
  const server = await createServer();
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  onTestFinished(async () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    await server.close();
  });
  const [player, other] = ['x', 'y'].map((token) => server.world.playerOf('anon', token));
  const ask: Ask = async (path, form) => {
    const body = new URLSearchParams({ auth_network: 'anon', access_token: 'x', ...form });
    return (await fetch(`${server.url}/xmobile/skarn_vald/web/mobile/${path}`, { method: 'POST', body })).json();
  };
  return { server, ask, player: player as Player, other: other as Player };
}
