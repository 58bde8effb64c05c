// Builds all that ships into dist/www.
import { cp, mkdir, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import tailwind from '@tailwindcss/vite';
import { build, type InlineConfig } from 'vite';
import { joinTemplates, ROOT, readContent, writeNames } from './content';
import { floors } from './floors';
import { settings } from './settings';

const OUT = join(ROOT, 'dist/www');

/** Modules that the libraries script publishes, and where. The other scripts hold no copy of them. */
const SHARED: Record<string, string> = {
  backbone: 'libraries.Backbone',
  jquery: 'libraries.$',
  mustache: 'libraries.mustache',
  underscore: 'libraries._',
};
const isPlatform = (id: string) => /src\/platform(\/index\.ts)?$/.test(id) || /^(\.\.\/)+platform$/.test(id);

/** A classic script that a device can replace alone. */
const script = (name: string, entry: string, usesLibraries = true): InlineConfig => ({
  configFile: false,
  root: ROOT,
  logLevel: 'warn',
  publicDir: false,
  plugins: [floors, settings],
  build: {
    outDir: join(OUT, 'scripts'),
    emptyOutDir: false,
    sourcemap: true,
    target: 'es2020',
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      input: join(ROOT, entry),
      external: usesLibraries ? (id) => id in SHARED || isPlatform(id) : [],
      output: {
        format: 'iife',
        entryFileNames: `${name}.js`,
        globals: (id) => SHARED[id] ?? 'libraries.platform',
      },
    },
  },
});

const styles: InlineConfig = {
  configFile: false,
  root: ROOT,
  logLevel: 'warn',
  publicDir: false,
  plugins: [tailwind()],
  build: {
    outDir: join(OUT, 'styles'),
    emptyOutDir: false,
    // Fonts travel inside the style sheet, so that a replaced one never loses them.
    assetsInlineLimit: 1_000_000,
    rolldownOptions: {
      input: join(ROOT, 'src/game/styles.css'),
      output: { assetFileNames: 'game[extname]' },
    },
  },
};

export async function buildAll(): Promise<void> {
  await rm(OUT, { recursive: true, force: true });
  const content = await readContent();
  await writeNames(content);
  await Promise.all([
    build(script('libraries', 'src/libraries.ts', false)),
    build(script('game', 'src/game/main.ts')),
    build(script('framework', 'src/framework/main.ts')),
    build(script('boot', 'src/boot/main.ts')),
    build(styles),
  ]);
  await mkdir(join(OUT, 'templates'), { recursive: true });
  await mkdir(join(OUT, 'language'), { recursive: true });
  await writeFile(join(OUT, 'templates/templates.html'), joinTemplates(content.templates));
  await writeFile(join(OUT, 'language/en.json'), JSON.stringify(content.language));
  await cp(join(ROOT, 'index.html'), join(OUT, 'index.html'));
  await cp(join(ROOT, 'assets'), OUT, { recursive: true, force: true });
}

if (process.argv[1]?.endsWith('build.ts')) await buildAll();
