import { expect, test, vi } from 'vitest';
import type { Platform } from '../../platform';
import { openPage } from '../../testing/page';
import { type ImageKey, ZEPImageManager } from './zep-image-manager';

const PACKAGE = ['mobile_battle_bg_l_v2.png', 'spark.png'].map((name) => ({
  name,
  isFile: true,
  isDirectory: false,
  address: `file:///app/www/images/${name}`,
}));

async function openOn(platform: string) {
  const framework = await openPage({ device: { platform } } as Platform);
  framework.setConfig('framework_settings', { cdn_url: 'https://cdn.test/', local_img_dir: 'images' });
  framework.setConfig('platform_settings', { ios: { webserver_url: 'http://localhost:13464' } });
  framework.setConfig('config_images', { left: 'mobile/mobile_battle_bg_l_v2.png', fb: 'fb_150x150.png' });
  vi.spyOn(framework, 'getApplicationRootPath').mockImplementation((folder) => `/app/www/${folder}/`);
  const list = vi
    .spyOn(framework, 'qReadDirectory')
    .mockResolvedValue([...PACKAGE, { name: 'fb_150x150.png', isFile: false, isDirectory: true, address: '' }]);
  await ZEPImageManager.qInit(framework);
  return { framework, list };
}

const LOCAL = 'file:///app/www/images/';
const SERVED = 'http://localhost:13464/www/images/';
test.each([
  { on: 'Android', left: `${LOCAL}mobile_battle_bg_l_v2.png`, spark: `${LOCAL}spark.png` },
  { on: 'iOS', left: `${SERVED}mobile_battle_bg_l_v2.png`, spark: `${SERVED}spark.png` },
  { on: 'browser', left: 'https://cdn.test/mobile/mobile_battle_bg_l_v2.png', spark: '' },
])("on $on, the copy in the app's package is preferred if there is one", async ({ on, left, spark }) => {
  await openOn(on);
  const path = (key: string) => ZEPImageManager.getImagePath(key as ImageKey);
  expect([path('left'), path('spark.png'), path('fb'), path('no_such_image')]).toEqual([
    left,
    spark,
    'https://cdn.test/fb_150x150.png',
    '',
  ]);
  expect(ZEPImageManager.getImagePathFromUrl('"https://other.test/spark.png"')).toBe(
    spark || '"https://other.test/spark.png"',
  );
});

test('the package is listed once, or again if nothing was found', async () => {
  const { framework, list } = await openOn('Android');
  await ZEPImageManager.qInit(framework);
  expect(list).toHaveBeenCalledOnce();
  expect(ZEPImageManager.getImagePath('spark.png')).toBe(`${LOCAL}spark.png`);
  framework.writeObject('_local_images', {});
  await ZEPImageManager.qInit(framework);
  expect(list).toHaveBeenCalledTimes(2);
});
