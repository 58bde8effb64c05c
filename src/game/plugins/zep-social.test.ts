import { afterEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../platform';
import type { FacebookScript } from '../../platform/facebook-sdk';
import type { FacebookLogin } from '../../platform/sign-in';
import { openPage } from '../../testing/page';
import { ZEPSocial } from './zep-social';

const SIGNED_IN = { authResponse: { accessToken: 'fb-token' } };
const device = (calls: Partial<FacebookLogin> = {}): Platform => ({
  facebook: { login: async () => SIGNED_IN, ...calls } as FacebookLogin,
});
const script = (calls: Partial<FacebookScript>): void => {
  window.FB = { getLoginStatus: (callback) => callback(SIGNED_IN), ...calls } as FacebookScript;
};

async function signIn(services?: Platform) {
  const framework = await openPage(services);
  ZEPSocial.init(framework);
  await framework.qAuthFB();
  return framework;
}

afterEach(() => {
  delete window.FB;
  delete window.deviceShell;
});

test('friends are only available to players who signed in with Facebook', async () => {
  const framework = await openPage({ google: { signIn: async () => ({ token: 'gg-token' }) } });
  ZEPSocial.init(framework);
  await framework.qAuthGoogle();
  expect([ZEPSocial.canGetFriends(), ZEPSocial.canShare()]).toEqual([false, false]);
  await expect(ZEPSocial.qGetFriends()).rejects.toBe(
    'ZEPSocial :: Attempting to call _qGetFriends on an unsupported network [gg]',
  );
  await signIn(device());
  expect([ZEPSocial.canGetFriends(), ZEPSocial.canShare()]).toEqual([true, true]);
});

test('friends to invite are requested through the device or the web script', async () => {
  const graph = vi.fn(async () => ({ data: ['Runa'] }));
  await signIn(device({ graph }));
  expect(await ZEPSocial.qGetFriends('invite')).toEqual({ data: ['Runa'] });
  expect(graph).toHaveBeenCalledWith('me/invitable_friends', []);

  const api = vi.fn<FacebookScript['api']>((_path, _method, _params, callback) => callback({}));
  script({ api });
  await signIn();
  await ZEPSocial.qGetFriends('invite');
  const params = { fields: 'id, name, installed', access_token: 'fb-token' };
  expect(api).toHaveBeenCalledWith('v2.2/me/invitable_friends', 'get', params, expect.anything());

  api.mockImplementation((_path, _method, _params, callback) => callback({ error: 'expired' }));
  await expect(ZEPSocial.qGetFriends()).rejects.toBe('expired');
});

test('a post to the feed includes the name of the game', async () => {
  const api = vi.fn<FacebookScript['api']>((_path, _method, _params, callback) => callback({}));
  script({ api });
  await signIn();
  expect(await ZEPSocial.qShare({ link: 'boss/7' })).toBe(true);
  const post = { link: 'boss/7', name: 'Skarnvald' };
  expect(api).toHaveBeenCalledWith('me/share', 'post', post, expect.anything());
});

test.each<[string, () => Platform | undefined]>([
  ['a device', () => device({ dialog: () => Promise.reject({ errorMessage: 'User cancelled dialog' }) })],
  ['a web page', () => void script({ ui: (_options, callback) => callback() })],
  [
    'a newer web page',
    () => void script({ ui: (_options, callback) => callback({ error_code: 4201, error_message: 'User canceled' }) }),
  ],
])("closing a dialog on %s isn't an error", async (_where, services) => {
  const framework = await signIn(services());
  const err = vi.spyOn(framework, 'err');
  expect(await ZEPSocial.qPostFBRequest({ method: 'share', href: 'boss/7' })).toBe(false);
  expect(err).not.toHaveBeenCalled();
});

test('the caller gets the result or error of a dialog', async () => {
  const dialog = vi.fn<FacebookLogin['dialog']>(async () => ({ post_id: '9' }));
  await signIn(device({ dialog }));
  expect(await ZEPSocial.qPostFBRequest({ method: 'share' })).toEqual({ post_id: '9' });
  dialog.mockRejectedValue('no connection');
  await expect(ZEPSocial.qPostFBRequest({ method: 'share' })).rejects.toBe('no connection');

  ZEPSocial.init(await openPage());
  await expect(ZEPSocial.qPostFBRequest({ method: 'share' })).rejects.toBe('ZEPSocial :: FB SDK Not Found');
});
