/*
 * Checks how version numbers are compared and when an update is announced. The helper listens on
 * the channel "app" and passes a store version straight to parseMobileVersionInfo, so most cases
 * need no server answer. One test also looks at the request that the start itself sends.
 */
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { AppConfig } from '../../config';
import { OrrinMobile } from '../index';

/** Returns the updates that are announced if the store has this version. */
async function offered(version: string | undefined): Promise<unknown[]> {
  const { framework } = OrrinMobile;
  const heard: unknown[] = [];
  // Other events of the channel are ignored, and `void` drops the number that push returns.
  const hear = (event: string, data: unknown) => void (event === 'update_available' && heard.push(data));
  framework.subscribe({ handleEvent: hear }, 'app');
  OrrinMobile.parseMobileVersionInfo({ version, can_close: false, desc: 'New lands' });
  return heard;
}

// Parts are compared as numbers, so 9 is older than 10. Missing parts count as 0, which makes
// 3.34.3 equal to 3.34.3.0.
test.each([
  ['3.9.0.0', '3.10.0.0', true],
  ['3.10.0.0', '3.9.9.9', false],
  ['3.34.3.0', '3.34.3', false],
  ['3.34', '3.34.0.1', true],
  ['3.34.3.0', undefined, false],
])('with version %s, and %s in the store, an update is announced: %s', async (version, inStore, asked) => {
  await startGame();
  OrrinMobile.framework.setConfig('version', version);
  expect(await offered(inStore)).toHaveLength(asked ? 1 : 0);
});

test('each start checks the version in the store, and announces it in parts', async () => {
  const answer = { version: '99.1', can_close: true, desc: 'New lands', update_bullets: [{ update_details: 'Ships' }] };
  const server = await startGame({ device: { device: phone }, answers: { 'check_version/': answer } });
  const sent = server.requests.find(({ path }) => path === 'check_version/');
  const current_version_string = AppConfig.version;
  // This needs four parts in AppConfig.version, because buildVersionInfo would turn a missing one
  // into '0'.
  const [major, minor, sub, patch] = current_version_string.split('.');
  expect(sent?.data).toMatchObject({ current_version_string });
  expect(await offered('99.1')).toEqual([
    {
      current: { major, minor, sub, patch },
      target: { major: '99', minor: '1', sub: '0', patch: '0' },
      can_close: false,
      desc: 'New lands',
    },
  ]);
});

// Here nothing is filled up: 1.2 has two parts and 1.2.0 has three, so the shorter one is older.
test.each([
  ['10.0', '9.9', 1],
  ['1.2', '1.2.0', -1],
  ['1.2.0', '1.2.0', 0],
  [5, '1', false],
])('%s compared with %s is %s', (a, b, expected) => {
  expect(OrrinMobile.compareVersions(a, b)).toBe(expected);
});
