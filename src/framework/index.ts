import { platform } from '../platform';
import { AssetManager } from './asset-manager';
import { Auth } from './auth';
import { Callback, type CallbackSpec, type Left } from './callback';
import { Config } from './config';
import { DeepLink } from './deep-link';
import { EventNotifier } from './event-notifier';
import { EventReactor } from './event-reactor';
import { FileSystem } from './file-system';
import { LocalStorage } from './local-storage';
import { Logger } from './logger';
import { ModuleLoader } from './module-loader';
import type {
  Answers,
  ConfigTable,
  KeptView,
  Markup,
  Path,
  TemplateId,
  TemplateManager,
  TemplateVars,
  View,
  ViewKey,
  ViewKeys,
  ViewManager,
  ViewName,
  ViewOf,
  ViewOptions,
} from './names';
import { Network, type RequestOptions } from './network';
import { ObjectManager } from './object-manager';
import { PluginRegistry } from './plugin-registry';
import { PromiseManager } from './promise-manager';
import { RemoteUpdater } from './remote-updater';
import * as start from './start';
import { SystemTimer } from './system-timer';
import * as util from './util';

const config: Config = new Config(platform, () => logger);
const logger = new Logger(platform, config);
const storage = new LocalStorage(config, logger);
const events = new EventNotifier(config, logger);
const reactor = new EventReactor(logger);
const network = new Network(platform, config, logger, events);
const auth = new Auth(platform, config, logger, storage, events, network);
const deepLink = new DeepLink(config, logger, storage);
const files = new FileSystem(platform, config, logger);
const assets = new AssetManager(config, logger, storage, files);
const updater = new RemoteUpdater(config, logger, storage, network, files);
const modules = new ModuleLoader(config, logger);
const objects = new ObjectManager(logger);
const plugins = new PluginRegistry(logger);
const systemTimer = new SystemTimer(logger);
const promises = new PromiseManager(config, logger);

/** An operation of a module, free to be handed on without it. */
const of = <M extends object, K extends keyof M>(module: M, name: K): M[K] =>
  (module[name] as CallableFunction).bind(module) as M[K];

function pagePlugin<T>(name: string): T | false {
  const plugin = util.parseNameSpaces(name, logger) as T | null;
  if (plugin) return plugin;
  logger.err(`Framework :: Attempting to call a method on ${name} when it is not defined`);
  return false;
}
const views = () => pagePlugin<ViewManager>('ZEPViewManager');
const templates = () => pagePlugin<TemplateManager>('ZEPTemplateManager');

/** With the staff's switch on, no request shows the loading panel. */
function withLoadingSetting(options: RequestOptions = {}): RequestOptions {
  if (storage.isFlagSet('loading_overlay_off')) options.suppress_load_fn = true;
  return options;
}

/** The one face of the client framework: everything else reaches the modules through it. */
export class Framework {
  window_scale = 1;
  framework_id = 'NOT SET';

  // --- views

  newView<N extends ViewName>(className: N, options?: ViewOptions<N>): ViewOf<N> | false {
    const manager = views();
    return manager && (manager.newView(className, options as object) as ViewOf<N> | false);
  }

  /** One view a key for the life of the page. Options, even an empty record, run its `postInit` again. */
  getPersistentView<K extends ViewKey>(
    key: K,
    className: ViewKeys[K] & ViewName,
    options?: ViewOptions<ViewKeys[K] & ViewName>,
  ): KeptView<K> | false {
    const kept = this.fetchView(key) as View | false;
    if (kept) {
      if (typeof options === 'object' && options !== null) kept.postInit?.(options as never);
      return kept as KeptView<K>;
    }
    const made = this.newView(className, options as never) as View | false;
    if (made) this.registerPersistentView(made, key);
    return made as KeptView<K> | false;
  }

  registerPersistentView(view: View, key: ViewKey): void {
    const manager = views();
    if (manager) manager.registerPersistentView(view, key);
  }

  fetchView<K extends ViewKey>(key: K): KeptView<K> | false {
    const manager = views();
    return manager && (manager.fetchView(key) as KeptView<K> | false);
  }

  setViewAsActive(view: View, args?: unknown): void {
    const manager = views();
    if (manager) manager.setViewAsActive(view, args);
  }

  setViewAsActiveWithFunction(view: View, operationName: string, args?: unknown): void {
    logger.log(`Framework :: Setting view as active and calling function ${operationName}`);
    const manager = views();
    if (manager) manager.setViewAsActiveWithFunction(view, operationName, args);
  }

  // --- templates

  /** The markup of a template. A missing template gives the empty text. */
  html(templateId: TemplateId, vars?: TemplateVars): Markup {
    const manager = templates();
    return manager ? manager.html(templateId, vars) : ('' as Markup);
  }

  setBaseTemplateVariableObject(variables: object): void {
    const manager = templates();
    if (manager) manager.setBaseTemplateVariableObject(variables);
  }

  getBaseTemplateVariableObject(): object | false | undefined {
    const manager = templates();
    return manager ? manager.getBaseTemplateVariableObject() : undefined;
  }

