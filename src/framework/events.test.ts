import { beforeEach, expect, test, vi } from 'vitest';
import { openPage } from '../testing/page';
import type { Callback } from './callback';
import type { Framework } from './index';

let framework: Framework;
let heard: unknown[];

beforeEach(async () => {
  framework = await openPage();
  heard = [];
});

const subscriber = (name: string, then = () => {}) => ({
  handleEvent(event: string, data: unknown) {
    heard.push([name, event, data]);
    then();
  },
});

test('an event reaches each subscriber of its channel once, in order, before notify returns', () => {
  const [first, second] = [subscriber('first'), subscriber('second')];
  framework.subscribe(first, ['app', 'system']);
  framework.subscribe(second, 'app');
  framework.subscribe(first, 'app');
  framework.subscribe(subscriber('elsewhere'));
  framework.notify('user_logout', 'app');
  framework.notify('keyboard_will_show', 'system', { height: 200 });
  expect(heard).toEqual([
    ['first', 'user_logout', {}],
    ['second', 'user_logout', {}],
    ['first', 'keyboard_will_show', { height: 200 }],
  ]);
});

test('if a subscriber unsubscribes or throws during an event, the others still receive it', () => {
  const quiet = vi.spyOn(console, 'error').mockReturnValue();
  const gone = subscriber('gone');
  const leaving = subscriber('leaving', () => {
    framework.unsubscribe(leaving);
    framework.unsubscribe(gone, 'app');
    throw new Error('oops');
  });
  framework.subscribe(leaving, ['app', 'system']);
  framework.subscribe(gone, 'app');
  framework.subscribe(subscriber('last'), 'app');
  framework.notify('user_logout', 'app');
  framework.notify('app_activating', 'system');
  expect(heard.map((news) => (news as string[])[0])).toEqual(['leaving', 'last']);
  expect(quiet).toHaveBeenCalledOnce();
  quiet.mockRestore();
});

/** Returns a callback that records its arguments. */
const callback = (name: string, persistent?: boolean, then = () => {}) =>
  framework.newCallback({
    fn: (...args: unknown[]) => {
      heard.push(args);
      then();
    },
    scope: {},
    args: [name],
    persistent,
  }) as unknown as Callback;

test('a trigger runs its callbacks only once, oldest first', () => {
  const late = callback('added meanwhile');
  framework.trigger('drawn');
  framework.listenFor(
    'drawn',
    callback('first', false, () => framework.listenFor('drawn', late)),
  );
  framework.listenFor('drawn', callback('second'));
  framework.listenFor('other', callback('other'));
  framework.stopListenFor('other');
  framework.trigger('drawn', ['home']);
  framework.trigger('drawn');
  framework.trigger('other');
  expect(heard).toEqual([
    ['first', 'home'],
    ['second', 'home'],
    ['added meanwhile', 'home'],
  ]);
});

test('a callback appends a list to its own arguments, and does not run once disabled or destroyed', () => {
  const [plain, persistent, destroyed] = [callback('plain'), callback('persistent', true), callback('destroyed', true)];
  plain.execute(['answer']);
  plain.execute('not a list');
  for (const each of [plain, persistent, destroyed]) each.disable();
  destroyed.destroy();
  for (const each of [plain, persistent, destroyed]) each.execute();
  expect(heard).toEqual([['plain', 'answer'], ['plain'], ['persistent']]);
});
