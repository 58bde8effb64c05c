import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './content';
import { Mistake } from './mistakes';

const LOCAL = join(ROOT, 'settings.json');
type Settings = typeof import('../settings.json');

/** Returns the settings in the file that SETTINGS names, or the local ones. */
export function chosenSettings(): Settings {
  const local: Settings = JSON.parse(readFileSync(LOCAL, 'utf8'));
  const { SETTINGS } = process.env;
  if (!SETTINGS) return local;
  const chosen = read(SETTINGS);
  const missing = missingSettings(local, chosen);
  if (missing.length) throw new Mistake(`${SETTINGS} lacks ${missing.join(', ')}: settings.json shows their form.`);
  return chosen;
}

function read(file: string): Settings {
  try {
    return JSON.parse(readFileSync(resolve(ROOT, file), 'utf8'));
  } catch (error) {
    const reason = error instanceof SyntaxError ? `isn't valid JSON (${error.message})` : "can't be read";
    throw new Mistake(`${file} ${reason}: SETTINGS must name a file in the form of settings.json.`);
  }
}

/** Returns the names of settings that are missing in `given`, or have another type there. */
export function missingSettings(wanted: object, given: unknown): string[] {
  return Object.entries(wanted).flatMap(([key, value]) => {
    const other = (given as Record<string, unknown>)[key];
    if (other === null || typeof other !== typeof value) return [key];
    return typeof value === 'object' ? missingSettings(value, other).map((inner) => `${key}.${inner}`) : [];
  });
}

/** Builds the client with the chosen settings instead of the local ones. */
export const settings: Plugin = {
  name: 'settings',
  enforce: 'pre',
  load(id) {
    return id === LOCAL ? JSON.stringify(chosenSettings()) : null;
  },
};
