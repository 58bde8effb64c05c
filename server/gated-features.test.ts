import { expect, test } from 'vitest';
import { startWorld } from './testing';

test('levels unlock features, which count as new until the player has seen them', async () => {
  const { ask, server } = await startWorld();
  expect((await ask('load_user/')).user).not.toHaveProperty('gated_features');
  server.world.hasLockedFeatures = true;
  const newcomer = { access_token: 'z' };
  const first = (await ask('load_user/', newcomer)).user.gated_features;
  expect(first.locked_features).toContain('inventory');

  server.world.playerOf('anon', 'z')?.gainExperience(10);
  await ask('save_gated_unlocked_state/', { ...newcomer, locked_states: '{"inventory":1,"boss":0}' });
  const { tier, locked_features, has_seen_feature_unlocked } = (await ask('load_user/', newcomer)).user.gated_features;
  expect(tier).not.toBe(first.tier);
  expect(locked_features).not.toContain('inventory');
  expect(locked_features).toContain('boss');
  expect(has_seen_feature_unlocked).toEqual({ inventory: 1, boss: 0 });
});
