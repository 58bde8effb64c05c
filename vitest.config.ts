import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findBrowser } from './tools/browser.ts';
import { joinTemplates, type LanguageTable, readContent, writeNames } from './tools/content.ts';
import { stylePlugins } from './tools/styles.ts';

declare module 'vitest' {
  interface ProvidedContext {
    /** The template file, encoded: it travels inside a script element of the test page, which its own would end. */
    templates: string;
    language: LanguageTable;
  }
}

const content = await readContent();
const { templates, language, styles } = content;
// A fresh clone has none yet.
await writeNames(content);
/** What a test waits for comes late on a busy machine. */
const patient = { poll: { timeout: 20_000 } };

export default defineConfig({
  test: {
    // A cold start on a busy machine takes its time. Only here is this heard: a project's own is passed over.
    browser: { connectTimeout: 300_000 },
    projects: [
      {
        // The client's own code, in a real browser: real sizes, taps and animations.
        plugins: stylePlugins(styles),
        // Runs beside each other need a folder each.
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
          expect: patient,
          // One page for all files: most of the time would go into loading the game anew for each.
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
        // The build and the local game server.
        test: {
          name: 'server',
          expect: patient,
          sequence: { groupOrder: 1 },
          include: ['tools/**/*.test.ts', 'server/**/*.test.ts'],
          testTimeout: 180_000,
          hookTimeout: 120_000,
        },
      },
      {
        // The whole page, played through in the browser.
        test: {
          name: 'whole',
          expect: patient,
          sequence: { groupOrder: 1 },
          // So many tests of a file run side by side: players mostly wait.
          maxConcurrency: 3,
          // One browser for all files of a process.
          isolate: false,
          include: ['tests/**/*.test.ts'],
          setupFiles: ['tests/setup.ts'],
          // Only catches tests that hang. On a slow, busy machine the longest ones take three minutes.
          testTimeout: 600_000,
          hookTimeout: 120_000,
        },
      },
    ],
  },
});
