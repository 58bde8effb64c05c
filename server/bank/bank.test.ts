import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  Object.assign(player, { cash: 2000, bank: 500 });
});

test.each([
  ['deposit', '$1,200', true, 800, 1580],
  ['deposit', '1200', true, 800, 1580],
  ['deposit', '1 200', true, 800, 1580],
  ['deposit_all', '', true, 0, 2300],
  ['withdraw', ' 500 ', true, 2500, 0],
  ['withdraw_all', '', true, 2500, 0],
  ['deposit', '2001', false, 2000, 500],
  ['deposit', '1', false, 2000, 500],
  ['withdraw', '501', false, 2000, 500],
  ['withdraw', '$0', false, 2000, 500],
  ['withdraw', '-100', false, 2000, 500],
  ['withdraw', '1e2', false, 2000, 500],
  ['withdraw', '1,2', false, 2000, 500],
  ['withdraw', '12abc', false, 2000, 500],
])('%s %j', async (action, cash, txn, onHand, inBank) => {
  const { response } = await ask(`do_${action}/`, { cash });
  expect(response).toEqual({ txn, msg: expect.any(String) });
  expect([player.cash, player.bank]).toEqual([onHand, inBank]);
});
