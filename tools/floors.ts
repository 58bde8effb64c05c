import { existsSync } from 'node:fs';
import { readdir, readFile } from 'node:fs/promises';
import { dirname, join, relative, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './content';

/** From the ground up. Code imports from its own floor's folder and from lower floors, never upward. */
const FLOORS = [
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
/** Each of these is a script that a device replaces alone, so neither may hold a copy of the other's code. */
const SCRIPTS = ['framework', 'boot', 'game'];

/** The folder that decides a file's floor. What lies right in src, right in src/game or outside src has none. */
function folderOf(file: string): string | undefined {
  const folders = relative(resolve(ROOT, 'src'), file).split(sep).slice(0, -1);
  const folder = folders.slice(0, folders[0] === 'game' ? 2 : 1).join('/');
  return ['', 'game', '..'].includes(folder) ? undefined : folder;
}

/** Why one file may not import the other's code, or nothing when it may. Types are always free. */
export function objection(importer: string, imported: string): string | undefined {
  const from = folderOf(importer);
  const to = folderOf(imported);
  if (!from || !to || from === to) return undefined;
  const script = (folder: string) => SCRIPTS.find((name) => folder.split('/')[0] === name);
  if (script(to) && script(from) !== script(to)) return 'it is another script: reach it by name through the page';
  const height = (folder: string) => FLOORS.indexOf(folder) + 1 || FLOORS.length + 1;
  if (height(to) >= height(from)) return 'features and higher floors are reached by name through `framework`';
  return undefined;
}

/** Refuses a build that would tie floors, features or scripts together. */
export const floors: Plugin = {
  name: 'floors',
  enforce: 'pre',
  async resolveId(source, importer) {
    if (!importer || !source.startsWith('.')) return;
    const imported = await this.resolve(source, importer, { skipSelf: true });
    const reason = imported && objection(importer, imported.id);
    if (reason) this.error(`${relative(ROOT, importer)} imports ${source}, but ${reason}`);
  },
};

/** The same without a build: all that it would refuse. */
export async function forbiddenImports(): Promise<string[]> {
  const files = (await readdir(join(ROOT, 'src'), { recursive: true })).filter(
    (file) => file.endsWith('.ts') && !file.endsWith('.test.ts') && !file.startsWith('testing'),
  );
  const refused = files.sort().map(async (file) => {
    const importer = join(ROOT, 'src', file);
    return importedBy(await readFile(importer, 'utf8')).flatMap((source) => {
      const module = resolve(dirname(importer), source);
      const reason = objection(importer, existsSync(`${module}.ts`) ? module : join(module, 'index.ts'));
      return reason ? `${relative(ROOT, importer)} imports ${source}, but ${reason}` : [];
    });
  });
  return (await Promise.all(refused)).flat();
}

/** The files whose code a script needs. Types are gone when it runs. */
export function importedBy(script: string): string[] {
  const imports = script.matchAll(/^(?:import|export) (?!type )(?:([^;'"]*?) from )?'(\.[^']*)'/gm);
  return [...imports].flatMap(([, names = '', source = '']) => {
    const isTypesOnly = /^{(\s*type [^,]+,?)+\s*}$/.test(names);
    return isTypesOnly ? [] : source;
  });
}
