import { chromium } from 'playwright-core';
import { expect, test } from 'vitest';
import { findBrowser } from '../../../tools/browser';
import { createServer } from '../../index';

test('a page can sign in, list friends and sign out', async () => {
  const server = await createServer();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  // Any page of this server will do, even the script as text.
  await page.goto(`${server.url}/facebook/sdk.js`);
  await page.addScriptTag({ url: '/facebook/sdk.js' });
  const seen = await page.evaluate(async () => {
    const { FB } = window;
    if (!FB) return undefined;
    const status = () =>
      new Promise<boolean>((resolve) => FB.getLoginStatus((answer) => resolve(!!answer.authResponse)));
    const before = await status();
    const token = await new Promise((resolve) =>
      FB.login((answer) => resolve(answer.authResponse?.accessToken), { scope: 'email' }),
    );
    const friends = await new Promise((resolve) => FB.api('v2.2/me/friends', 'get', {}, resolve));
    await new Promise<void>((resolve) => FB.logout(resolve));
    return { before, token, friends, after: await status() };
  });
  expect(seen).toMatchObject({ before: false, token: expect.any(String), after: false });
  expect(seen?.friends).toMatchObject({
    data: expect.arrayContaining([{ id: '2', name: 'Ragna the Bold', installed: true }]),
  });
  await browser.close();
  await server.close();
});
