import { afterEach, beforeEach, expect, test } from 'vitest';
import { createServer, type LocalServer } from './index';
import { askAsGuest } from './testing';

let server: LocalServer;
beforeEach(async () => {
  server = await createServer();
});
afterEach(() => server.close());

const ask = (path: string, form?: Record<string, string>) => askAsGuest(server, path, form);

test('features open level by level, and stay new until the player has seen them', async () => {
  expect((await ask('load_user/')).user).not.toHaveProperty('gated_features');
  server.world.locksFeatures = true;
  const newcomer = { access_token: 'y' };
  const first = (await ask('load_user/', newcomer)).user.gated_features;
  expect(first.locked_features).toContain('inventory');

  server.world.playerOf('anon', 'y')?.gainExperience(10);
  await ask('save_gated_unlocked_state/', { ...newcomer, locked_states: '{"inventory":1,"boss":0}' });
  const { tier, locked_features, has_seen_feature_unlocked } = (await ask('load_user/', newcomer)).user.gated_features;
  expect(tier).not.toBe(first.tier);
  expect(locked_features).not.toContain('inventory');
  expect(locked_features).toContain('boss');
  expect(has_seen_feature_unlocked).toEqual({ inventory: 1, boss: 0 });
});
