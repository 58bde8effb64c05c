import { beforeEach, expect, test, vi } from 'vitest';
import type { Answers, Path } from '../../framework/names';
import { startGame } from '../../testing/game';
import { text } from '../../testing/player';
import { fails, type GameServer, held, type Replies } from '../../testing/server';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { closeIfLost, type Transaction } from './transactions';
import { ZEPView } from './zep-view';

interface Hoard {
  hoard?: { gold: number } | null;
  msg?: string;
}

class Market extends ZEPView {}
Object.assign(window, { Market });

let server: GameServer;
let market: Market;
let seen: unknown[];

beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  market = ZEPViewManager.newView('Market') as Market;
  document.body.append(market.el);
  seen = [];
});

const pay = (answer: unknown, options: Partial<Transaction<Hoard, 'hoard'>> = {}) => {
  Object.assign(server.answers, { do_hoard: answer } as Replies);
  const draw = (...drawn: unknown[]) => void seen.push(...drawn);
  const transaction = { draw, refresh: () => seen.push('refreshed'), ...options } as unknown as Transaction<
    Answers[Path]
  >;
  return market.transact(undefined, 'do_hoard' as Path, transaction);
};
const notice = () => text('#attribute_response_panel_contents p:first');
const toast = () => text('.toast');

test('a successful answer is drawn, without a notice', async () => {
  const answer = { txn: 1, hoard: { gold: 5 } };
  expect(await pay(answer, { expects: 'hoard' })).toEqual({ gold: 5 });
  expect(seen).toEqual([{ gold: 5 }, answer]);
  expect(await pay({ response: { txn: 'true', msg: 'Done.' } })).toBeTruthy();
  expect(await pay({ result: true })).toBeTruthy();
  // An answer may only update the player's record.
  expect(await pay({ user: { cash: 5 } })).toBeTruthy();
  expect([notice(), toast()]).toEqual(['', '']);
});

const REFUSED = "You can't do that right now.";
const LOST = 'We lost the connection before the server replied. Check your balance before you try again.';
const MESSAGE = 'The dragon sleeps.';

test.each<[unknown, string]>([
  [{ txn: false, msg: MESSAGE }, MESSAGE],
  [{ response: { txn: '0', msg: MESSAGE } }, MESSAGE],
  [{ response: { msg: MESSAGE } }, MESSAGE],
  [{ msg: 'Hello.', hoard: { gold: 5 }, result: { txn: false, message: MESSAGE } }, MESSAGE],
  [{ msg: 'Hello.', hoard_response: { txn: false, msg: MESSAGE } }, MESSAGE],
  [{ msg: MESSAGE, hoard: null }, MESSAGE],
  [{ txn: false }, REFUSED],
  [{ txn: false, msg: { en: MESSAGE } }, REFUSED],
  [{ response: null }, REFUSED],
  [{}, REFUSED],
  [[], REFUSED],
  [null, LOST],
  [fails(500), LOST],
])('after %j the player sees the reason and the view refreshes', async (answer, message) => {
  expect(await pay(answer, { expects: 'hoard' })).toBeUndefined();
  expect([notice(), seen]).toEqual([message, ['refreshed']]);
});

test('a request that was never sent needs no refresh', async () => {
  market.framework.setApplicationSleepStatusFn(() => true);
  await pay({ txn: true }, { can_queue: false });
  expect([notice(), seen]).toEqual(['', []]);
});

test.each([
  ['closes after a lost answer', fails(500), ['closed']],
  ['stays open after a refusal', { txn: false, msg: MESSAGE }, []],
])("a dialog that can't reload its state %s", async (_title, answer, expected) => {
  await pay(answer, { refresh: closeIfLost(market, () => seen.push('closed')) });
  expect(seen).toEqual(expected);
});

test('an answer with only a message is a refusal if no content is expected', async () => {
  await pay({ msg: MESSAGE, user: {}, notifications: {}, signed_request: 'x', abort_execution: 1 });
  expect([notice(), seen]).toEqual([MESSAGE, ['refreshed']]);
});

test('the player is told if the view fails to draw a purchase', async () => {
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  await pay({ txn: true }, { draw: ({ gold }) => gold.toFixed() });
  expect([notice(), seen]).toEqual([LOST, ['refreshed']]);
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});

test.each<[unknown, Partial<Transaction<Hoard, 'hoard'>>, string]>([
  [{ txn: true, msg: 'Safe.' }, {}, 'Safe.'],
  [{ txn: true, hoard: { gold: 5 } }, { expects: 'hoard', toast: ({ gold }) => `${gold} gold` }, '5 gold'],
  [{ txn: false, msg: MESSAGE }, {}, MESSAGE],
  [{ txn: false }, {}, REFUSED],
])('players who have left the screen see a toast for %j', async (answer, options, message) => {
  const slow = held(answer);
  const paid = pay(slow, options);
  market.$el.remove();
  slow.release();
  await paid;
  expect([toast(), notice()]).toEqual([message, '']);
  expect(seen).not.toContain(answer);
});
