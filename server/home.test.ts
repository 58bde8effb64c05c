import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { home } from './home';
import { World } from './world';

const world = new World();
const player = world.playerOf('anon', 'x');
const ask = (path: string, ...ids: string[]) => {
  const route = home.find((entry) => entry.path === path);
  return route?.answer({ world, player: player as never, data: {}, text: () => '' }, ...ids);
};

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
});
afterEach(() => {
  vi.useRealTimers();
});

test('events come and go by the clock', () => {
  const at = (hours: number) => {
    vi.setSystemTime(hours * 3600_000);
    return ask('load_home_new/');
  };
  expect(at(1)).toMatchObject({
    blitz: { is_active: true, time_left: 3600 },
    battle_arena: { is_active: true, ts: 23 * 3600 },
    lottery: { current_jackpot: 560, estimated_next_draw_in: 3 * 3600 },
  });
  expect(at(26)).toMatchObject({ blitz: { is_active: false }, battle_arena: { is_active: false, ts: 22 * 3600 } });
});

test('each of the networks rewards once', () => {
  const points = player?.favorPoints ?? 0;
  const results = ['youtube', 'youtube', 'elsewhere'].map((network) => ask('redeem_social_reward/:network', network));
  expect(results).toMatchObject([true, false, false].map((result) => ({ redeem_result: { result } })));
  expect(player?.favorPoints).toBe(points + 5);
});
