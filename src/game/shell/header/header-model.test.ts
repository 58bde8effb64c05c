import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../../application';
import { HeaderModel, type HeaderValues } from './header-model';

const FULL = { en: 10, en_max: 10, st: 3, st_max: 3, hp: 100, hp_max: 100 };

let model: HeaderModel;
let changes: HeaderValues[];
beforeEach(async () => {
  OrrinMobile.framework = await openPage();
  $('body').append('<div id="game_header"></div>');
  vi.useFakeTimers();
  model = new HeaderModel();
  changes = [];
});
afterEach(() => {
  vi.useRealTimers();
});

const start = (record: object) =>
  model.init(OrrinMobile.framework, record, 'game', (change) => void changes.push(change));
const wait = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

test('points return one by one, each at its own time', () => {
  start({ ...FULL, en: 5, en_curr: 40, en_step: 300, hp: 80, hp_curr: 100, hp_step: 100 });
  wait(1);
  expect(changes).toEqual([{ en_curr: -1, hp_curr: -1 }]);
  wait(39);
  expect(changes).toHaveLength(40);
  expect(changes.at(-1)).toEqual({ en: 1, en_curr: 299, hp_curr: -1 });
  expect(model.tracking).toMatchObject({ en: 6, en_curr: 300, hp: 80, hp_curr: 60 });
  wait(60);
  expect(model.tracking).toMatchObject({ en: 6, en_curr: 240, hp: 81, hp_curr: 100 });
});

test('energy returns even if the server leaves out the time of the next health point', () => {
  start({ ...FULL, en: 5, en_curr: 40, en_step: 300, hp: 80 });
  wait(40);
  expect(model.tracking).toMatchObject({ en: 6, en_curr: 300, hp: 80 });
  expect(model.tracking).not.toHaveProperty('hp_curr');
});

test('points that are due at the same time return together, and the countdown ends when everything is full', () => {
  start({ ...FULL, en: 9, en_curr: 5, en_step: 300, st: 2, st_curr: 5, st_step: 60 });
  wait(5);
  expect(model.tracking).toMatchObject({ en: 10, st: 3, st_curr: 60 });
  changes = [];
  wait(1000);
  expect(changes).toEqual([]);
});

test('after a pause of the page all points that were due have returned', () => {
  start({
    ...FULL,
    en: 2,
    en_curr: 40,
    en_step: 300,
    st: 1,
    st_curr: 50,
    st_step: 60,
    hp: 80,
    hp_curr: 900,
    hp_step: 9,
  });
  wait(10);
  vi.setSystemTime(Date.now() + 630_000);
  wait(1);
  // 641 seconds: energy at 40 and 340 and 640, stamina at 50 and 110.
  expect(model.tracking).toMatchObject({ en: 5, en_curr: 299, st: 3, hp: 80, hp_curr: 259 });
  wait(299);
  expect(model.tracking).toMatchObject({ en: 6, en_curr: 300, hp: 85 });
});

test('a record from the server replaces the counted values, and only real changes are reported', () => {
  const first: object = { ...FULL, en: 5, en_curr: 40, en_step: 300, formatted_cash: '1.2m', offer_num: '20' };
  start(first);
  model.setUserData(first);
  expect(changes).toEqual([]);
  wait(30);
  changes = [];
  model.setUserData({ ...first, lvl: 3, formatted_cash: '1.3m', offer_num: 25 });
  expect(changes).toEqual([{ en_curr: 30, formatted_cash: '1.3m', offer_num: 5 }]);

  // Energy is full again, so the point that was due next must not be added.
  model.setUserData({ ...first, en: 10, en_curr: 0 });
  wait(60);
  expect(model.tracking.en).toBe(10);
});
