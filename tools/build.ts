// Builds all that ships into dist/www, and publishes its content on the local content network.
// With --content-version, a newer version is published there and dist/www stays: running apps then update.
import { existsSync } from 'node:fs';
import { cp, mkdir, readdir, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { build, type InlineConfig, type Plugin } from 'vite';
import { joinTemplates, ROOT, readContent, writeNames } from './content';
import { floors } from './floors';
import { readOptions, stop } from './mistakes';
import { checkApp, NETWORK, publish, releaseOf, signingKey, VERSION } from './release';
import { chosenSettings, settings } from './settings';
import { fonts, styles } from './styles';

/** Modules that the libraries script publishes, and where. The other scripts hold no copy of them. */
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

/** A classic script that a device can replace alone. */
const script = (out: string, release: Plugin, name: string, entry: string, usesLibraries = true): InlineConfig => ({
  configFile: false,
  root: ROOT,
  logLevel: 'warn',
  publicDir: false,
  plugins: [floors, settings, release],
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
        // A single other letter makes a browser keep, and read at each start, two bytes for all of them.
        charset: 'ascii',
        globals: (id) => SHARED[id] ?? 'libraries.platform',
      },
    },
  },
});

/** `www` gets the page, a folder beside it the source maps, `network` the content as devices download it. */
export async function buildAll(www = join(ROOT, 'dist/www'), version = VERSION, network = NETWORK): Promise<void> {
  chosenSettings();
  const key = await signingKey();
  // The last good build stays until this one is whole.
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
  await takeMaps(join(out, 'scripts'), maps);
  await mkdir(join(out, 'templates'), { recursive: true });
  await mkdir(join(out, 'language'), { recursive: true });
  await writeFile(join(out, 'templates/templates.html'), joinTemplates(content.templates));
  await writeFile(join(out, 'language/en.json'), JSON.stringify(content.language));
  await cp(join(ROOT, 'index.html'), join(out, 'index.html'));
  await cp(join(ROOT, 'assets'), out, { recursive: true, force: true });
  // Earlier versions stay beside a newer one. The build's own stands alone: one tried out earlier would replace it.
  if (version !== VERSION && existsSync(network)) await cp(network, updates, { recursive: true });
  await publish(out, version, key, updates);
  await checkApp(out, version, key);
  await replace(www, out);
  await replace(join(www, '../maps'), maps);
  await replace(network, updates);
  await rm(unfinished, { recursive: true });
}

async function replace(folder: string, by: string): Promise<void> {
  await rm(folder, { recursive: true, force: true });
  await rename(by, folder);
}

/** They hold the game's source, so no app has them. Who reads a crash report finds a map by the script beside it. */
async function takeMaps(scripts: string, maps: string): Promise<void> {
  await cp(scripts, maps, { recursive: true });
  const names = await readdir(scripts);
  await Promise.all(names.filter((name) => name.endsWith('.map')).map((name) => rm(join(scripts, name))));
}

if (process.argv[1]?.endsWith('build.ts')) {
  const { 'content-version': newer } = readOptions({ 'content-version': { type: 'string' } });
  const built = newer ? buildAll(join(ROOT, 'dist/update/www'), newer) : buildAll();
  await built.catch(stop);
}
