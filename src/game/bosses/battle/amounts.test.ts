import { beforeEach, expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../../application';
import type { BossBattleData } from '../record';
import { comboRange, energyForStamina, energyRange, staminaRange } from './amounts';
import { placeText } from './results';

beforeEach(async () => {
  OrrinMobile.framework = await openPage();
});

const combo = (min_value: number, en_stam_ratio: number) => ({
  min_value,
  en_stam_ratio,
  max_st_value: 50,
  max_en_value: 99,
});

test.each([
  [7, 1.5, 15],
  [10, 1.5, 15],
  // The product is slightly above 55, which must not be rounded up to the next step.
  [50, 1.1, 55],
])('%i stamina with a ratio of %f costs energy in whole steps', (stamina, ratio, energy) => {
  expect(energyForStamina(stamina, combo(5, ratio))).toBe(energy);
});

const boss = (fields: Partial<BossBattleData>): BossBattleData => ({ id: 7, name: 'Old Smoke', ...fields });

test('the last chosen amount is limited to the range of this battle', () => {
  const stamina = { normal: '4', power: 20, last_normal: 20, last_power: false as const };
  expect(staminaRange(boss({ stamina }), 'normal')).toEqual({ min: 1, max: 4, value: 4 });
  expect(staminaRange(boss({ stamina }), 'power')).toEqual({ min: 5, max: 20, value: 5 });
  const energy = { min_heal_value: 10, max_heal_value: 50 };
  expect(energyRange(boss({ energy }))).toEqual({ min: 10, max: 50, value: 10 });
  expect(comboRange(combo(5, 1))).toEqual({ min: 5, max: 5, value: 5 });
});

test('the number of a participant is shown, except for those that end in 1', () => {
  expect([2, '12', 13, 22, 3, 1, 21].map(placeText)).toEqual(['2nd', '12th', '13th', '22nd', '3rd', '', '']);
});
