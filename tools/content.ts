// Reads the templates, texts and styles that lie beside the code of the game's features.
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { basename, join, relative } from 'node:path';

export const ROOT = join(import.meta.dirname, '..');
const GAME = join(ROOT, 'src/game');
const DESIGN = join(GAME, 'styles');
/** Style sheets that define colours. All others use those of the theme. */
const PALETTES = ['theme.css', 'chat-colors.css'];

export type LanguageTable = Record<string, Record<string, string>>;
export interface Content {
  /** The markup of each template, by its id. */
  templates: Map<string, string>;
  language: LanguageTable;
  /** Paths of the features' style sheets, without those of the shared design in src/game/styles. */
  styles: string[];
}

/** Reads and checks everything. Throws if an id or key is used twice, since one would silently replace the other. */
export async function readContent(): Promise<Content> {
  const files = (await readdir(GAME, { recursive: true })).sort().map((file) => join(GAME, file));
  const templates = new Map<string, string>();
  const language: LanguageTable = {};
  for (const file of files.filter((name) => name.endsWith('.html'))) {
    const id = basename(file, '.html');
    if (templates.has(id)) throw new Error(`two templates are called ${id}`);
    templates.set(id, (await readFile(file, 'utf8')).trim());
  }
  for (const file of files.filter((name) => name.endsWith('texts.en.json'))) {
    for (const [section, texts] of Object.entries(JSON.parse(await readFile(file, 'utf8')) as LanguageTable)) {
      const known = (language[section] ??= {});
      for (const [key, text] of Object.entries(texts)) {
        if (key in known) throw new Error(`two texts are called ${section}.${key}`);
        known[key] = text;
      }
    }
  }
  const unknown = missingTemplates(templates);
  if (unknown.length) throw new Error(`no template is called ${unknown.join(', nor ')}`);
  const missing = missingTexts(templates, language);
  if (missing.length) throw new Error(`no text is called ${missing.join(', nor ')}`);
  const scripts = files.filter((name) => name.endsWith('.ts') && !/\.(test|generated)\.ts$/.test(name));
  const sources = await Promise.all(scripts.map(async (file) => [relative(GAME, file), await readText(file)] as const));
  const unfilled = missingVariables(templates, new Map(sources));
  if (unfilled.length) throw new Error(`no script fills ${unfilled.join(', nor ')}`);
  const unknownIcons = missingIcons(new Map([...templates, ...sources]), await readText(join(DESIGN, 'icons.css')));
  if (unknownIcons.length) throw new Error(`no icon is called ${unknownIcons.join(', nor ')}`);
  const sheets = files.filter((name) => name.endsWith('.css'));
  const styles = sheets.filter((name) => !name.startsWith(DESIGN));
  // The style sheets of the design extend each other's classes, so they count as one.
  const design = await Promise.all(sheets.filter((name) => name.startsWith(DESIGN)).map(readText));
  const duplicates = duplicateNames([design.join('\n'), ...(await Promise.all(styles.map(readText)))]);
  if (duplicates.length) throw new Error(`two style sheets have their own ${duplicates.join(', and ')}`);
  const painted = sheets.filter((name) => !PALETTES.includes(basename(name)));
  const texts = await Promise.all(painted.map(async (file) => [relative(GAME, file), await readText(file)] as const));
  const unknownColours = missingColours(new Map(texts), await readText(join(DESIGN, 'theme.css')));
  if (unknownColours.length) throw new Error(`theme.css has no colour ${unknownColours.join(', nor ')}`);
  return { templates, language, styles };
}

const readText = (file: string): Promise<string> => readFile(file, 'utf8');

/**
 * Returns the classes and animations that more than one style sheet defines. On the page, the last definition would
 * replace the others.
 */
