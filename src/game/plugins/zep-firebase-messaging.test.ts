/*
 * Checks how links are read from push messages, and how the token and the permission are kept
 * apart. `openDevice` opens a page on a named device and runs `init`, which registers its handlers
 * with the fake `push`. A test then plays the part of the device by calling the registered handler
 * with a message.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { PushMessage } from '../../platform/push';
import { openPage } from '../../testing/page';
import { ZEPFirebaseMessaging } from './zep-firebase-messaging';

const push = {
  onMessage: vi.fn<(handler: (message: PushMessage) => void) => void>(),
  onBackgroundMessage: vi.fn(),
  onTokenRefresh: vi.fn(),
  getToken: async () => 'the-token',
  setBadge: vi.fn(),
  permissionStatus: vi.fn(async () => 0),
  requestPermission: vi.fn(async () => 'granted'),
};

async function openDevice(name: string) {
  const device = { platform: name, model: '', version: '', manufacturer: '', uuid: '' };
  ZEPFirebaseMessaging.init(await openPage({ device, push }));
}

const openLink = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  window.handleOpenURL = openLink;
});

// The rows follow the order of the lookup: `gcm.notification.data`, then `data`, then the message
// itself. Text that isn't JSON, or is the JSON value null, gives an empty payload and opens
// nothing.
test.each<[PushMessage, string | undefined]>([
  [{ 'gcm.notification.data': '{"redirect":"profile/view/42"}', data: '{"redirect":"shop"}' }, 'profile/view/42'],
  [{ data: '{"redirect":"shop"}', redirect: 'home' }, 'shop'],
  [{ redirect: 'boss/raid/77' }, 'boss/raid/77'],
  [{ data: '{"text":"Your energy is full"}' }, undefined],
  [{ data: 'not JSON' }, undefined],
  [{ data: 'null' }, undefined],
])('the message %o opens %s', async (message, link) => {
  await openDevice('Android');
  // The last registered handler belongs to the `init` of this test.
  push.onMessage.mock.lastCall?.[0](message);
  // Compares the full list of calls, so a link must be opened exactly once, and a message without
  // a link must open nothing.
  expect(openLink.mock.calls).toEqual(link ? [[link]] : []);
});

test("asking the player for permission doesn't change the token", async () => {
  await openDevice('iOS');
  // The fake status is code 0, the first entry in the list of permissions.
  await expect(ZEPFirebaseMessaging.checkPushNotifsIosStatus()).resolves.toBe('notDetermined');
  ZEPFirebaseMessaging.askPushNotifsIos();
  // Waits for the answer 'granted', which mustn't end up in the place of the token.
  await push.requestPermission.mock.results[0]?.value;
  expect(ZEPFirebaseMessaging.getDeviceToken()).toBe('the-token');
});
