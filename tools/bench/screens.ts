import { print, printTime } from './report';
import { TOUR, tour } from './tour';
import { SLOWDOWN, slowDown, type Visit } from './visit';

const ROUNDS = 3;

/** Measures how long the slowest screen takes to draw on a slow phone, once the server has answered. */
export async function measureScreens({ page, restart }: Visit): Promise<void> {
  await restart();
  await slowDown(page, SLOWDOWN);
  const screens = await page.evaluate(tour, { taps: TOUR, rounds: ROUNDS });
  await slowDown(page, 1);
  // A busy machine may delay a screen, but hardly the same one in every round.
  const fastest = TOUR.map((tap, index) => {
    const times = Array.from({ length: ROUNDS }, (_, round) => screens[round * TOUR.length + index]?.time ?? 0);
    return { tap, time: Math.min(...times) };
  });
  const slowest = fastest.reduce((one, other) => (other.time > one.time ? other : one));
  printTime('Slowest screen on a slow phone', [slowest.time], 300);
  print('  opened by', slowest.tap);
  const endless = new Set(screens.flatMap((screen) => screen.endless));
  print('Endless animations', [...endless].join(', ') || 'nothing', 'nothing');
}