export function duplicateNames(sheets: string[]): string[] {
  const names = sheets.flatMap((sheet) => [...new Set(sheet.match(/^@keyframes [\w-]+|^\.[\w-]+(?= {|,$)/gm))]);
  return names.filter((name, index) => names.indexOf(name) !== index);
}

/** Returns the ids of the templates that a template includes, as in `{{> item_tile_template}}`. */
const includedIn = (html: string): string[] => [...html.matchAll(/{{\s*>\s*([^\s}]+)/g)].map(([, id = '']) => id);

/** Returns the names of the variables that a template reads, without those of the templates that it includes. */
const variablesIn = (html: string): string[] => [
  ...new Set([...html.matchAll(/{{[#^/&{]?\s*([\w-]+)/g)].map(([, name = '']) => name)),
];

/** Returns the templates that others include but that don't exist. */
export function missingTemplates(templates: Content['templates']): string[] {
  return [...templates].flatMap(([id, html]) =>
    includedIn(html).flatMap((included) => (templates.has(included) ? [] : `${included} (${id})`)),
  );
}

/** Returns the variables that templates read but whose names are in no script. The screen would show nothing there. */
export function missingVariables(templates: Content['templates'], scripts: Map<string, string>): string[] {
  const names = new Set([...scripts.values()].flatMap((script) => script.match(/[\w-]+/g) ?? []));
  return [...templates].flatMap(([id, html]) =>
    variablesIn(html)
      .filter((name) => !names.has(name))
      .map((name) => `{{${name}}} (${id})`),
  );
}

/** Returns the texts that templates use but that don't exist. The screen would show nothing in their place. */
export function missingTexts(templates: Content['templates'], language: LanguageTable): string[] {
  const keys = new Set(Object.values(language).flatMap(Object.keys));
  return [...templates].flatMap(([id, html]) =>
    [...html.matchAll(/game_lang\.(global\.)?(\w+)/g)]
      .filter(([, global, key = '']) => (global ? !language.global?.[key] : !keys.has(key)))
      .map(([text]) => `${text} (${id})`),
  );
}

/**
 * Returns the icons that templates and scripts use but `icons.css` doesn't define: they would draw nothing. Names that
 * are put together while the game runs, such as `icon-{{kind}}`, can't be checked.
 */
export function missingIcons(sources: Map<string, string>, iconSheet: string): string[] {
  const names = new Set([...iconSheet.matchAll(/^ {2}([\w-]+): .+;$/gm)].map(([, name]) => name));
  return [...sources].flatMap(([id, source]) =>
    [...source.matchAll(/(?<![\w-])icon-([a-z][\w-]*)(?![\w{$-])/g)]
      .filter(([, name]) => !names.has(name))
      .map(([icon]) => `${icon} (${id})`),
  );
}

/**
 * Returns the colours that style sheets use but the theme doesn't define. Black and white may be written directly, with
 * any opacity.
 */
export function missingColours(sheets: Map<string, string>, theme: string): string[] {
  const names = new Set(theme.match(/--color-[\w-]+(?=:)/g));
  return [...sheets].flatMap(([file, css]) =>
    [...css.matchAll(/#(?!(?:000|fff)[\da-f]?\b)[\da-f]{3,8}\b|--color-[\w-]+/gi)]
      .filter(([colour]) => !names.has(colour))
      .map(([colour]) => `${colour} (${file})`),
  );
}

/** Joins all templates into one file. Each is in a script element, which keeps browsers from parsing its markup. */
export const joinTemplates = (templates: Content['templates']): string =>
  [...templates].map(([id, html]) => `<script type="text/x-mustache" id="${id}">${html}</script>\n`).join('');

/** Returns the type that allows the names, and all variables of the included templates. */
const union = (names: string[], included: string[] = []): string =>
  [...names.map((name) => `'${name}'`), ...included.map((id) => `Templates['${id}']`)].join(' | ') || 'never';

/**
 * Writes types for the ids of templates, their variables and the keys of texts, so that the compiler refuses unknown
 * ones.
 */
export async function writeNames({ templates, language }: Content): Promise<void> {
  const ids = [...templates]
    .map(([id, html]) => `    '${id}': ${union(variablesIn(html), includedIn(html))};\n`)
    .join('');
  const sections = Object.entries(language)
    .map(([section, texts]) => `    ${section}: ${union(Object.keys(texts))};\n`)
    .join('');
  const file = join(GAME, 'names.generated.ts');
  const text = `// Written by the build from the templates and texts.
declare module '../framework/names' {
  interface Templates {
${ids}  }
  interface Texts {
${sections}  }
}
export {};
`;
  await mkdir(GAME, { recursive: true });
  if ((await readFile(file, 'utf8').catch(() => '')) !== text) await writeFile(file, text);
}
