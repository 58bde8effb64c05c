/*
 * Builds the real style sheet and fonts into a temporary folder, then checks in Chromium what a
 * page makes of them. The sheet is built once, with a small feature sheet joined in, and its text
 * is kept for the tests. They share one browser page, and each loads its own content there before
 * it measures.
 */
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findBrowser } from './browser';
import { fonts, styles } from './styles';

let folder: string;
let sheet: string;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'styles-'));
  const feature = join(folder, 'feature.css');
  // The cases below expect these values or override them.
  await writeFile(feature, '.plate { padding: 20px; display: flex }');
  await build(styles(folder, [feature]));
  sheet = await readFile(join(folder, 'styles/game.css'), 'utf8');
  browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
  page = await browser.newPage();
});
afterAll(async () => {
  // The browser is undefined if the build failed before the launch; the folder must still go.
  await browser?.close();
  await rm(folder, { recursive: true, force: true });
});

test('the style sheet contains the icons, and the fonts are files beside theirs', async () => {
  // Matches any `url(...)` that doesn't start with `data:`, so null means that nothing is loaded
  // from other files.
  expect(sheet.match(/url\((?!["']?data:)[^)]*\)/g)).toBeNull();
  await build(fonts(folder));
  await writeFile(
    join(folder, 'page.html'),
    `<link rel="stylesheet" href="fonts/fonts.css" /><link rel="stylesheet" href="styles/game.css" />
    <h1>Ægir</h1><p>Ægir</p><b>Ægir</b><i class="icon-energy"></i>`,
  );
  await page.goto(`file://${folder}/page.html`);
  const loaded = await page.evaluate(async () => {
    // Browsers load a font only once text on the page uses it, so the elements above decide which
    // ones appear here.
    await document.fonts.ready;
    return [...document.fonts]
      .filter((font) => font.status === 'loaded')
      .map((font) => `${font.family} ${font.weight}`);
  });
  expect([...new Set(loaded)].sort()).toEqual([
    'Barlow Semi Condensed 500',
    'Barlow Semi Condensed 700',
    'Grenze Gotisch 600',
    'icons normal',
  ]);
});

test.each([
  ['a class of a feature overrides the design', 'plate', '', 'padding-top', '20px'],
  ['a class for a single property overrides both', 'plate no-padding-left-overload', '', 'padding-left', '0px'],
  ['hiding an element overrides the feature', 'plate hide', '', 'display', 'none'],
  ['a script can show what a class hides', 'plate hide', 'display: block', 'display', 'block'],
  ['an overload class overrides the script', 'plate hide-overload', 'display: block', 'display', 'none'],
  ['there are classes for all offsets', 'absolute top-63', '', 'top', '63px'],
])('%s', async (_, classes, style, property, value) => {
  // The style attribute stands for what a script sets. It normally beats classes, so `hide` gives
  // way to `display: block`, while `hide-overload` still yields `none`.
  await page.setContent(`<style>${sheet}</style><div id="it" class="${classes}" style="${style}"></div>`);
  // This function runs in the page and can't see the test's variables, so the property is passed
  // in.
  const seen = await page.evaluate((name) => {
    const element = document.getElementById('it') as HTMLElement;
    return getComputedStyle(element).getPropertyValue(name);
  }, property);
  expect(seen).toBe(value);
});
