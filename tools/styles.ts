import { join } from 'node:path';
import tailwind from '@tailwindcss/vite';
import type { InlineConfig, Plugin } from 'vite';
import { ROOT } from './content.ts';

const ENTRY = join(ROOT, 'src/game/styles.css');

/** Lets the one style sheet import "features": the style sheets that features lay beside their code. */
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

/** Builds the style sheet into `out`. */
export const styles = (out: string, sheets: string[]): InlineConfig => ({
  configFile: false,
  root: ROOT,
  logLevel: 'warn',
  publicDir: false,
  plugins: stylePlugins(sheets),
  build: {
    outDir: join(out, 'styles'),
    emptyOutDir: false,
    // Type travels inside the style sheet, so that a replaced one never loses it.
    assetsInlineLimit: 1_000_000,
    rolldownOptions: {
      input: ENTRY,
      checks: { pluginTimings: false },
      output: { assetFileNames: 'game[extname]' },
    },
  },
});
