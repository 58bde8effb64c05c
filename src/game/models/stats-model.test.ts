/*
 * Drives the statistics calls of OrrinMobile on one opened page, first before the model is set up
 * and the plug-in's module loaded, then after. The steps build on each other: what is counted or
 * listed stays until the resets near the end.
 */
import { expect, test } from 'vitest';
import { openPage } from '../../testing/page';
import { OrrinMobile } from '../application';
import { ZEPStats } from '../plugins';

test('actions are counted and values are listed on the device', async () => {
  const framework = await openPage();
  OrrinMobile.framework = framework;
  expect([await OrrinMobile.qGetActionCount('fight'), await OrrinMobile.qFetchUserStat('bosses')]).toEqual([0, false]);

  const stats = framework.fetchObject('stats', 'StatsModel');
  if (stats) stats.init(framework);
  framework.loadConfigValues({ ...framework.allConfig(), framework_modules: ['zep_stats'] });
  await framework.qLoadOptionalModules(framework);
  // An action that was never counted reads as false here, while one that was reset reads as 0 at
  // the end.
  expect(await OrrinMobile.qGetActionCount('fight')).toBe(false);
  OrrinMobile.trackAction('fight');
  OrrinMobile.trackAction('fight');
  OrrinMobile.addUserStat('bosses', 7);
  expect([await OrrinMobile.qGetActionCount('fight'), await OrrinMobile.qFetchUserStat('bosses')]).toEqual([2, [7]]);
  // Asking the plug-in directly shows under which names the model stores a count.
  expect(await ZEPStats.qFetchCount('hxm_stats', 'user_actions', 'fight')).toBe(2);
  await OrrinMobile.qResetActionCount('fight');
  await OrrinMobile.qResetUserStat('bosses');
  expect([await OrrinMobile.qGetActionCount('fight'), await OrrinMobile.qFetchUserStat('bosses')]).toEqual([0, []]);
});
