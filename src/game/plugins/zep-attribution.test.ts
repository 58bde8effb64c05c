/*
 * Checks which link, player id and events the attribution code passes on, using a fake device and
 * service. Each test opens a page with the parts of the platform it needs and hands the framework
 * to `init`, which replaces what the shared `ZEPAttribution` object got from the test before.
 * `init` returns before its requests are answered, so the tests of links and ids poll with
 * `vi.waitFor`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { EventOn } from '../../framework/events';
import type { AdvertisingInfo, AttributionSession } from '../../platform/reports';
import { openPage } from '../../testing/page';
import { ZEPAttribution } from './zep-attribution';

const device = { platform: 'iOS', model: '', version: '', manufacturer: '', uuid: 'the-device' };
const branch = {
  setIdentity: vi.fn(),
  startTracking: vi.fn(async (): Promise<AttributionSession> => ({})),
  trackEvent: vi.fn(async () => {}),
  trackingStatus: vi.fn(async () => true),
};

beforeEach(() => {
  // Forgets the recorded calls but keeps the implementations, so the exact counts below start from
  // zero in each test.
  vi.clearAllMocks();
  window.handleOpenURL = vi.fn();
});

test('the link that opened the app is stored before the game is told, at the start and on each return', async () => {
  // Both links are present, and the test expects `+non_branch_link` to win. The whole session,
  // including `t1`, is passed along with it.
  const session = {
    '+non_branch_link': 'skarnvaldapp://shop',
    '~referring_link': 'https://links.example.com/x',
    t1: 'ad',
  };
  // Only the first session has a link. The one after the return is empty, so `handleOpenURL` has
  // still been called just once when the second event arrives.
  branch.startTracking.mockResolvedValueOnce(session);
  const framework = await openPage({ device, branch });
  const heard: string[] = [];
  const handleEvent = (...[event]: EventOn<'app'>) => {
    heard.push(event);
    // Checked inside the handler, because a check after the event couldn't tell which of the two
    // came first.
    expect(window.handleOpenURL).toHaveBeenCalledExactlyOnceWith('skarnvaldapp://shop', session);
  };
  framework.subscribe({ handleEvent }, 'app');

  ZEPAttribution.init(framework);
  await vi.waitFor(() => expect(heard).toEqual(['branch_boot_initialized']));
  framework.appActivatingCallback();
  await vi.waitFor(() => expect(heard).toEqual(['branch_boot_initialized', 'branch_resume_initialized']));
});

// The first row has both advertising ids, and `idfa` goes before `aaid`. In the last row tracking
// is limited, so `idfa` is ignored and the device's `uuid` is used.
test.each<[string, AdvertisingInfo]>([
  ['apple-id', { trackingLimited: false, idfa: 'apple-id', aaid: 'google-id' }],
  ['google-id', { trackingLimited: false, aaid: 'google-id' }],
  ['the-device', { trackingLimited: true, idfa: 'apple-id' }],
])('%s identifies the player for %o', async (id, info) => {
  ZEPAttribution.init(await openPage({ device, advertisingId: { info: async () => info } }));
  await vi.waitFor(() => expect(ZEPAttribution.getAdvertisingId()).toBe(id));
});

test('events get the names of the service, and plain values are wrapped in an object', async () => {
  ZEPAttribution.init(await openPage({ device, branch }));
  ZEPAttribution.trackEvent('ATTRIBUTION_EVENT_OPEN_DELAYED', 3);
  ZEPAttribution.trackEvent('ATTRIBUTION_EVENT_UNLOCK_ACHIEVEMENT');
  // The number 3 becomes `{ value: 3 }`, while a value that was left out stays undefined instead
  // of being wrapped.
  expect(branch.trackEvent.mock.calls).toEqual([
    ['OPEN_DELAYED', { value: 3 }],
    ['UNLOCK_ACHIEVEMENT', undefined],
  ]);
});
