import { afterAll, beforeAll, expect, test } from 'vitest';
import { createServer, type LocalServer } from '../index';
import { iconFor } from './pictures/icons';

let server: LocalServer;
beforeAll(async () => {
  server = await createServer();
});
afterAll(() => server.close());

test.each([
  'skarn_vald/fp_coin_200x200.png',
  'skarn_vald/people/constructor.gif',
  'skarn_vald/avatars/frost_hood.png',
  'skarn_vald/borders/ember_ring.png',
  'skarn_vald/places/barn.png',
  'skarn_vald/flags/raven.png',
  'skarn_vald/bosses/sea_serpent.png',
  'skarn_vald/bosses/dead_sea_serpent.png',
  'skarn_vald/seasons/drakkar.png',
  'skarn_vald/moons/drakkar.png',
  'skarn_vald/hunts/raven.png',
  'skarn_vald/grounds/campfire.png',
  'skarn_vald/grounds/arena.png',
  'skarn_vald/grounds/sea_chart.png',
  'skarn_vald/grounds/island.png',
  'skarn_vald/grounds/branch.png',
  'skarn_vald/kraken_banner.png',
  'common/quest_12_bg.jpg',
  'nowhere/%3Cb%3E&.png',
])('the content network draws a picture for %s', async (picture) => {
  const answer = await fetch(`${server.url}/cdn/${picture}`);
  expect(answer.headers.get('Content-Type')).toContain('image/svg+xml');
  const markup = await answer.text();
  expect(markup).toMatch(/ d="M.+<\/svg>/s);
  expect(markup).not.toMatch(/NaN|undefined|function/);
});

test.each([
  ['fp_coin_200x200.png', 'rune-stone'],
  ['wolf_cloak.png', 'cloak'],
  ['dead_troll.png', 'troll'],
  ['inventory/round_shields_sm.png', 'round-shield'],
  ['unarmed_weapon_small.png', 'battle-axe'],
])('%s shows the icon %s', (picture, icon) => {
  expect(iconFor(picture)).toBe(icon);
});
