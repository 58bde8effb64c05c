/*
 * Checks the rounding of ages with a stopped clock, and the replacement of countdowns through the
 * timer's own list.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { openPage } from '../../../testing/page';
import { ZEPTimer } from '../../plugins';
import { times } from './times';

afterEach(() => {
  vi.useRealTimers();
});

// Units are rounded down: 129600 seconds are one and a half days, shown as "1d". Zero is raised to
// "1s".
test.each([
  [0, '1s'],
  [30.4, '30s'],
  [59, '59s'],
  [60, '1m'],
  [3599, '59m'],
  [5400, '1h'],
  [86399, '23h'],
  [129600, '1d'],
  [172800, '2d'],
])('%i seconds ago, or from now, is %s', (age, text) => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  expect(times.formatTime(1_700_000_000 - age)).toBe(text);
  expect(times.formatTime(1_700_000_000 + age)).toBe(text);
});

test('starting a countdown again replaces the old one', async () => {
  await openPage();
  times.addTimer(60, '#refill', undefined, undefined, 'refill');
  times.addTimer(30, '#refill', undefined, undefined, 'refill', '', true);
  // The single entry of 30 shows that the countdown of 60 is gone.
  expect(ZEPTimer.timers.map(({ ticks_remaining }) => ticks_remaining)).toEqual([30]);
});
