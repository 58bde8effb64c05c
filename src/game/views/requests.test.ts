import { beforeEach, expect, test, vi } from 'vitest';
import type { Path } from '../../framework/names';
import { openPage } from '../../testing/page';
import { fails, type GameServer, held, type Replies, serve } from '../../testing/server';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { requestOrReject } from './requests';
import { ZEPView } from './zep-view';

class Board extends ZEPView {}
Object.assign(window, { Board });

let server: GameServer;
let board: Board;
let shown: unknown[];

beforeEach(async () => {
  await openPage();
  server = serve({});
  board = ZEPViewManager.newView('Board') as Board;
  document.body.append(board.el);
  shown = [];
});

const reply = (path: string, answer: unknown) => Object.assign(server.answers, { [path]: answer } as Replies);
const ask = (path: string, place?: string) =>
  board.ask(path as Path, (answer) => shown.push(answer), { place, suppress_error_msg: true });

test('a refresh that starts while the phone sleeps runs once it is awake', async () => {
  let isAsleep = true;
  board.framework.setApplicationSleepStatusFn(() => isAsleep);
  reply('land', { own: 2 });
  const asked = board.refreshFrom('land' as Path, (answer) => shown.push(answer));
  isAsleep = false;
  await board.framework.qProcessRequestQueue();
  await asked;
  expect(shown).toEqual([{ own: 2 }]);
});

test('in each place, a view only shows the answer to its latest request', async () => {
  const slow = held({ tab: 1 });
  reply('one', slow);
  reply('two', { tab: 2 });
  reply('price', { cost: 3 });
  const asked = [ask('one'), ask('two'), ask('price', 'price')];
  slow.release();
  await Promise.all(asked);
  expect(shown).toEqual(expect.arrayContaining([{ tab: 2 }, { cost: 3 }]));
  expect(shown).toHaveLength(2);
});

test.each<[string, () => void]>([
  ['the view has been removed', () => board.$el.remove()],
  ['the view has been drawn anew', () => board.setElement(document.body.appendChild(document.createElement('p')))],
  ['the view has been cleaned', () => board.clean()],
])('an answer is ignored when %s', async (_, change) => {
  const slow = held({});
  reply('one', slow);
  const asked = ask('one');
  change();
  slow.release();
  await asked;
  expect(shown).toEqual([]);
});

test('requests that fail, end the session or are dropped resolve without drawing anything', async () => {
  reply('broken', fails(500));
  reply('over', { invalid: true });
  await Promise.all([ask('broken'), ask('over')]);
  board.framework.setApplicationSleepStatusFn(() => true);
  await ask('asleep');
  await expect(requestOrReject('asleep' as Path)).rejects.toBe('dropped');
  expect(shown).toEqual([]);
});

test('the player is told if a view fails to draw an answer', async () => {
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  const notify = vi.spyOn(board.framework, 'notify');
  reply('one', { rows: null });
  await board.ask('one' as Path, (answer) => (answer as unknown as { rows: string[] }).rows.join());
  expect(notify).toHaveBeenCalledWith('connection_parse', 'system');
  expect(report).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
});

test('only one purchase runs at a time, and the tapped buttons are disabled until it ends', async () => {
  const [first, second] = ['a', 'b'].map((id) => {
    board.$el.append(`<button id="${id}"></button>`);
    return board.$(`#${id}`);
  });
  const pay = held('paid');
  let bought = 0;
  const purchase = () => {
    bought += 1;
    return pay();
  };
  const taps = [board.buy(first, purchase), board.buy(second, purchase), board.buy(first, purchase)];
  expect(board.$('.disabled')).toHaveLength(2);
  pay.release();
  expect(await Promise.all(taps)).toEqual(['paid', undefined, undefined]);
  expect([bought, board.$('.disabled').length]).toEqual([1, 0]);

  await expect(board.buy(first, () => Promise.reject('lost'))).rejects.toBe('lost');
  expect(await board.buy(first, purchase)).toBe('paid');
});
