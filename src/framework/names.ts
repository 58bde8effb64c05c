// The names that the framework looks up at run time, checked at compile time.
//
// The framework knows no class, template or text of the game. The game adds its own to the
// interfaces below, from wherever they are defined:
//
//   declare module '../../framework/names' {
//     interface ViewKeys { quest_view: 'QuestView' }
//   }

import type { Framework } from './index';

/** All that the game script publishes on the page, by name: views, models, plug-ins, tables. */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface PageNames {}

/** Every template id. */
// biome-ignore lint/suspicious/noEmptyInterface: the build fills it
export interface Templates {}
export type TemplateId = keyof Templates & string;

/** Every section of the language table, with the names of its texts. */
// biome-ignore lint/suspicious/noEmptyInterface: the build fills it
export interface Texts {}
export type Section = keyof Texts & string;
export type TextKey = { [S in Section]: `${S}.${Texts[S] & string}` }[Section];

/**
 * Text that goes onto the page as it is. Templates make it, and the cleaner of outside texts: what comes from the
 * server or from players is plain text.
 */
export type Markup = string & { readonly isMarkup: true };

// --- views -----------------------------------------------------------------

/** What the view manager needs of a view; `ZEPView` is the one base that has it. */
export interface View {
  view_id: string | null;
  view_name: string | null;
  framework: Framework | null;
  cleaned: boolean;
  clean(): void;
  postInit?(options: never): void;
}

type Made<N extends keyof PageNames> = PageNames[N] extends new () => infer T ? T : never;
type OptionsOf<T> = T extends { postInit(options: infer O): void } ? O : Record<string, never>;

export type ClassName = {
  [N in keyof PageNames & string]: PageNames[N] extends new () => object ? N : never;
}[keyof PageNames & string];
export type ViewName = {
  [N in keyof PageNames & string]: PageNames[N] extends new () => View ? N : never;
}[keyof PageNames & string];
export type ObjectOf<N extends ClassName> = Made<N>;
export type ViewOf<N extends ViewName> = Made<N>;
export type ViewOptions<N extends ViewName> = OptionsOf<Made<N>>;

/** The keys of persistent views, each with the name of its class. */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface ViewKeys {}
export type ViewKey = keyof ViewKeys & string;
export type KeptView<K extends ViewKey> = ViewKeys[K] extends ViewName ? ViewOf<ViewKeys[K]> : never;

/** The keys of shared objects, each with its type. */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface SharedObjects {}
export type ObjectKey = keyof SharedObjects & string;

// --- plug-ins ----------------------------------------------------------------

export type PluginName = Exclude<Extract<keyof PageNames, `ZEP${string}`>, ClassName>;
export type Plugin<P extends PluginName> = PageNames[P];
export type Operation<P extends PluginName> = {
  [O in keyof PageNames[P] & string]: PageNames[P][O] extends (...args: never) => unknown ? O : never;
}[keyof PageNames[P] & string];
export type OperationArgs<P extends PluginName, O extends Operation<P>> = PageNames[P][O] extends (
  ...args: infer A
) => unknown
  ? A
  : never;
export type OperationResult<P extends PluginName, O extends Operation<P>> = PageNames[P][O] extends (
  ...args: never
) => infer R
  ? R
  : never;

// --- configuration -----------------------------------------------------------

/** The merged configuration tables. An optional entry is one that may be missing and then reads false. */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface ConfigTables {}

type Table = Record<string, unknown>;
type Paths<T> = T extends readonly unknown[] | ((...args: never) => unknown)
  ? never
  : { [K in keyof T & string]: K | `${K}.${Paths<NonNullable<T[K]>>}` }[keyof T & string];
type At<T, P extends string> = P extends `${infer Head}.${infer Rest}`
  ? Head extends keyof T
    ? At<NonNullable<T[Head]>, Rest> | (undefined extends T[Head] ? undefined : never)
    : never
  : P extends keyof T
    ? T[P]
    : never;

/** "badge.poll_interval" reads `poll_interval` of `badge_settings`; a key without a dot reads a top-level entry. */
export type ConfigKey =
  | (keyof ConfigTables & string)
  | {
      [G in keyof ConfigTables & string]: G extends `${infer Name}_settings`
        ? `${Name}.${Paths<NonNullable<ConfigTables[G]>>}`
        : never;
    }[keyof ConfigTables & string];
type Entry<K extends string> = K extends `${infer Group}.${infer Path}`
  ? At<ConfigTables, `${Group}_settings.${Path}`>
  : K extends keyof ConfigTables
    ? ConfigTables[K]
    : never;
export type ConfigValue<K extends ConfigKey> =
  undefined extends Entry<K> ? Exclude<Entry<K>, undefined> | false : Entry<K>;
export type ConfigTable = Partial<ConfigTables> & Table;

// --- requests ----------------------------------------------------------------

/**
 * What the game server answers, by path. Each feature adds its own, patterns included:
 *   interface Answers { 'load_quest/': QuestList; [path: `do_quest/${number}`]: QuestResult }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface Answers {}
export type Path = keyof Answers & string;

// --- the two plug-ins that the framework object itself calls ----------------------

export interface ViewManager {
  newView(className: string, options?: object): View | false;
  registerPersistentView(view: View, key: string): void;
  fetchView(key: string): View | false;
  setViewAsActive(view: View, args?: unknown): void;
  setViewAsActiveWithFunction(view: View, operationName: string, args?: unknown): void;
}

/** One record, or several of which the last wins. False, the answer of an absent plug-in, adds nothing. */
export type TemplateVars = object | false | readonly (object | false)[];

export interface TemplateManager {
  html(templateId: string, vars?: TemplateVars): Markup;
  setBaseTemplateVariableObject(variables: object): void;
  getBaseTemplateVariableObject(): object | false;
}
