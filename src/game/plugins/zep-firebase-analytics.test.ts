/*
 * Checks what reaches the analytics service after conversion, and that a rejection ends up in the
 * framework's error log. The fake service is shared by the tests, and each test passes it to
 * `init` through a newly opened page.
 */
import { expect, test, vi } from 'vitest';
import { openPage } from '../../testing/page';
import { ZEPFirebaseAnalytics } from './zep-firebase-analytics';

/**
 * Each fake returns a promise, because the code under test attaches a `catch` to the result.
 */
const service = {
  logEvent: vi.fn(async () => {}),
  setScreen: vi.fn(async () => {}),
  setUserId: vi.fn(async () => {}),
  setUserProperty: vi.fn(async () => {}),
  setEnabled: vi.fn(async () => {}),
};

test('values are converted to short texts, also in the object of the caller', async () => {
  ZEPFirebaseAnalytics.init(await openPage({ firebaseAnalytics: service }));
  // The 250 characters are cut to 100, and null and undefined become the words 'null' and
  // 'undefined' instead of being left out.
  const params = { text: 'x'.repeat(250), number: 5, nothing: null, missing: undefined };
  ZEPFirebaseAnalytics.logEvent('level_up', params);
  const texts = { text: 'x'.repeat(100), number: '5', nothing: 'null', missing: 'undefined' };
  expect(service.logEvent).toHaveBeenCalledWith('level_up', texts);
  // The caller's object itself has changed, not just a copy that was sent.
  expect(params).toEqual(texts);

  ZEPFirebaseAnalytics.setUserProperty('tier', 'y'.repeat(40));
  expect(service.setUserProperty).toHaveBeenCalledWith('tier', 'y'.repeat(36));
});

test('a rejected event is logged as an error', async () => {
  const framework = await openPage({ firebaseAnalytics: service });
  const err = vi.spyOn(framework, 'err');
  ZEPFirebaseAnalytics.init(framework);
  service.logEvent.mockRejectedValueOnce('too many events');
  ZEPFirebaseAnalytics.logEvent('login', { method: 'google' });
  const details = { error: 'too many events', name: 'login', params: { method: 'google' } };
  // The rejection is handled after `logEvent` has returned, so the test has to wait for it.
  await vi.waitFor(() => expect(err).toHaveBeenCalledWith('ZEPFirebaseAnalytics :: logEvent error', details));
});
