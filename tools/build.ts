// Builds the app's files into dist/www, and publishes their content on the local content network. With
// --content-version, it only publishes a newer version, which running apps then download.
import { existsSync } from 'node:fs';
import { cp, mkdir, readdir, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { build, type InlineConfig, type Plugin } from 'vite';
import { joinTemplates, ROOT, readContent, writeNames } from './content';
import { layers } from './layers';
import { readOptions, stop } from './mistakes';
import { checkApp, NETWORK, publish, releaseOf, signingKey, VERSION } from './release';
import { chosenSettings, settings } from './settings';
import { fonts, styles } from './styles';

/** Modules in the libraries script, with their global names. The other scripts don't contain copies of them. */
const SHARED: Record<string, string> = {
  backbone: 'libraries.Backbone',
  dompurify: 'libraries.DOMPurify',
  'embla-carousel': 'libraries.EmblaCarousel',
  'embla-carousel-autoplay': 'libraries.Autoplay',
  jquery: 'libraries.$',
  mustache: 'libraries.mustache',
  underscore: 'libraries._',
};
const isPlatform = (id: string) => /src\/platform(\/index\.ts)?$/.test(id) || /^(\.\.\/)+platform$/.test(id);

/** Returns the build settings of a script that can be replaced without the others. */
const script = (out: string, release: Plugin, name: string, entry: string, usesLibraries = true): InlineConfig => ({
  configFile: false,
  root: ROOT,
  logLevel: 'warn',
  publicDir: false,
  plugins: [layers, settings, release],
  build: {
    outDir: join(out, 'scripts'),
    emptyOutDir: false,
    sourcemap: true,
    target: 'es2020',
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      input: join(ROOT, entry),
      checks: { pluginTimings: false },
      external: usesLibraries ? (id) => id in SHARED || isPlatform(id) : [],
      output: {
        format: 'iife',
        entryFileNames: `${name}.js`,
        // A single character beyond ASCII would double the memory that browsers need for the script.
        charset: 'ascii',
        globals: (id) => SHARED[id] ?? 'libraries.platform',
      },
    },
  },
});

/** Builds the app into `www`, its source maps into a folder beside it, and the content for updates into `network`. */
export async function buildAll(www = join(ROOT, 'dist/www'), version = VERSION, network = NETWORK): Promise<void> {
  chosenSettings();
  const key = await signingKey();
  // The previous build stays in place until this one is complete.
  const unfinished = join(www, '../unfinished');
  await rm(unfinished, { recursive: true, force: true });
  const out = join(unfinished, 'www');
  const maps = join(unfinished, 'maps');
  const updates = join(unfinished, 'content');
  const content = await readContent();
  await writeNames(content);
  const release = releaseOf(version, key);
  await Promise.all([
    build(script(out, release, 'libraries', 'src/libraries.ts', false)),
    build(script(out, release, 'sockets', 'src/sockets.ts', false)),
    build(script(out, release, 'game', 'src/game/main.ts')),
    build(script(out, release, 'framework', 'src/framework/main.ts')),
    build(script(out, release, 'boot', 'src/boot/main.ts')),
    build(styles(out, content.styles)),
    build(fonts(out)),
  ]);
  await moveMaps(join(out, 'scripts'), maps);
  await mkdir(join(out, 'templates'), { recursive: true });
  await mkdir(join(out, 'language'), { recursive: true });
  await writeFile(join(out, 'templates/templates.html'), joinTemplates(content.templates));
  await writeFile(join(out, 'language/en.json'), JSON.stringify(content.language));
  await cp(join(ROOT, 'index.html'), join(out, 'index.html'));
  await cp(join(ROOT, 'assets'), out, { recursive: true, force: true });
  // A newer version is added to the earlier ones. A normal build removes these, or the app would update to one of them.
  if (version !== VERSION && existsSync(network)) await cp(network, updates, { recursive: true });
  await publish(out, version, key, updates);
  await checkApp(out, version, key);
  await replace(www, out);
  await replace(join(www, '../maps'), maps);
  await replace(network, updates);
  await rm(unfinished, { recursive: true });
}

async function replace(folder: string, replacement: string): Promise<void> {
  await rm(folder, { recursive: true, force: true });
  await rename(replacement, folder);
}

/** Moves the source maps out of the app, since they contain the game's source. Copies of the scripts go with them. */
async function moveMaps(scripts: string, maps: string): Promise<void> {
  await cp(scripts, maps, { recursive: true });
  const names = await readdir(scripts);
  await Promise.all(names.filter((name) => name.endsWith('.map')).map((name) => rm(join(scripts, name))));
}

if (process.argv[1]?.endsWith('build.ts')) {
  const { 'content-version': newer } = readOptions({ 'content-version': { type: 'string' } });
  const built = newer ? buildAll(join(ROOT, 'dist/update/www'), newer) : buildAll();
  await built.catch(stop);
}
