import { beforeEach, expect, test } from 'vitest';
import type { Framework } from '../../framework/index';
import { openPage } from '../../testing/page';
import { BossModel } from './boss-model';
import { partyOf } from './testing';

let framework: Framework;

beforeEach(async () => {
  framework = await openPage();
});

const raid = (start_ts: number, time: number) => {
  const model = new BossModel({
    id: 7,
    u_id: 1,
    name: 'Old Smoke',
    timer: { time },
    raid_object: partyOf({ start_ts }),
  });
  document.body.insertAdjacentHTML('beforeend', `<b id="7_1_clock_${start_ts}">soon</b>`);
  model.init(framework);
  return model;
};
const clocks = () => [...document.querySelectorAll('b')].map(({ textContent }) => textContent);

test('each raid has its own countdown, which restarts when its time changes', () => {
  const [first, second] = [raid(1, 60), raid(2, 0)];
  for (const model of [first, second]) model.initializeTimer();
  expect(clocks()).toEqual(['1:00', 'soon']);
  second.set({ timer: { time: 3600 } });
  expect(clocks()).toEqual(['1:00', '1:00:00']);
});
