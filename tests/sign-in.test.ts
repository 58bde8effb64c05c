import { type Browser, chromium, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { createServer, type LocalServer } from '../server';
import { findBrowser } from '../tools/browser';

let browser: Browser;
let server: LocalServer;
let page: Page;
/** What the page complains of. */
let errors: string[];

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findBrowser() });
});
afterAll(() => browser.close());

beforeEach(async () => {
  server = await createServer();
  page = await browser.newPage();
  errors = [];
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
});
afterEach(async () => {
  await page.close();
  await server.close();
});

async function signIn(): Promise<void> {
  await page.click('#tp_login');
  await page.fill('#tp_login_email', 'kari@example.com');
  await page.fill('#tp_login_pass', 'fjord');
  await page.click('.login_submit_login');
}

/** Waits until the screen of that context is the current one. */
const reached = (context: string) =>
  page.waitForFunction((name) => window.OrrinMobile?.framework && window.OrrinMobile.isCurrentContext(name), context);

test('a player signs in, is known at the next start, and signs in again when the session has ended', async () => {
  await page.goto(server.url);
  await reached('initial_login_view');
  await signIn();
  await reached('home_view');

  await page.reload();
  await reached('home_view');

  server.traffic.disturb('load_rivals', { text: '{"invalid": true}' });
  await page.evaluate(() => window._framework?.qAjaxRequest('load_rivals'));
  await reached('initial_login_view');
  await signIn();
  await reached('home_view');
  expect(errors).toEqual([]);
});