  // --- shared objects, plug-ins and modules

  fetchObject = of(objects, 'fetch');
  newObject = of(objects, 'create');
  storeObject = of(objects, 'store');
  resetObjects = of(objects, 'reset');
  deleteObject = of(objects, 'deleteObject');
  plugin = of(modules, 'plugin');
  qPlugin = of(modules, 'qPlugin');
  isModuleRegistered = of(modules, 'isModuleRegistered');
  isModuleLoaded = of(modules, 'isModuleLoaded');
  fetchModule = of(modules, 'fetchModule');
  fetchModuleByName = of(modules, 'fetchModuleByName');
  deleteModules = of(modules, 'deleteModules');
  qLoadOptionalModules = of(modules, 'qLoadOptionalModules');
  registerPlugin = of(plugins, 'registerPlugin');
  getPlugin = of(plugins, 'getPlugin');
  pluginExists = of(plugins, 'pluginExists');

  // --- configuration, logging and utilities

  config = of(config, 'fetch');
  allConfig = of(config, 'fetchAll');
  setConfig = of(config, 'setValue');
  currentTarget = of(config, 'target');
  extendConfigValues = of(config, 'extendConfigValues');
  loadConfigValues = of(config, 'loadConfigValues');
  isNativeApp = (): boolean => config.target() !== 'web';

  log = (message: unknown): void => logger.log(message);
  warn = of(logger, 'warn');
  err = of(logger, 'err');
  info = of(logger, 'info');
  activeMonitor = of(logger, 'activeMonitor');
  generateID = util.generateID;
  parseNameSpaces = (dottedName: string): unknown => util.parseNameSpaces(dottedName, logger);
  startTimer = of(systemTimer, 'startTimer');
  stopTimer = of(systemTimer, 'stopTimer');
  setTimerDebugStatus = of(systemTimer, 'setDebugStatus');
  registerPromise = of(promises, 'register');
  resolve = of(promises, 'resolve');
  reject = of(promises, 'reject');

  // --- events

  subscribe = of(events, 'subscribe');
  unsubscribe = of(events, 'unsubscribe');
  notify = of(events, 'notify');
  listenFor = of(reactor, 'listenFor');
  stopListenFor = of(reactor, 'stopListenFor');
  trigger = of(reactor, 'trigger');

  fetchSubscibers(): ReturnType<EventNotifier['fetchSubscibers']> | undefined {
    if (config.fetchAll().env === 'dev') return events.fetchSubscibers();
    logger.warn('Framework :: Attempting to call fetchSubscibers in the Production Environment');
    return undefined;
  }

  newCallback<S extends object, Args extends unknown[], Given extends Partial<Args>>(
    spec: CallbackSpec<S, Args, Given>,
  ): Callback<Left<Args, Given>> {
    if (typeof spec?.scope === 'object' && spec.scope) (spec.scope as { framework?: object }).framework = this;
    return new Callback(spec, logger);
  }

  appActivatingCallback = (): void => events.notify('app_activating', 'system');
  appResigningCallback = (): void => events.notify('app_resigning', 'system');
  appAttributionLoaded = (): void => events.notify('app_attribution_loaded', 'system');
  keyboardWillShow = (height: number): void => events.notify('keyboard_will_show', 'system', { height });
  keyboardDidHide = (): void => events.notify('keyboard_did_hide', 'system');

  // --- requests

  qAjaxRequest = ((path: Path, options?: RequestOptions) =>
    network.qAjaxRequest(path, withLoadingSetting(options))) as Network['qAjaxRequest'];

  ajaxRequestWithCallback<P extends Path>(
    path: P,
    options: RequestOptions | undefined,
    successCallback: Callback<[answer: Answers[P]]>,
    errorCallback?: Callback,
  ): void {
    network.ajaxRequestWithCallback(path, withLoadingSetting(options), successCallback, errorCallback);
  }

  qProcessRequestQueue = of(network, 'qProcessQueue');
  resumeRequestQueue = of(network, 'resumeQueue');
  isNetworkUnlocked = of(network, 'isNetworkUnlocked');
  getLastRequestID = of(network, 'getLastRequestID');
  setNetworkDebugStatus = of(network, 'setNetworkDebugStatus');
  initializeVariables = of(network, 'initializeVariables');
  setLoadingFunction = of(network, 'setLoadingFunction');
  setLoadedFunction = of(network, 'setLoadedFunction');
  setURLModificationFn = of(network, 'setURLModificationFn');
  setDataObjectModificationFn = of(network, 'setDataObjectModificationFn');
  setResponseCallbackFn = of(network, 'setResponseCallbackFn');
  setApplicationSleepStatusFn = of(network, 'setApplicationSleepStatusFn');

  // --- sign-in

