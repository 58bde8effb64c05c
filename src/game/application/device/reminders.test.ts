/*
 * Stops the clock at zero, so that the `at` of a reminder equals its waiting time, and then looks
 * up ids and names in both directions.
 */
import { expect, test, vi } from 'vitest';
import { openPage, phone } from '../../../testing/page';
import { OrrinMobile } from '../index';

test('a reminder comes at the configured time, or ten times as early during development', async () => {
  const framework = await openPage({ device: phone });
  OrrinMobile.framework = framework;
  // Only `Date` is faked, so real timers go on running.
  vi.useFakeTimers({ toFake: ['Date'], now: 0 });
  framework.setConfig('env', 'prod');
  expect(OrrinMobile.getNotificationObject('buy_land')).toEqual({
    id: '3',
    at: new Date(900_000),
    badge: 1,
    data: { redirect: 'home?t_1=local&t_2=buy_land' },
    text: 'Buy Rule to increase your hourly income!',
    icon: 'res://icon',
    smallIcon: 'res://notif_icon',
    sound: null,
  });
  framework.setConfig('env', 'dev');
  // The interval is 900: 900 * 1000 gives 900,000 ms above, and 900 * 100 gives 90,000 ms here.
  expect(OrrinMobile.getNotificationObject('buy_land')).toMatchObject({ at: new Date(90_000) });
  vi.useRealTimers();

  expect(OrrinMobile.getNotificationId('day_7_visit')).toBe('5');
  // The id is a number here but a text in the line above: both forms find the entry.
  expect(OrrinMobile.getNotificationKey(5)).toBe('day_7_visit');
  expect(OrrinMobile.getNotificationObject('nowhere')).toBe(false);
  expect(OrrinMobile.getNotificationId('nowhere')).toBe(false);
  expect(OrrinMobile.getNotificationKey('nowhere')).toBe(false);
});
