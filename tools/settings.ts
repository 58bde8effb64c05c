import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './content';
import { Mistake } from './mistakes';

const LOCAL = join(ROOT, 'settings.json');
type Settings = typeof import('../settings.json');

/** Those of the file named in SETTINGS, or the local ones. */
export function chosenSettings(): Settings {
  const local: Settings = JSON.parse(readFileSync(LOCAL, 'utf8'));
  const { SETTINGS } = process.env;
  if (!SETTINGS) return local;
  const chosen = read(SETTINGS);
  const missing = lacking(local, chosen);
  if (missing.length) throw new Mistake(`${SETTINGS} lacks ${missing.join(', ')}: settings.json shows their form.`);
  return chosen;
}

function read(file: string): Settings {
  try {
    return JSON.parse(readFileSync(resolve(ROOT, file), 'utf8'));
  } catch (error) {
    const reason = error instanceof SyntaxError ? `is no JSON (${error.message})` : "can't be read";
    throw new Mistake(`${file} ${reason}: SETTINGS must name a file in the form of settings.json.`);
  }
}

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
    return id === LOCAL ? JSON.stringify(chosenSettings()) : null;
  },
};
