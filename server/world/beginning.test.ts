import { expect, test } from 'vitest';
import { readBeginning } from './beginning';
import { World } from './index';

test('start values change new players and leave neighbours alone', () => {
  const world = new World();
  const ragna = world.neighbours[0];
  world.beginning = readBeginning('level=12,energy=2,health=150,medic=1,axe=2') as never;
  const player = world.playerOf('anon', 'x');
  expect(player).toMatchObject({ level: 12, medic: true, cash: 1500, items: { axe: 2 } });
  expect([player?.energy.value(), player?.energy.max, player?.health.value()]).toEqual([2, 20, 150]);
  expect([...(player?.allies ?? [])]).toContain(ragna);
  expect(ragna?.level).toBe(24);
});

test.each(['luck=7', 'level', 'level=ten', 'level=', 'energy=-2', 'id=5', ''])(
  '%j is refused with a list of all fields',
  (text) => {
    expect(readBeginning(text)).toMatch(/The fields are level, .*energy/);
  },
);
