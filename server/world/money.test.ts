import { afterEach, expect, test, vi } from 'vitest';
import { addIncome, pay, payIncome } from './money';
import { Player } from './player';

afterEach(() => void vi.useRealTimers());

test('players get their income since the last request, minus upkeep', () => {
  vi.useFakeTimers();
  const player = Object.assign(new Player(1, 'Kari', ''), { cash: 0 });
  addIncome((owner) => (owner === player ? 130 : 0));
  player.items.berserk = 1;
  payIncome(player);
  const earned = [25, 5, 60].map((minutes) => {
    vi.advanceTimersByTime(minutes * 60_000);
    payIncome(player);
    return player.cash;
  });
  expect(earned).toEqual([30, 45, 135]);
  player.items.berserk = 9;
  vi.advanceTimersByTime(3_600_000);
  payIncome(player);
  expect(player.cash).toBe(135);
});

test('a payment takes nothing if the player has too little', () => {
  const player = Object.assign(new Player(1, 'Kari', ''), { cash: 100 });
  expect([pay(player, 'cash', 101), player.cash]).toEqual([{ txn: false, diff: 1 }, 100]);
  expect([pay(player, 'cash', 100), player.cash]).toEqual([{ txn: true }, 0]);
});
