import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './content';

const LOCAL = join(ROOT, 'settings.json');
const read = (file: string): typeof import('../settings.json') => JSON.parse(readFileSync(file, 'utf8'));

/** Those of the file named in SETTINGS, or the local ones. */
export const chosenSettings = () => read(resolve(ROOT, process.env.SETTINGS ?? LOCAL));

/** The settings that one file has and another lacks, or has as another kind of value. */
export function lacking(wanted: object, given: unknown): string[] {
  return Object.entries(wanted).flatMap(([key, value]) => {
    const other = (given as Record<string, unknown>)[key];
    if (other === null || typeof other !== typeof value) return [key];
    return typeof value === 'object' ? lacking(value, other).map((inner) => `${key}.${inner}`) : [];
  });
}

/** Puts the chosen settings in the place of the local ones. */
export const settings: Plugin = {
  name: 'settings',
  enforce: 'pre',
  load(id) {
    const { SETTINGS } = process.env;
    if (id !== LOCAL || !SETTINGS) return null;
    const chosen = chosenSettings();
    const missing = lacking(read(LOCAL), chosen);
    if (missing.length) this.error(`${SETTINGS} lacks ${missing.join(', ')}`);
    return JSON.stringify(chosen);
  },
};
