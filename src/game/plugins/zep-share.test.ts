import { expect, test, vi } from 'vitest';
import { openPage } from '../../testing/page';
import { ZEPShare } from './zep-share';

const link = { url: 'https://go.example.com/boss/7', message: 'Help me' };

test('the share sheet gets the link and the id of the app', async () => {
  const share = vi.fn(async () => {});
  const framework = await openPage({ shareSheet: { share } });
  framework.setConfig('id', 'com.example.game');
  ZEPShare.init(framework);
  await ZEPShare.share(link);
  expect(share).toHaveBeenCalledWith({ ...link, appPackageName: 'com.example.game' });
});

test('without a share sheet the link is copied, and the player is told if that worked', async () => {
  const copy = vi.fn(async () => {});
  const alert = vi.fn();
  ZEPShare.init(await openPage({ clipboard: { copy }, dialogs: { alert, confirm: () => true } }));
  copy.mockRejectedValueOnce(new Error('not allowed'));
  await ZEPShare.share(link);
  expect(alert).not.toHaveBeenCalled();
  await ZEPShare.share(link);
  expect(copy).toHaveBeenLastCalledWith(link.url);
  expect(alert).toHaveBeenCalledWith('Share link copied!');
});
