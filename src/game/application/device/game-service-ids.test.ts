/*
 * Looks up ids by platform, environment, network and name, in one small table that serves for both
 * leaderboards and achievements. The network of the player is mocked, so the same table gives
 * different ids.
 */
import { expect, test, vi } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';

// 'anon' and 'pass' share the `tp` ids. 'gg' has no key in the table, so both lookups end in
// `false`.
test.each([
  ['fb', 'fbLevel', 'fbLevel25'],
  ['anon', 'tpLevel', 'tpLevel25'],
  ['pass', 'tpLevel', 'tpLevel25'],
  ['gg', false, false],
] as const)(
  'players signed in with %s have the leaderboard %s and the achievement %s',
  async (network, leaderboard, achievement) => {
    const device = { platform: 'Android', version: '14', model: '', manufacturer: '', uuid: '' };
    const framework = await openPage({ device });
    OrrinMobile.framework = framework;
    vi.spyOn(framework, 'getNetwork').mockReturnValue(network);
    const ids = (level: string, level25: string) => ({ level, level_25: level25 });
    const table = { android: { prod: { fb: ids('fbLevel', 'fbLevel25'), tp: ids('tpLevel', 'tpLevel25') } } };
    framework.extendConfigValues({ env: 'prod', leaderboard_ids: table, achievement_ids: table } as never);
    expect([OrrinMobile.getLeaderboardId('level'), OrrinMobile.getAchievementId('level_25')]).toEqual([
      leaderboard,
      achievement,
    ]);
    // A name that the table lacks gives `false` too, whatever the network.
    expect(OrrinMobile.getAchievementId('level_11')).toBe(false);
  },
);
