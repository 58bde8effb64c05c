// Types for the names that the framework looks up at run time, so that the compiler can check them.
//
// The framework itself knows no classes, templates or texts of the game. The game adds them to the interfaces below,
// next to where each is defined:
//
//   declare module '../../framework/names' {
//     interface ViewKeys { quest_view: 'QuestView' }
//   }

import type { Framework } from './index';

/** The game script's global objects, by name: views, models, plug-ins and tables. */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface PageNames {}

/** All template ids, each with the names of the variables that the template reads. */
// biome-ignore lint/suspicious/noEmptyInterface: the build fills it
export interface Templates {}
export type TemplateId = keyof Templates & string;
/** A template's variables. The compiler refuses an object literal with any others, because nobody would see them. */
export type VarsOf<T extends TemplateId> = { [Name in Templates[T]]?: unknown };

/** All sections of the language table, each with the keys of its texts. */
// biome-ignore lint/suspicious/noEmptyInterface: the build fills it
export interface Texts {}
export type Section = keyof Texts & string;
export type TextKey = { [S in Section]: `${S}.${Texts[S] & string}` }[Section];

/**
 * HTML that can be inserted into the page. Only templates and the sanitizer create it: texts from the server or from
 * players are plain strings.
 */
export type Markup = string & { readonly isMarkup: true };

// --- views -----------------------------------------------------------------

/** The parts of a view that the view manager uses. Views inherit them from `ZEPView`. */
export interface View {
  view_id: string | null;
  view_name: string | null;
  framework: Framework | null;
  cleaned: boolean;
  clean(): void;
  postInit?(options: never): void;
}

type InstanceOf<N extends keyof PageNames> = PageNames[N] extends new () => infer T ? T : never;
type OptionsOf<T> = T extends { postInit(options: infer O): void } ? O : Record<string, never>;

export type ClassName = {
  [N in keyof PageNames & string]: PageNames[N] extends new () => object ? N : never;
}[keyof PageNames & string];
export type ViewName = {
  [N in keyof PageNames & string]: PageNames[N] extends new () => View ? N : never;
}[keyof PageNames & string];
export type ObjectOf<N extends ClassName> = InstanceOf<N>;
export type ViewOf<N extends ViewName> = InstanceOf<N>;
export type ViewOptions<N extends ViewName> = OptionsOf<InstanceOf<N>>;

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

/** The merged configuration tables. Optional entries may be missing and are then read as false. */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface ConfigTables {}

type Table = Record<string, unknown>;
type Paths<T> = T extends readonly unknown[] | ((...args: never) => unknown)
  ? never
  : { [K in keyof T & string]: K | `${K}.${Paths<NonNullable<T[K]>>}` }[keyof T & string];
type ValueAt<T, P extends string> = P extends `${infer Head}.${infer Rest}`
  ? Head extends keyof T
    ? ValueAt<NonNullable<T[Head]>, Rest> | (undefined extends T[Head] ? undefined : never)
    : never
  : P extends keyof T
    ? T[P]
    : never;

/** "badge.poll_interval" is `poll_interval` in `badge_settings`. A key without a dot is a top-level entry. */
export type ConfigKey =
  | (keyof ConfigTables & string)
  | {
      [G in keyof ConfigTables & string]: G extends `${infer Name}_settings`
        ? `${Name}.${Paths<NonNullable<ConfigTables[G]>>}`
        : never;
    }[keyof ConfigTables & string];
type Entry<K extends string> = K extends `${infer Group}.${infer Path}`
  ? ValueAt<ConfigTables, `${Group}_settings.${Path}`>
  : K extends keyof ConfigTables
    ? ConfigTables[K]
    : never;
export type ConfigValue<K extends ConfigKey> =
  undefined extends Entry<K> ? Exclude<Entry<K>, undefined> | false : Entry<K>;
export type ConfigTable = Partial<ConfigTables> & Table;

// --- requests ----------------------------------------------------------------

/**
 * The game server's answers, by path. Each feature adds its own. A path can also be a pattern:
 *   interface Answers { 'load_quest/': QuestList; [path: `do_quest/${number}`]: QuestResult }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the game fills it
export interface Answers {}
export type Path = keyof Answers & string;

// --- plug-ins that the framework itself calls --------------------------------

export interface ViewManager {
  newView(className: string, options?: object): View | false;
  registerPersistentView(view: View, key: string): void;
  fetchView(key: string): View | false;
  setViewAsActive(view: View, args?: unknown): void;
  setViewAsActiveWithFunction(view: View, operationName: string, args?: unknown): void;
}

/** Template variables. In a list, later objects override earlier ones. `false` (from a missing plug-in) is ignored. */
export type TemplateVars<T extends TemplateId = TemplateId> = VarsOf<T> | false | readonly (object | false)[];

export interface TemplateManager {
  html(templateId: string, vars?: TemplateVars): Markup;
  setBaseTemplateVariableObject(variables: object): void;
  getBaseTemplateVariableObject(): object | false;
}
