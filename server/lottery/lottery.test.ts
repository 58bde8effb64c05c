import { beforeEach, expect, test, vi } from 'vitest';
import type { LotteryAnswer, MyTickets, TicketPurchase, Validation } from '../../src/game/lottery/answers';
import { type Ask, startWorld } from '../testing';
import { DAY, HOUR, MINUTE } from '../world/clock';
import { lockFeatures } from '../world/gates';
import type { Player } from '../world/player';

const JANUARY = Date.UTC(2027, 0, 2, 12) / 1000;

let ask: Ask;
let player: Player;
beforeEach(async () => {
  ({ ask, player } = await startWorld(JANUARY * 1000));
});

const at = (time: number) => void vi.setSystemTime(time * 1000);
const look = () => ask<LotteryAnswer>('load_lottery_data/');
const buy = (count: number | string) => ask<TicketPurchase>('buy_quick_picks', { numberOfTickets: `${count}` });
const pickOwn = (numbers: string) => ask<TicketPurchase>('buy_manual_pick/', { 'ticket_numbers[]': numbers });
const validate = (draw: unknown) => ask<Validation & { txn?: boolean }>('validate_tickets/', { draw_id: `${draw}` });

test.each([
  ['winter', JANUARY, 8 * HOUR],
  ['summer', Date.UTC(2027, 6, 2, 12) / 1000, 7 * HOUR],
])('in %s the draw is at noon Pacific Time, and the lottery is closed for a minute', async (_season, time, left) => {
  at(time);
  expect((await look()).estimated_next_draw_in).toBe(left);
  const { current_draw_id } = (await look()).lottery_data ?? {};
  at(time + left);
  expect(await look()).toMatchObject({ lottery_closed: true, lottery_data: { last_draw_id: current_draw_id } });
  expect(await buy(1)).toMatchObject({ txn_result: false, lottery_error_msg: expect.any(String) });
  expect(player.favorPoints).toBe(20);
  at(time + left + MINUTE);
  expect((await buy(1)).txn_result).toBe(true);
});

test('a ticket costs two Favor Points and raises the jackpot, but refused tickets cost nothing', async () => {
  player.favorPoints = 101;
  const jackpot = Number((await look()).lottery_data?.current_jackpot);
  expect((await pickOwn('07 01 18 12 03')).purchased_tickets?.[0]?.ticket_numbers?.[0]).toEqual({
    ticket_number: '07',
  });
  expect((await look()).lottery_data?.current_jackpot).toBe(jackpot + 1);
  for (const wrong of ['07 07 18 12 03', '07 01 18 12', '07 01 18 12 19', '', '7 1 18 12 3']) {
    expect((await pickOwn(wrong)).txn_result).toBe(false);
  }
  for (const wrong of [0, -5, 1.5, 11, 'ten']) expect((await buy(wrong)).txn_result).toBe(false);
  expect(player.favorPoints).toBe(99);
  for (let i = 0; i < 4; i++) await buy(10);
  expect(await buy(10)).toMatchObject({ txn_result: false, status: 'purchased_exceed_limit' });
  player.favorPoints = 5;
  expect(await buy(5)).toMatchObject({ txn_result: false, points_needed: 5 });
  expect(player.favorPoints).toBe(5);
});

test('new players have a prize to collect, once and within seven days', async () => {
  const { last_draw_id } = (await look()).lottery_data ?? {};
  const mine = await ask<MyTickets>('my_tickets_data');
  expect(mine).toMatchObject({ free_ticket: {}, unvalidated_user_tickets: [{ draw_id: last_draw_id }] });
  expect(await ask('my_tickets_data')).not.toHaveProperty('free_ticket');
  expect(await validate(last_draw_id)).toMatchObject({ winner: true, rewards: [{ type: 'free_ticket', value: 1 }] });
  expect(await validate(last_draw_id)).toMatchObject({ txn: false });
  expect(await validate(Number(last_draw_id) + 1)).toMatchObject({ txn: false });

  at(JANUARY + 7 * DAY);
  expect((await ask<MyTickets>('my_tickets_data')).unvalidated_user_tickets).toHaveLength(1);
  at(JANUARY + 8 * DAY);
  expect(await validate(Number(last_draw_id) + 1)).toMatchObject({ txn: false });
});

test('five matching numbers win the jackpot, which starts again at its minimum', async () => {
  // With the fixed random numbers of this test, all tickets and the draw have the same numbers.
  await buy(1);
  const { current_draw_id, current_jackpot } = (await look()).lottery_data ?? {};
  at(JANUARY + 8 * HOUR + MINUTE);
  const before = player.favorPoints;
  expect(await validate(current_draw_id)).toMatchObject({ winner: true, reward_matches: { 5: 1 } });
  expect(player.favorPoints - before).toBeGreaterThan(Number(current_jackpot));
  expect((await look()).lottery_data?.current_jackpot).toBe(50);
});

test("players below the lottery's level can't play", async () => {
  lockFeatures(player);
  expect(await look()).toMatchObject({ valid_level_requirement: false });
  expect((await buy(1)).txn_result).toBe(false);
  expect(await ask('my_tickets_data')).not.toHaveProperty('free_ticket');
});
