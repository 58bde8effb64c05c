import { expect, test } from 'vitest';
import { createServer } from '.';

test('with --veteran, players start with everything that a hundred days bring, and with the chosen numbers', async () => {
  const { world, close } = await createServer();
  Object.assign(world, { hasVeterans: true, beginning: { energy: 2, cash: 7 } });
  const player = world.playerOf('anon', 'x');
  expect(player).toMatchObject({ level: 80, cash: 7, allies: { size: 100 }, guild: { members: { size: 30 } } });
  expect(player?.energy.value()).toBe(2);
  expect(Object.keys(player?.items ?? {}).length).toBeGreaterThan(200);
  await close();
});
