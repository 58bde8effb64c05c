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

const pay = (answer: unknown, terms: Partial<Transaction<Hoard, 'hoard'>> = {}) => {
  Object.assign(server.answers, { do_hoard: answer } as Replies);
  const draw = (...brought: unknown[]) => void seen.push(...brought);
  const trade = { draw, refresh: () => seen.push('renewed'), ...terms } as unknown as Transaction<Answers[Path]>;
  return market.transact(undefined, 'do_hoard' as Path, trade);
};
const notice = () => text('#attribute_response_panel_contents p:first');
const toast = () => text('.toast');

test('a view draws what it has asked for', async () => {
  const answer = { txn: 1, hoard: { gold: 5 } };
  expect(await pay(answer, { expects: 'hoard' })).toEqual({ gold: 5 });
  expect(seen).toEqual([{ gold: 5 }, answer]);
  expect(await pay({ response: { txn: 'true', msg: 'Done.' } })).toBeTruthy();
  expect(await pay({ result: true })).toBeTruthy();
  // What is new of the player may be all there is to say.
  expect(await pay({ user: { cash: 5 } })).toBeTruthy();
  expect([notice(), toast()]).toEqual(['', '']);
});

const REFUSED = "That can't be done now.";
const LOST = 'The answer got lost on its way. Look at what you have before you try again.';
const WORDS = 'The dragon sleeps.';

test.each<[unknown, string]>([
  [{ txn: false, msg: WORDS }, WORDS],
  [{ response: { txn: '0', msg: WORDS } }, WORDS],
  [{ response: { msg: WORDS } }, WORDS],
  [{ msg: 'Hello.', hoard: { gold: 5 }, result: { txn: false, message: WORDS } }, WORDS],
  [{ msg: 'Hello.', hoard_response: { txn: false, msg: WORDS } }, WORDS],
  [{ msg: WORDS, hoard: null }, WORDS],
  [{ txn: false }, REFUSED],
  [{ txn: false, msg: { en: WORDS } }, REFUSED],
  [{ response: null }, REFUSED],
  [{}, REFUSED],
  [[], REFUSED],
  [null, LOST],
  [fails(500), LOST],
])('after %j the player knows why nothing came, and the view how things stand', async (answer, words) => {
  expect(await pay(answer, { expects: 'hoard' })).toBeUndefined();
  expect([notice(), seen]).toEqual([words, ['renewed']]);
});

test('what never left has changed nothing', async () => {
  market.framework.setApplicationSleepStatusFn(() => true);
  await pay({ txn: true }, { can_queue: false });
  expect([notice(), seen]).toEqual(['', []]);
});

test.each([
  ['closes after a lost answer', fails(500), ['closed']],
  ['stays open after a refusal', { txn: false, msg: WORDS }, []],
])('a dialog without a state of its own %s', async (_title, answer, expected) => {
  await pay(answer, { refresh: closeIfLost(market, () => seen.push('closed')) });
  expect(seen).toEqual(expected);
});

test('where nothing in particular is asked for, words alone are a refusal', async () => {
  await pay({ msg: WORDS, user: {}, notifications: {}, signed_request: 'renewed', abort_execution: 1 });
  expect([notice(), seen]).toEqual([WORDS, ['renewed']]);
});

test('the player hears of a purchase that the view fails to draw', async () => {
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  await pay({ txn: true }, { draw: ({ gold }) => gold.toFixed() });
  expect([notice(), seen]).toEqual([LOST, ['renewed']]);
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});

test.each<[unknown, Partial<Transaction<Hoard, 'hoard'>>, string]>([
  [{ txn: true, msg: 'Safe.' }, {}, 'Safe.'],
  [{ txn: true, hoard: { gold: 5 } }, { expects: 'hoard', toast: ({ gold }) => `${gold} gold` }, '5 gold'],
  [{ txn: false, msg: WORDS }, {}, WORDS],
  [{ txn: false }, {}, REFUSED],
])('who has gone elsewhere hears of %j in passing', async (answer, terms, words) => {
  const slow = held(answer);
  const paid = pay(slow, terms);
  market.$el.remove();
  slow.release();
  await paid;
  expect([toast(), notice()]).toEqual([words, '']);
  expect(seen).not.toContain(answer);
});
