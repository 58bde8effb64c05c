import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, utimesSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import express from 'express';
import { type Browser, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Files } from '../../src/platform/files';
import { findBrowser } from '../../tools/browser';
import { deviceRoutes } from './index';

const root = mkdtempSync(join(tmpdir(), 'device-test-'));
mkdirSync(join(root, 'app/www/scripts'), { recursive: true });
writeFileSync(join(root, 'app/www/index.html'), '<script src="/device/android.js"></script>');
writeFileSync(join(root, 'app/www/scripts/game.js'), 'window.version = 1');

const app = express()
  .use(deviceRoutes('android', join(root, 'device'), join(root, 'app')))
  .use(express.static(join(root, 'app/www')));
const server = createServer(app);
let url: string;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  await once(server.listen(0, 'localhost'), 'listening');
  url = `http://localhost:${(server.address() as AddressInfo).port}`;
  browser = await chromium.launch({ executablePath: findBrowser() });
});

afterAll(async () => {
  await browser.close();
  server.close();
});

beforeEach(async () => {
  page = await browser.newPage();
  await page.goto(url);
});

test('the app copies files from its package to its data folder and replaces one there', async () => {
  const { entries, ...texts } = await page.evaluate(async () => {
    const files = window.deviceShell?.files as Files;
    const scripts = `${files.dataDirectory}scripts/`;
    const downloads = await files.requestPersistent();
    await files.deleteFolder(scripts);
    await files.createFolder(scripts);
    await files.createFolder(scripts);
    await files.copyFile(`${files.applicationDirectory}www/scripts/game.js`, scripts, 'game.js');
    const packaged = await files.readText(`${scripts}game.js`);
    await files.writeBytes(`${downloads}new.js`, new TextEncoder().encode('window.version = 2'));
    await files.moveFile(`${downloads}new.js`, scripts, 'game.js');
    const updated = await files.readText(`${scripts}game.js`);
    return { packaged, updated, entries: await files.list(scripts) };
  });
  expect(texts).toEqual({ packaged: 'window.version = 1', updated: 'window.version = 2' });
  expect(entries).toMatchObject([{ name: 'game.js', isFile: true, isDirectory: false }]);
  await page.addScriptTag({ url: entries[0]?.address });
  expect(await page.evaluate('version')).toBe(2);
});

test('two browsers have separate files', async () => {
  const other = await browser.newPage();
  await other.goto(url);
  await page.evaluate(async () => {
    const files = window.deviceShell?.files as Files;
    await files.createFolder(`${files.dataDirectory}scripts/`);
    await files.writeBytes(`${files.dataDirectory}scripts/game.js`, new TextEncoder().encode('mine'));
  });
  await other.evaluate(async () => {
    const files = window.deviceShell?.files as Files;
    await files.deleteFolder(`${files.dataDirectory}scripts/`);
  });
  const kept = await page.evaluate(async () => {
    const files = window.deviceShell?.files as Files;
    return files.readText(`${files.dataDirectory}scripts/game.js`);
  });
  await other.close();
  expect(kept).toBe('mine');
});

test("the package can't be changed, and no path leads out of the device's folder", async () => {
  const put = async (path: string) =>
    (await fetch(`${url}/local-filesystem/${path}`, { method: 'PUT', body: 'x' })).status;
  expect(await put('package/www/index.html')).toBe(403);
  expect(await put('data%2f..%2fpackage/www/index.html')).toBe(403);
  expect(await put('..%2f..%2fescaped')).toBe(204);
  expect(existsSync(join(root, 'escaped'))).toBe(false);
  expect(existsSync(join(root, 'device/escaped'))).toBe(true);
});

test('a newly built app has a new build number', async () => {
  const build = () => page.evaluate(() => window.deviceShell?.build?.buildNumber);
  const before = await build();
  await page.reload();
  expect(await build()).toBe(before);
  utimesSync(join(root, 'app/www/index.html'), 1, 1);
  await page.reload();
  expect(await build()).toBe('1000');
});

test("offline, requests fail and the page knows it, even after a reload, but the device's files still work", async () => {
  await page.evaluate(() => window.emulator.goOffline());
  await page.reload();
  const state = () =>
    page.evaluate(async () => ({
      type: window.deviceShell?.network?.connectionType,
      online: navigator.onLine,
      answered: await fetch('/').then(
        () => true,
        () => false,
      ),
      status: await new Promise((resolve) => {
        const request = new XMLHttpRequest();
        request.open('GET', '/');
        // The library of the sockets doesn't listen to errors.
        request.onreadystatechange = () => request.readyState === XMLHttpRequest.DONE && resolve(request.status);
        request.onerror = () => resolve('only an error');
        request.send();
      }),
      files: (await window.deviceShell?.files?.list('file:///package/www/'))?.length,
    }));
  expect(await state()).toEqual({ type: 'none', online: false, answered: false, status: 0, files: 2 });
  await page.evaluate(() => window.emulator.goOnline());
  expect(await state()).toEqual({ type: 'wifi', online: true, answered: true, status: 200, files: 2 });
});
