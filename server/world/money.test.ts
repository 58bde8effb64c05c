import { afterEach, expect, test, vi } from 'vitest';
import { addIncome, pay, payIncome } from './money';
import { Player } from './player';

afterEach(() => void vi.useRealTimers());

test('land pays for the time that passed, less what warriors want', () => {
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

test('who has too little keeps it', () => {
  const player = Object.assign(new Player(1, 'Kari', ''), { cash: 100 });
  expect([pay(player, 'cash', 101), player.cash]).toEqual([{ txn: false, diff: 1 }, 100]);
  expect([pay(player, 'cash', 100), player.cash]).toEqual([{ txn: true }, 0]);
});
