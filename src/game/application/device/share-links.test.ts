/*
 * Compares whole links, so the order of the parameters counts as well as their values. The tests
 * set the addresses in the configuration and the player's data in the shared record, then call the
 * two link builders.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';
import { player } from '../session/player';

let framework: Framework;

beforeEach(async () => {
  framework = await openPage();
  OrrinMobile.framework = framework;
});

// The second path already has a query, so the parameters follow "&". In the third case the
// caller's `t_1` survives, but its `server` is overwritten.
test.each<[string, 'fb' | 'anon', Record<string, string> | undefined, string]>([
  ['boss/5', 'anon', undefined, 'boss/5?server=server_2&t_1=ref'],
  ['boss/5?a=1', 'fb', {}, 'boss/5?a=1&server=server_1&t_1=ref'],
  ['x', 'fb', { t_1: 'chat', server: '9', t_2: "é &'" }, "x?t_1=chat&server=server_1&t_2=%C3%A9%20%26'"],
])('a link to %s shared on %s with %j', (path, network, params, link) => {
  vi.spyOn(framework, 'getNetwork').mockReturnValue(network);
  framework.setConfig('appstore_url', { applink: 'https://game.test' });
  expect(OrrinMobile.getGameShareUrl(path, params)).toBe(`https://game.test/${link}`);
});

test('no link is returned if no address is configured', () => {
  framework.setConfig('appstore_url', {});
  expect(OrrinMobile.getGameShareUrl('boss/5')).toBe('');
});

test("the referral link of the player's record replaces the generated one", () => {
  framework.setConfig('referral_url', 'https://join.test');
  expect(OrrinMobile.getReferralUrl()).toBe('https://join.test');
  // The network isn't "fb" here, so the tag is "ms" and the user id.
  player().set({ user_id: 1001 });
  expect(OrrinMobile.getReferralUrl()).toBe('https://join.test?tag=ms1001');
  // The record's own link counts only because a `user_id` is set: without one, the configured
  // address is returned first.
  player().set({ referral_url: 'https://join.test/olaf' });
  expect(OrrinMobile.getReferralUrl()).toBe('https://join.test/olaf');
});
