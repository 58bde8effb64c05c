import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { text } from '../../../testing/player';
import { OrrinMobile } from '../../application';
import { header } from '../../application/navigation/screens';
import { attackPlayer, faceOf, pictureOf } from './index';

const NETWORK = 'https://graph.facebook.com/7/picture?type=square&access_token=a%7Cb';

test.each([
  ['fb', 'a|b', NETWORK],
  ['fb', '', 'ylva.png'],
  ['pass', 'a|b', 'ylva.png'],
] as const)('signed in by "%s" with the token "%s", players see the picture %s', async (network, token, address) => {
  await startGame({ network });
  OrrinMobile.framework.setConfig('graph_access_token', token);
  expect(pictureOf({ u_id: 7, src: 'ylva.png' })).toBe(address);
});

test('an attack on a player without an id shows a refusal', async () => {
  const server = await startGame();
  attackPlayer(header(), undefined);
  await server.idle();
  expect(text('#attribute_response_panel_contents')).toContain("You can't do that right now.");
});

test.each([
  ['“Ylva”', 'Y'],
  [1066 as unknown as string, '1'],
  [null, ''],
])('a player called %s without a picture gets the letter "%s"', (name, letter) => {
  expect(faceOf({ name }).face).toMatchObject({ letter });
});
