import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import { armedStrength, armsOf } from '../world/arms';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  player.level = 5;
  Object.assign(player.items, { axe: 2, bow: 1, spear: 1, shield: 1, archer: 1, berserk: 1 });
});

const armed = () => Object.values(armsOf(player)).join();

test('armed items count in fights, but only those of the active loadout', async () => {
  const { arm } = await ask('auto_loadout/attack');
  expect(armed()).toBe('spear,bow,axe,berserk');
  expect(armedStrength(player)).toEqual({ attack: 33, defence: 4 });
  expect(arm).toMatchObject({ att: 5, def: 5, t_att: 38, t_def: 9 });
  await ask('toggle_loadout_and_get_arming_data/1/loadout');
  expect(armed()).toBe('');
  await ask('auto_loadout/defense');
  expect(armed()).toBe('shield,spear,axe,berserk');
  expect(await ask('load_arming/')).toMatchObject({ loadout_in_use: '1' });
  await ask('toggle_loadout_and_get_arming_data/0/loadout');
  expect(armed()).toBe('spear,bow,axe,berserk');
  await ask('auto_loadout/overall/true');
  expect(armed()).toBe('');
});

test('items go into the chosen slot, and lost items leave theirs', async () => {
  for (const path of ['axe/0', 'bow/0', 'spear/axe', '0/bow', 'archer/0']) await ask(`do_arm_item/${path}`);
  expect(armed()).toBe('spear,archer');
  delete player.items.spear;
  const { arm } = await ask('load_arming/');
  expect(arm.data[0].i_data[0]).toMatchObject({ id: '0' });
  expect(armedStrength(player).attack).toBe(6);
});

test.each([
  ['is armed already', 'axe/0'],
  ["isn't owned", 'net/0'],
  ["doesn't exist", 'toString/0'],
  ["would replace an item that isn't armed", 'bow/spear'],
  ['is of another kind than the item it would replace', 'archer/axe'],
  ["can't be taken off", '0/bow'],
])('an item that %s changes nothing', async (_why, path) => {
  await ask('do_arm_item/axe/0');
  expect(await ask(`do_arm_item/${path}`)).toMatchObject({ txn: false, msg: expect.any(String) });
  expect(armed()).toBe('axe');
});

test('players can arm warriors from level 5 on', async () => {
  player.level = 4;
  expect(await ask('do_arm_item/archer/0')).toMatchObject({ txn: false });
  const { arm } = await ask('auto_loadout/overall');
  expect(arm.data[1].i_data).toMatchObject([{ id: '0', type: 'lock' }]);
});
