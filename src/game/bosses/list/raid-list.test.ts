import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { Router } from '../../application';
import type { BossBattleData } from '../record';

const raid = (name: string, hp: number | string | undefined, s_ts: number): BossBattleData => ({
  id: 7,
  u_id: s_ts,
  s_ts,
  type: 'raid',
  action: 'attack',
  name,
  health: hp === undefined ? undefined : { hp, max: 1000, rate: 1 },
});
const RAIDS = [raid('Nameless', undefined, 3), raid('Strong', '900', 2), raid('Dead', 0, 1), raid('Weak', '1,000', 2)];

const show = () => Router.redirect({ bosses: RAIDS, init_type: 'raid' });
const shown = () =>
  $('.raid-boss:visible h3')
    .get()
    .map(({ textContent }) => textContent);
function choose(group: string, key: string): void {
  $(`[data-group=${group}]`).trigger('click');
  $(`.options [data-key=${key}]`).trigger('click');
}

test('raids are sorted and filtered as chosen, and the order is remembered', async () => {
  await startGame();
  show();
  expect(shown()).toEqual(['Nameless', 'Strong', 'Dead', 'Weak']);
  choose('sort_values', 'time');
  expect(shown()).toEqual(['Dead', 'Strong', 'Weak', 'Nameless']);
  choose('sort_values', 'health');
  expect(shown()).toEqual(['Dead', 'Strong', 'Weak', 'Nameless']);
  choose('sort_directions', 'desc');
  expect(shown()).toEqual(['Weak', 'Strong', 'Dead', 'Nameless']);
  choose('filters', 'alive');
  expect(shown()).toEqual(['Weak', 'Strong']);
  choose('filters', 'defeated');
  expect(shown()).toEqual(['Dead']);
  show();
  expect(shown()).toEqual(['Weak', 'Strong', 'Dead', 'Nameless']);
});
