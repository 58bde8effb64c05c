/*
 * Checks that the network decides whether an event is reported. The same event is logged as 'anon'
 * and then as 'fb' without another `init`, so the network has to be read at each call.
 */
import { expect, test, vi } from 'vitest';
import type { Platform } from '../../platform';
import { openPage } from '../../testing/page';
import { ZEPFacebook } from './zep-facebook';

test('only events of players who signed in with Facebook are reported to it', async () => {
  const logAppEvent = vi.fn(async () => {});
  // `init` chains on the result of `setAdvertiserTracking`, so the fake must return a promise.
  const facebook = { setAdvertiserTracking: async () => {}, logAppEvent } as Partial<Platform['facebook']>;
  const framework = await openPage({ facebook } as Platform);
  const network = vi.spyOn(framework, 'getNetwork').mockReturnValue('anon');
  ZEPFacebook.init(framework);
  ZEPFacebook.logEvent('fb_mobile_spent_credits', {}, 10);
  expect(logAppEvent).not.toHaveBeenCalled();
  network.mockReturnValue('fb');
  ZEPFacebook.logEvent('fb_mobile_spent_credits', {}, 10);
  expect(logAppEvent).toHaveBeenCalledWith('fb_mobile_spent_credits', {}, 10);
});
