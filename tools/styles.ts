import { join } from 'node:path';
import tailwind from '@tailwindcss/vite';
import type { InlineConfig, Plugin } from 'vite';
import { ROOT } from './content.ts';

const ENTRY = join(ROOT, 'src/game/styles.css');

/** Replaces `@import "features"` in the main style sheet with the style sheets of all features. */
const joinFeatures = (sheets: string[]): Plugin => ({
  name: 'join-feature-styles',
  enforce: 'pre',
  transform(code, id) {
    if (id !== ENTRY) return;
    return code.replace(/@import "features"(.*);/, (_, layer) =>
      sheets.map((sheet) => `@import "${sheet}"${layer};`).join('\n'),
    );
  },
});

export const stylePlugins = (sheets: string[]) => [joinFeatures(sheets), tailwind()];

const sheet = (input: string, build: InlineConfig['build'], assetFileNames: string): InlineConfig => ({
  configFile: false,
  root: ROOT,
  base: './',
  logLevel: 'warn',
  publicDir: false,
  build: {
    ...build,
    emptyOutDir: false,
    rolldownOptions: { input, checks: { pluginTimings: false }, output: { assetFileNames } },
  },
});

/** Builds the style sheet into `out`. It contains the icons, so that a content update can change them. */
export const styles = (out: string, sheets: string[]): InlineConfig => ({
  ...sheet(ENTRY, { outDir: join(out, 'styles'), assetsInlineLimit: 1_000_000 }, 'game[extname]'),
  plugins: stylePlugins(sheets),
});

/** Builds the fonts into `out`, as separate files beside their style sheet. */
export const fonts = (out: string): InlineConfig =>
  sheet(join(ROOT, 'src/fonts.css'), { outDir: join(out, 'fonts'), assetsInlineLimit: 0 }, '[name][extname]');
