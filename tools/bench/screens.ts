import { print, printTime } from './report';
import { TOUR, tour } from './tour';
import { SLOWER, slowDown, type Visit } from './visit';

const ROUNDS = 3;

/** How long the slowest screen lets the player of a slow phone wait once the server has answered. */
export async function measureScreens({ page, restart }: Visit): Promise<void> {
  await restart();
  await slowDown(page, SLOWER);
  const screens = await page.evaluate(tour, { taps: TOUR, rounds: ROUNDS });
  await slowDown(page, 1);
  // A busy machine holds up one or the other, but hardly the same in each round.
  const fastest = TOUR.map((tap, index) => {
    const times = Array.from({ length: ROUNDS }, (_, round) => screens[round * TOUR.length + index]?.time ?? 0);
    return { tap, time: Math.min(...times) };
  });
  const slowest = fastest.reduce((one, other) => (other.time > one.time ? other : one));
  printTime('Slowest screen on a slow phone', [slowest.time], 300);
  print('  opened by', slowest.tap);
  const endless = new Set(screens.flatMap((screen) => screen.endless));
  print('What moves for ever', [...endless].join(', ') || 'nothing', 'nothing');
}
