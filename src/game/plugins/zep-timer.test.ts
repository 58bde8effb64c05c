import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../framework/index';
import { openPage } from '../../testing/page';
import { ZEPTimer } from './zep-timer';

let framework: Framework;
let heard: string[];

beforeEach(async () => {
  framework = await openPage();
  document.body.innerHTML = '<p id="shop"></p><p id="quest"></p>';
  heard = [];
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const logs = (text: string) => framework.newCallback({ fn: () => heard.push(text), scope: ZEPTimer, args: [] });
const add = (seconds: number | string, selector = '#shop', identifier = 'a', context = '', unique = false) =>
  ZEPTimer.addTimer(
    seconds,
    selector,
    logs(`${identifier} ticks`),
    logs(`${identifier} ends`),
    identifier,
    context,
    unique,
  );
const seconds = (count: number) => vi.advanceTimersByTime(count * 1000);

test('a countdown shows the remaining time at each tick and ends after the last', () => {
  const shown = framework.newCallback({ fn: ZEPTimer.updateTimer, scope: ZEPTimer, args: ['#shop'] });
  ZEPTimer.addTimer(62, '#shop', shown, logs('ended'), 'offer');
  seconds(1);
  expect(document.getElementById('shop')?.textContent).toBe('1:01');
  seconds(60);
  expect(document.getElementById('shop')?.textContent).toBe('0:01');
  expect(heard).toEqual([]);
  seconds(5);
  expect(heard).toEqual(['ended']);
  expect(vi.getTimerCount()).toBe(0);
});

test('a countdown catches up after the page was suspended', () => {
  add(90);
  seconds(1);
  vi.setSystemTime(Date.now() + 60_000);
  seconds(1);
  expect(ZEPTimer.getTimer('a')?.secondsRemaining()).toBe(28);
  vi.setSystemTime(Date.now() + 60_000);
  seconds(1);
  expect(heard).toEqual(['a ticks', 'a ticks', 'a ends']);
});

test.each([
  [0, 1],
  [2.4, 2],
  [2.5, 3],
  ['2', 2],
])('a countdown of %s seconds ends at tick %i', (time, ticks) => {
  add(time);
  seconds(ticks - 1);
  expect(heard).not.toContain('a ends');
  seconds(1);
  expect(heard).toContain('a ends');
});

test.each([Number.NaN, 'soon', undefined, null])('a countdown of %s seconds never starts', (time) => {
  add(time as number);
  expect(ZEPTimer.timers).toEqual([]);
});

test('no other countdown can use the element of a unique one until it ends', () => {
  add(1, '#shop', 'first', '', true);
  add(9, '#shop', 'second');
  add(9, '#quest', 'third');
  add(9, '#quest', 'fourth');
  add(9, '#quest', 'fifth', '', true);
  expect(ZEPTimer.timers.map(({ identifier }) => identifier)).toEqual(['first', 'third', 'fourth']);

  const next = framework.newCallback({ fn: () => add(9, '#shop', 'next', '', true), scope: ZEPTimer, args: [] });
  ZEPTimer.deleteTimer('first');
  ZEPTimer.addTimer(1, '#shop', undefined, next, 'first', '', true);
  seconds(1);
  expect(ZEPTimer.getTimer('next')?.secondsRemaining()).toBe(9);
});

test('a countdown continues when its element is removed, but never starts without one', () => {
  add(2);
  add(2, '#no_such_element', 'lost');
  document.body.replaceChildren();
  seconds(3);
  expect(heard).toEqual(['a ticks', 'a ends']);
});

test('a change of context ends the countdowns of other contexts', () => {
  add(9, '#shop', 'shop', 'shop_view');
  add(9, '#quest', 'quest', 'quest_view');
  add(9, '#quest', 'refill');
  ZEPTimer.cleanupTimers('quest_view');
  expect(ZEPTimer.timers.map(({ identifier }) => identifier)).toEqual(['quest', 'refill']);
});

test('a countdown that a callback deletes stops immediately', () => {
  const drop = framework.newCallback({ fn: ZEPTimer.deleteTimer, scope: ZEPTimer, args: ['a'] });
  ZEPTimer.addTimer(9, '#quest', drop, undefined, 'first');
  add(9);
  seconds(2);
  expect(heard).toEqual([]);
});

test.each([
  [0, '0:00', '0 seconds remain'],
  ['59', '0:59', '59 seconds remain'],
  [60, '1:00', '1 mins remain'],
  [65, '1:05', '1 mins, 5 secs remain'],
  [3600, '1:00:00', '1 hrs remain'],
  [7260, '2:01:00', '2 hrs, 1 mins remain'],
  [86400, '1:00:00:00', '1 days remain'],
  [90061, '1:01:01:01', '1 days, 1 hours remain'],
  [-5, '0:00', '0 seconds remain'],
])('%s seconds are formatted as %s and "%s"', (time, short, long) => {
  expect(ZEPTimer.getFormattedTime(time)).toBe(short);
  expect(ZEPTimer.getVerboseFormattedTime(time)).toBe(long);
});
