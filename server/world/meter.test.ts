import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Meter } from './meter';

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
});
afterEach(() => {
  vi.useRealTimers();
});
const wait = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

test('points return one by one up to the maximum', () => {
  const energy = new Meter(10, 60);
  wait(45);
  expect(energy.spend(11)).toBe(false);
  expect(energy.spend(4)).toBe(true);
  expect([energy.value(), energy.secondsToNext()]).toEqual([6, 60]);
  wait(90);
  expect([energy.value(), energy.secondsToNext()]).toEqual([7, 30]);
  // The time that has already passed for the next point isn't lost.
  energy.spend(1);
  expect([energy.value(), energy.secondsToNext()]).toEqual([6, 30]);
  wait(1000);
  expect([energy.value(), energy.secondsToNext()]).toEqual([10, 0]);
});

test('points above the maximum stay until they are spent', () => {
  const energy = new Meter(10, 60);
  energy.add(5);
  energy.refill();
  wait(600);
  expect(energy.value()).toBe(15);
  energy.spend(6);
  wait(60);
  expect(energy.value()).toBe(10);
});
