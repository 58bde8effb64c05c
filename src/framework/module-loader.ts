import type { Config } from './config';
import type { Framework } from './index';
import type { Logger } from './logger';
import type { Operation, OperationArgs, OperationResult, Plugin, PluginName } from './names';
import { parseNameSpaces } from './util';

const PLUGINS = {
  zep_keyboard: 'ZEPKeyboard',
  zep_attribution: 'ZEPAttribution',
  zep_image_manager: 'ZEPImageManager',
  zep_language: 'ZEPLanguage',
  zep_stats: 'ZEPStats',
  zep_social: 'ZEPSocial',
  zep_template_manager: 'ZEPTemplateManager',
  zep_timer: 'ZEPTimer',
  zep_view_manager: 'ZEPViewManager',
  zep_media: 'ZEPMedia',
  zep_game: 'ZEPGame',
  zep_rating: 'ZEPRating',
  zep_firebase_messaging: 'ZEPFirebaseMessaging',
  zep_firebase_analytics: 'ZEPFirebaseAnalytics',
  zep_facebook: 'ZEPFacebook',
  zep_share: 'ZEPShare',
} as const;
type ModuleKey = keyof typeof PLUGINS;

type PluginObject = {
  qInit?(framework: Framework): PromiseLike<unknown>;
  init?(framework: Framework): unknown;
};

export class ModuleLoader {
  modules: Partial<Record<string, PluginObject>> = {};
  /** The module key of each plug-in, by the plug-in's name. */
  module_names: Partial<Record<string, ModuleKey>> = {};
  framework: Framework | null = null;

  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  /** Starts the configured plug-ins one by one, from the last to the first: each can rely on those listed after it. */
  async qLoadOptionalModules(framework: Framework): Promise<true> {
    this.logger.log('ModuleLoader :: Loading optional modules');
    this.framework = framework;
    const listed = this.config.fetchAll().framework_modules;
    const keys = Array.isArray(listed) ? [...listed].reverse() : [];
    try {
      for (const key of keys) {
        if (Object.hasOwn(PLUGINS, key)) await this.load(key as ModuleKey, framework);
      }
    } catch (reason) {
      this.logger.warn(`ModuleLoader :: Unable to load optional modules [${String(reason)}]`);
      throw 'module_load_error';
    }
    return true;
  }

  plugin<P extends PluginName, O extends Operation<P>>(
    pluginName: P,
    operation: O,
    args?: OperationArgs<P, O>,
  ): OperationResult<P, O> | false {
    const plugin = this.fetchModuleByName(pluginName);
    if (!plugin) return false;
    try {
      return call(plugin, operation, args) as OperationResult<P, O>;
    } catch (error) {
      this.warnOfCall(pluginName, operation, args, error);
      return false;
    }
  }

  async qPlugin<P extends PluginName, O extends Operation<P>>(
    pluginName: P,
    operation: O,
    args?: OperationArgs<P, O>,
  ): Promise<Awaited<OperationResult<P, O>>> {
    const plugin = this.fetchModuleByName(pluginName);
    if (!plugin) throw false;
    try {
      const answer = call(plugin, operation, args) as PromiseLike<Awaited<OperationResult<P, O>>>;
      if (typeof answer?.then !== 'function') throw new TypeError(`${operation} gave no promise`);
      return await answer;
    } catch (error) {
      this.warnOfCall(pluginName, operation, args, error);
      throw error;
    }
  }

  isModuleRegistered(moduleKey: ModuleKey): boolean {
    return this.modules[moduleKey] !== undefined;
  }

  isModuleLoaded(pluginName: PluginName): boolean {
    return this.fetchModuleByName(pluginName) !== false;
  }

  fetchModule(moduleKey: ModuleKey): object | false {
    return this.modules[moduleKey] ?? false;
  }

  fetchModuleByName<P extends PluginName>(pluginName: P): Plugin<P> | false {
    const key = this.module_names[pluginName];
    return ((key && this.modules[key]) as Plugin<P> | undefined) ?? false;
  }

  deleteModules(): void {
    this.logger.log('ModuleLoader :: Deleting Modules');
    this.modules = {};
    this.module_names = {};
  }

  private async load(key: ModuleKey, framework: Framework): Promise<void> {
    const name = PLUGINS[key];
    this.logger.log(`ModuleLoader :: Loading ${name}`);
    try {
      const plugin = parseNameSpaces(name, this.logger) as PluginObject | null;
      if (plugin?.qInit) await plugin.qInit(framework);
      else if (plugin?.init) plugin.init(framework);
      else throw new Error(`${name} is not on the page`);
      this.modules[key] = plugin;
      this.module_names[name] = key;
    } catch (reason) {
      this.logger.warn(`ModuleLoader :: Unable to load ${name}`, reason);
      throw reason;
    }
  }

  private warnOfCall(pluginName: string, operation: string, args: unknown, error: unknown): void {
    this.logger.warn(`ModuleLoader :: Error thrown when trying to call [${operation}] on [${pluginName}]`, {
      args,
      error,
    });
  }
}

function call(plugin: unknown, name: string, args: readonly unknown[] = []): unknown {
  const operation = (plugin as Record<string, unknown>)[name];
  if (typeof operation !== 'function') throw new TypeError(`there is no operation ${name}`);
  return operation.apply(plugin, args);
}
