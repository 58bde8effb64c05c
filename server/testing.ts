import { onTestFinished, vi } from 'vitest';
import { createServer, type LocalServer } from './index';
import type { Player } from './world/player';

/** Form fields that send a request as the other player: `ask('load_quest/', asOther)`. */
export const asOther = { access_token: 'y' };

/** Sends a request and returns the answer. The form can name another player's token. */
export type Ask = <A = ReturnType<JSON['parse']>>(path: string, form?: Record<string, string>) => Promise<A>;

/** Returns a function that sends all requests as the other player. */
export const otherOf =
  (ask: Ask): Ask =>
  (path, form) =>
    ask(path, { ...asOther, ...form });

interface TestWorld {
  server: LocalServer;
  ask: Ask;
  /** A guest with the token "x". */
  player: Player;
  /** Another guest, with the token "y". */
  other: Player;
}

/** Starts a server for one test. Its clock only moves when the test sets it, and random numbers are always 0.5. */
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
