import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './content';

const LOCAL = join(ROOT, 'settings.json');
const read = (file: string): unknown => JSON.parse(readFileSync(file, 'utf8'));

/** The settings that one file has and another lacks, or has as another kind of value. */
export function lacking(wanted: object, given: unknown): string[] {
  return Object.entries(wanted).flatMap(([key, value]) => {
    const other = (given as Record<string, unknown>)[key];
    if (other === null || typeof other !== typeof value) return [key];
    return typeof value === 'object' ? lacking(value, other).map((inner) => `${key}.${inner}`) : [];
  });
}

/** Puts the file named in SETTINGS in the place of the local settings. */
export const settings: Plugin = {
  name: 'settings',
  enforce: 'pre',
  load(id) {
    const { SETTINGS } = process.env;
    if (id !== LOCAL || !SETTINGS) return null;
    const chosen = read(resolve(ROOT, SETTINGS));
    const missing = lacking(read(LOCAL) as object, chosen);
    if (missing.length) this.error(`${SETTINGS} lacks ${missing.join(', ')}`);
    return JSON.stringify(chosen);
  },
};
