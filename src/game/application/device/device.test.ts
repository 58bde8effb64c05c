/*
 * Checks the answers about speed, screen size, pictures and time zone on pages opened with
 * different fake devices. `OrrinMobile` is shared by the tests, so each one first gives it the
 * framework of its own page. A page opened without a platform stands for a browser.
 */
import { expect, test, vi } from 'vitest';
import type { Platform } from '../../../platform';
import { openPage } from '../../../testing/page';
import { OrrinMobile } from '../index';

const phoneWith = (platform: string, version: string, model = ''): Platform => ({
  device: { platform, version, model, manufacturer: '', uuid: '' },
});

// Versions are compared as decimal numbers: '9.3.5' is read as 9.3, which is below 10, and '5.1.1'
// as 5.1, which is below 6. Fire OS has the minimum 0, so 5.1 passes. A browser has no version,
// which gives NaN, and NaN is below nothing.
test.each<[string, Platform | undefined, boolean]>([
  ['iOS 9', phoneWith('iOS', '9.3.5'), true],
  ['iOS 10', phoneWith('iOS', '10.0'), false],
  ['Android 5', phoneWith('Android', '5.1.1'), true],
  ['Android 14', phoneWith('Android', '14'), false],
  ['Fire OS', phoneWith('amazon-fireos', '5.1'), false],
  ['a browser', undefined, false],
])('%s is too slow for animations: %s', async (_name, device, slow) => {
  OrrinMobile.framework = await openPage(device);
  expect(OrrinMobile.shouldDisableAnimations()).toBe(slow);
});

test('animations are off if the device asks for less motion', async () => {
  OrrinMobile.framework = await openPage(phoneWith('Android', '14'));
  // Android 14 is fast enough by its version, so a result of `true` can come from this setting
  // alone.
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  expect(OrrinMobile.shouldDisableAnimations()).toBe(true);
});

test('small screens are recognised by the model, or in a browser by their height', async () => {
  const small: boolean[] = [];
  for (const model of ['iPhone4,1', 'iPhone9,1']) {
    OrrinMobile.framework = await openPage(phoneWith('iOS', '9', model));
    small.push(OrrinMobile.isSmallScreen());
  }
  // The limit itself still counts as small: 480 gives `true` and 481 gives `false`. The height is
  // that of the wrapper element, not of the window.
  for (const height of [480, 481]) {
    OrrinMobile.framework = await openPage();
    document.body.insertAdjacentHTML('beforeend', `<div id="mobile_wrapper" style="height: ${height}px"></div>`);
    small.push(OrrinMobile.isSmallScreen());
  }
  expect(small).toEqual([true, false, true, false]);
});

test('pictures are preloaded without sending the access token to the content network', async () => {
  const framework = await openPage();
  const request = vi.spyOn(framework, 'qAjaxRequest');
  OrrinMobile.framework = framework;
  framework.extendConfigValues({
    framework_settings: { ...(framework.allConfig().framework_settings as object), cdn_url: `${location.origin}/cdn/` },
  } as never);
  // The browser's list of resources is full after some hundred tests on the same page.
  performance.clearResourceTimings();
  // Pictures of the previous test may still be loading.
  const since = performance.now();
  OrrinMobile.prefetchCDNImages('icons', 'char_select');
  const isNew = ({ name, startTime }: PerformanceEntry) => startTime >= since && name.includes('/cdn/');
  const fetched = () => performance.getEntriesByType('resource').filter(isNew);
  // The method returns nothing to wait for, so the test polls the browser's list until the five
  // pictures of both groups are in it.
  await vi.waitFor(() => expect(fetched()).toHaveLength(5));
  expect(fetched().map(({ name }) => name)).toContain(`${location.origin}/cdn/mobile/top_nav_icons@2x.png`);
  expect(request).not.toHaveBeenCalled();
});

test('the time zone at the start is stored if the device reports it', async () => {
  const zone = { pattern: 'HH:mm', timezone: 'CET', utc_offset: 3600, dst_offset: 0 };
  OrrinMobile.framework = await openPage({
    globalization: { localTime: async () => '', datePattern: async () => zone },
  });
  expect(OrrinMobile.getStartupLocalTimezone()).toBe(false);
  // The value is written after the device has answered, so reading it without this `await` could
  // still give `false`.
  await OrrinMobile.setStartupLocalTimezone();
  expect(OrrinMobile.getStartupLocalTimezone()).toEqual(zone);
});
