import { afterAll, beforeAll, expect, test } from 'vitest';
import { createServer, type LocalServer } from '../index';
import { iconFor } from './pictures';

let server: LocalServer;
beforeAll(async () => {
  server = await createServer();
});
afterAll(() => server.close());

test.each(['skarn_vald/fp_coin_200x200.png', 'common/quest_12_bg.jpg', 'skarn_vald/no_photo_facebook.gif'])(
  'no picture is missing: %s',
  async (picture) => {
    const answer = await fetch(`${server.url}/cdn/${picture}`);
    expect(answer.headers.get('Content-Type')).toContain('image/svg+xml');
    expect(await answer.text()).toMatch(/<path .+<\/svg>/s);
  },
);

test.each([
  ['fp_coin_200x200.png', 'crown-coin'],
  ['wolf_cloak.png', 'cloak'],
  ['inventory/round_shields_sm.png', 'round-shield'],
  ['unarmed_weapon_small.png', 'battle-axe'],
])('%s shows a %s', (picture, icon) => {
  expect(iconFor(picture)).toBe(icon);
});
