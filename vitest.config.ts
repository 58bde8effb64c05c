import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findBrowser } from './tools/browser.ts';
import { joinTemplates, type LanguageTable, readContent, writeNames } from './tools/content.ts';
import { stylePlugins } from './tools/styles.ts';

declare module 'vitest' {
  interface ProvidedContext {
    /** The template file, URL-encoded: its script tags would break the script that passes it to the test page. */
    templates: string;
    language: LanguageTable;
  }
}

const content = await readContent();
const { templates, language, styles } = content;
// A fresh clone doesn't have the generated types yet.
await writeNames(content);
/** Lets `expect.poll` wait longer than usual, for busy machines. */
const expectOptions = { poll: { timeout: 20_000 } };

export default defineConfig({
  test: {
    // Starting the browser can take long on a busy machine. Projects can't set this themselves.
    browser: { connectTimeout: 300_000 },
    projects: [
      {
        // Tests of the client's code, in a real browser with real sizes, taps and animations.
        plugins: stylePlugins(styles),
        // Test runs at the same time need separate caches.
        cacheDir: process.env.TEST_CACHE,
        optimizeDeps: {
          include: [
            'jquery',
            'backbone',
            'dompurify',
            'embla-carousel',
            'embla-carousel-autoplay',
            'underscore',
            'mustache',
            'socket.io-client',
            'socket.io-parser',
            '@sentry/browser',
            '@noble/ed25519',
            '@noble/hashes/sha2.js',
            '@noble/hashes/utils.js',
          ],
        },
        test: {
          name: 'client',
          expect: expectOptions,
          // All files share one page, since loading the game takes longer than most tests.
          isolate: false,
          testTimeout: 60_000,
          sequence: { groupOrder: 0 },
          include: ['src/**/*.test.ts'],
          setupFiles: ['src/testing/setup.ts'],
          provide: { templates: encodeURIComponent(joinTemplates(templates)), language },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: { width: 320, height: 568 },
            provider: playwright({ launchOptions: { executablePath: findBrowser() } }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        // Tests of the build and the local game server.
        test: {
          name: 'server',
          expect: expectOptions,
          sequence: { groupOrder: 1 },
          include: ['tools/**/*.test.ts', 'server/**/*.test.ts'],
          testTimeout: 180_000,
          hookTimeout: 120_000,
        },
      },
      {
        // Tests that play the whole game in a browser.
        test: {
          name: 'whole',
          expect: expectOptions,
          sequence: { groupOrder: 1 },
          // Tests of a file that run at the same time. They spend most of their time waiting.
          maxConcurrency: 3,
          // All files of a process share one browser.
          isolate: false,
          include: ['tests/**/*.test.ts'],
          setupFiles: ['tests/setup.ts'],
          // Only stops tests that hang. On a slow, busy machine, the longest ones take three minutes.
          testTimeout: 600_000,
          hookTimeout: 120_000,
        },
      },
    ],
  },
});
