import { existsSync } from 'node:fs';
import { readdir, readFile } from 'node:fs/promises';
import { dirname, join, relative, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './content';

/** Lowest layer first. Code may import from its own folder and from lower layers, but not from higher ones. */
const LAYERS = [
  'platform',
  'framework',
  'boot',
  'game/config',
  'game/plugins',
  'game/views',
  'game/application',
  'game/models',
  'game/shell',
  'game/cards',
];
/** Folders that are built into separate scripts. Devices can replace each alone, so none may contain another's code. */
const SCRIPTS = ['framework', 'boot', 'game'];

/** Returns the folder that decides a file's layer. Files directly in src or src/game, or outside of src, have none. */
function folderOf(file: string): string | undefined {
  const folders = relative(resolve(ROOT, 'src'), file).split(sep).slice(0, -1);
  const folder = folders.slice(0, folders[0] === 'game' ? 2 : 1).join('/');
  return ['', 'game', '..'].includes(folder) ? undefined : folder;
}

/** Returns the reason why a file may not import another one, if there is one. Importing types is always allowed. */
export function reasonNotToImport(importer: string, imported: string): string | undefined {
  const from = folderOf(importer);
  const to = folderOf(imported);
  if (!from || !to || from === to) return undefined;
  const script = (folder: string) => SCRIPTS.find((name) => folder.split('/')[0] === name);
  if (script(to) && script(from) !== script(to)) return 'it belongs to another script: use its global name';
  const height = (folder: string) => LAYERS.indexOf(folder) + 1 || LAYERS.length + 1;
  if (height(to) >= height(from)) return 'code of features and higher layers is reached by name through `framework`';
  return undefined;
}

/** Stops the build at an import that isn't allowed. */
export const layers: Plugin = {
  name: 'layers',
  enforce: 'pre',
  async resolveId(source, importer) {
    if (!importer || !source.startsWith('.')) return;
    const imported = await this.resolve(source, importer, { skipSelf: true });
    const reason = imported && reasonNotToImport(importer, imported.id);
    if (reason) this.error(`${relative(ROOT, importer)} imports ${source}, but ${reason}`);
  },
};

/** Returns all imports that would stop the build. */
export async function forbiddenImports(): Promise<string[]> {
  const files = (await readdir(join(ROOT, 'src'), { recursive: true })).filter(
    (file) => file.endsWith('.ts') && !file.endsWith('.test.ts') && !file.startsWith('testing'),
  );
  const refused = files.sort().map(async (file) => {
    const importer = join(ROOT, 'src', file);
    return importedBy(await readFile(importer, 'utf8')).flatMap((source) => {
      const module = resolve(dirname(importer), source);
      const reason = reasonNotToImport(importer, existsSync(`${module}.ts`) ? module : join(module, 'index.ts'));
      return reason ? `${relative(ROOT, importer)} imports ${source}, but ${reason}` : [];
    });
  });
  return (await Promise.all(refused)).flat();
}

/** Returns the files that a script imports code from. Imports of types don't count. */
export function importedBy(script: string): string[] {
  const imports = script.matchAll(/^(?:import|export) (?!type )(?:([^;'"]*?) from )?'(\.[^']*)'/gm);
  return [...imports].flatMap(([, names = '', source = '']) => {
    const isTypesOnly = /^{(\s*type [^,]+,?)+\s*}$/.test(names);
    return isTypesOnly ? [] : source;
  });
}