  qCheckAuthStatus = of(auth, 'qCheckAuthStatus');
  qInitFB = of(auth, 'qInitFB');
  qAuthFB = of(auth, 'qAuthFB');
  qAuthGoogle = of(auth, 'qAuthGoogle');
  qAuthApple = of(auth, 'qAuthApple');
  qAuthAmazon = of(auth, 'qAuthAmazon');
  qAuthAnon = of(auth, 'qAuthAnon');
  qAuthSaved = of(auth, 'qAuthSaved');
  qAuthPass = of(auth, 'qAuthPass');
  qLogout = of(auth, 'qLogout');
  qWriteKeyChainEntry = of(auth, 'qWriteKeyChainEntry');
  isAuthenticated = of(auth, 'isAuthenticated');
  getNetwork = of(auth, 'getNetwork');
  getAccessToken = of(auth, 'getAccessToken');
  getAuthSecret = of(auth, 'getAuthSecret');
  getSignedRequest = of(auth, 'getSignedRequest');
  refreshSignedRequest = of(auth, 'refreshSignedRequest');

  // --- storage, links and files

  getObject = of(storage, 'getObject');
  getString = (key: string): string | false => storage.getString(key);
  // The forwards pass no priority: every write from outside counts as "default".
  writeString = (key: string, value: string): boolean => storage.writeString(key, value);
  writeObject = (key: string, value: object): boolean => storage.writeObject(key, value);
  writeInteger = (key: string, value: number | string): boolean => storage.writeInteger(key, value);
  setFlag = (key: string, value?: unknown): boolean => storage.setFlag(key, value);
  getInteger = of(storage, 'getInteger');
  isFlagSet = of(storage, 'isFlagSet');
  getCounterValue = of(storage, 'getCounterValue');
  incrementCounter = of(storage, 'incrementCounter');
  deleteItem = of(storage, 'deleteItem');
  watchLocalStorage = of(storage, 'watchLocalStorage');
  clearLocalStorage = of(storage, 'clear');
  fillLocalStorage = of(storage, 'fill');
  isInPrivateMode = (): boolean => !storage.canAccessLocalStorage();

  checkDeepLink = of(deepLink, 'checkDeepLink');
  getDeepLinkArray = of(deepLink, 'getDeepLinkArray');
  getDeepLinkParams = of(deepLink, 'getDeepLinkParams');
  clearDeepLink = of(deepLink, 'clearDeepLink');
  qInitFileSystem = of(files, 'qInitFileSystem');
  qReadDirectory = of(files, 'qReadDirectory');
  qReadFile = of(files, 'qReadFile');
  getApplicationRootPath = of(files, 'getApplicationRootPath');
  qLinkAssetFiles = of(assets, 'qLinkAssetFiles');
  qUpdate = of(updater, 'qUpdate');

  // --- boot, connection and device time

  qInit = (appConfig: ConfigTable): Promise<true> => start.qInit(this, appConfig);
  qCheckConnection = (): Promise<true> => start.qCheckConnection(this);
  isConnected = (): boolean => start.isConnected(platform);
  setActivityIndicator = start.setActivityIndicator;
  qGetLocalTime = () => start.qGetLocalTime(platform);
  qGetLocalTimezone = () => start.qGetLocalTimezone(platform);

  // --- web pages, test groups, the device

  /** Opens the address in the in-app browser, or in a window of the web view's own. */
  openWebPage(url: string, target = '_system', options = 'location=yes'): void {
    logger.log(`Framework :: Opening URL [ ${url} ]`);
    const address = encodeAddress(url);
    if (platform.inAppBrowser) platform.inAppBrowser.open(address, target, options);
    else window.open(address, target, options);
  }

  /** The player's group of a test, drawn at random once and kept while that group is active. */
  assignRandomABGroup(testKey: string): string | false {
    const tests = config.fetchAll().ab_testing as Record<string, { active_groups?: string[] }> | undefined;
    const groups = tests?.[testKey]?.active_groups ?? [];
    const stored = this.getAssignedABGroup(testKey);
    if (stored && groups.includes(stored)) return stored;
    const drawn = groups[Math.floor(Math.random() * groups.length)];
    if (drawn === undefined) return false;
    storage.writeString(`${testKey}_group`, drawn);
    return drawn;
  }

  getAssignedABGroup = (testKey: string): string | false => storage.getString(`${testKey}_group`);

  getDeviceModel = (): string | false => platform.device?.model ?? false;
  getDeviceVersion = (): string | false => platform.device?.version ?? false;
  getDeviceOSAndVersion(): string | false {
    const { device } = platform;
    return device ? `${device.platform} ${device.version}` : false;
  }

  setDeviceScale(scale: number): void {
    this.window_scale = scale;
    logger.log(`Framework :: Setting the device scale to ${scale}`);
  }

  getDeviceScale(): number {
    logger.log(`Framework :: Fetching the device scale ${this.window_scale}`);
    return this.window_scale;
  }

  setFrameworkID(id: string): void {
    this.framework_id = id;
  }
}

export const framework = new Framework();

/** Encodes what an address can't hold, and leaves the escapes that it already has. */
function encodeAddress(url: string): string {
  return encodeURI(url).replace(/%25([0-9a-f]{2})/gi, '%$1');
}
