import { platform } from '../platform';
import { AssetManager } from './asset-manager';
import { Auth } from './auth';
import { Callback, type CallbackOptions, type Left } from './callback';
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

/** An operation of a module, free to be handed on without it. */
const of = <M extends object, K extends keyof M>(module: M, name: K): M[K] =>
  (module[name] as CallableFunction).bind(module) as M[K];

/** The one face of the client framework: everything else reaches the modules through it. */
export class Framework {
  private readonly settings: Config = new Config(platform, () => this.logger);
  private readonly logger = new Logger(platform, this.settings);
  private readonly storage = new LocalStorage(this.settings, this.logger);
  private readonly events = new EventNotifier(this.settings, this.logger);
  private readonly reactor = new EventReactor(this.logger);
  private readonly network = new Network(platform, this.settings, this.logger, this.events);
  private readonly auth = new Auth(platform, this.settings, this.logger, this.storage, this.events, this.network);
  private readonly deepLink = new DeepLink(this.settings, this.logger, this.storage);
  private readonly files = new FileSystem(platform, this.settings, this.logger);
  private readonly assets = new AssetManager(this.settings, this.logger, this.storage, this.files);
  private readonly updater = new RemoteUpdater(this.settings, this.logger, this.storage, this.network, this.files);
  private readonly modules = new ModuleLoader(this.settings, this.logger);
  private readonly objects = new ObjectManager(this.logger);
  private readonly plugins = new PluginRegistry(this.logger);
  private readonly systemTimer = new SystemTimer(this.logger);
  private readonly promises = new PromiseManager(this.settings, this.logger);

  window_scale = 1;
  framework_id = 'NOT SET';

  // --- views

  newView<N extends ViewName>(className: N, options?: ViewOptions<N>): ViewOf<N> | false {
    const manager = this.views();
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
    const manager = this.views();
    if (manager) manager.registerPersistentView(view, key);
  }

  fetchView<K extends ViewKey>(key: K): KeptView<K> | false {
    const manager = this.views();
    return manager && (manager.fetchView(key) as KeptView<K> | false);
  }

  setViewAsActive(view: View, args?: unknown): void {
    const manager = this.views();
    if (manager) manager.setViewAsActive(view, args);
  }

  setViewAsActiveWithFunction(view: View, operationName: string, args?: unknown): void {
    this.logger.log(`Framework :: Setting view as active and calling function ${operationName}`);
    const manager = this.views();
    if (manager) manager.setViewAsActiveWithFunction(view, operationName, args);
  }

  // --- templates

  /** The markup of a template. A missing template gives the empty text. */
  html(templateId: TemplateId, vars?: TemplateVars): Markup {
    const manager = this.templates();
    return manager ? manager.html(templateId, vars) : ('' as Markup);
  }

  setBaseTemplateVariableObject(variables: object): void {
    const manager = this.templates();
    if (manager) manager.setBaseTemplateVariableObject(variables);
  }

  getBaseTemplateVariableObject(): object | false | undefined {
    const manager = this.templates();
    return manager ? manager.getBaseTemplateVariableObject() : undefined;
  }

  // --- shared objects, plug-ins and modules

  fetchObject = of(this.objects, 'fetch');
  newObject = of(this.objects, 'create');
  storeObject = of(this.objects, 'store');
  resetObjects = of(this.objects, 'reset');
  deleteObject = of(this.objects, 'deleteObject');
  plugin = of(this.modules, 'plugin');
  qPlugin = of(this.modules, 'qPlugin');
  isModuleRegistered = of(this.modules, 'isModuleRegistered');
  isModuleLoaded = of(this.modules, 'isModuleLoaded');
  fetchModule = of(this.modules, 'fetchModule');
  fetchModuleByName = of(this.modules, 'fetchModuleByName');
  deleteModules = of(this.modules, 'deleteModules');
  qLoadOptionalModules = of(this.modules, 'qLoadOptionalModules');
  registerPlugin = of(this.plugins, 'registerPlugin');
  getPlugin = of(this.plugins, 'getPlugin');
  pluginExists = of(this.plugins, 'pluginExists');

  // --- configuration, logging and utilities

  config = of(this.settings, 'fetch');
  allConfig = of(this.settings, 'fetchAll');
  setConfig = of(this.settings, 'setValue');
  currentTarget = of(this.settings, 'target');
  extendConfigValues = of(this.settings, 'extendConfigValues');
  loadConfigValues = of(this.settings, 'loadConfigValues');
  isNativeApp = (): boolean => this.settings.target() !== 'web';

  log = (message: unknown): void => this.logger.log(message);
  warn = of(this.logger, 'warn');
  err = of(this.logger, 'err');
  info = of(this.logger, 'info');
  activeMonitor = of(this.logger, 'activeMonitor');
  generateID = util.generateID;
  parseNameSpaces = (dottedName: string): unknown => util.parseNameSpaces(dottedName, this.logger);
  startTimer = of(this.systemTimer, 'startTimer');
  stopTimer = of(this.systemTimer, 'stopTimer');
  setTimerDebugStatus = of(this.systemTimer, 'setDebugStatus');
  registerPromise = of(this.promises, 'register');
  resolve = of(this.promises, 'resolve');
  reject = of(this.promises, 'reject');

  // --- events

  subscribe = of(this.events, 'subscribe');
  unsubscribe = of(this.events, 'unsubscribe');
  notify = of(this.events, 'notify');
  listenFor = of(this.reactor, 'listenFor');
  stopListenFor = of(this.reactor, 'stopListenFor');
  trigger = of(this.reactor, 'trigger');

  fetchSubscibers(): ReturnType<EventNotifier['fetchSubscibers']> | undefined {
    if (this.settings.fetchAll().env === 'dev') return this.events.fetchSubscibers();
    this.logger.warn('Framework :: Attempting to call fetchSubscibers in the Production Environment');
    return undefined;
  }

  newCallback<S extends object, Args extends unknown[], Given extends Partial<Args>>(
    options: CallbackOptions<S, Args, Given>,
  ): Callback<Left<Args, Given>> {
    if (typeof options?.scope === 'object' && options.scope) (options.scope as { framework?: object }).framework = this;
    return new Callback(options, this.logger);
  }

  appActivatingCallback = (): void => this.events.notify('app_activating', 'system');
  appResigningCallback = (): void => this.events.notify('app_resigning', 'system');
  appAttributionLoaded = (): void => this.events.notify('app_attribution_loaded', 'system');
  keyboardWillShow = (height: number): void => this.events.notify('keyboard_will_show', 'system', { height });
  keyboardDidHide = (): void => this.events.notify('keyboard_did_hide', 'system');

  // --- requests

  qAjaxRequest = ((path: Path, options?: RequestOptions) =>
    this.network.qAjaxRequest(path, this.withLoadingSetting(options))) as Network['qAjaxRequest'];

  ajaxRequestWithCallback<P extends Path>(
    path: P,
    options: RequestOptions | undefined,
    successCallback: Callback<[answer: Answers[P]]>,
    errorCallback?: Callback,
  ): void {
    this.network.ajaxRequestWithCallback(path, this.withLoadingSetting(options), successCallback, errorCallback);
  }

  qProcessRequestQueue = of(this.network, 'qProcessQueue');
  resumeRequestQueue = of(this.network, 'resumeQueue');
  abandonRequests = of(this.network, 'abandonRequests');
  isNetworkUnlocked = of(this.network, 'isNetworkUnlocked');
  stopWaiting = of(this.network, 'stopWaiting');
  getLastRequestID = of(this.network, 'getLastRequestID');
  setNetworkDebugStatus = of(this.network, 'setNetworkDebugStatus');
  initializeVariables = of(this.network, 'initializeVariables');
  setLoadingFunction = of(this.network, 'setLoadingFunction');
  setLoadedFunction = of(this.network, 'setLoadedFunction');
  setURLModificationFn = of(this.network, 'setURLModificationFn');
  setDataObjectModificationFn = of(this.network, 'setDataObjectModificationFn');
  setResponseCallbackFn = of(this.network, 'setResponseCallbackFn');
  setApplicationSleepStatusFn = of(this.network, 'setApplicationSleepStatusFn');

  // --- sign-in

  qCheckAuthStatus = of(this.auth, 'qCheckAuthStatus');
  qInitFB = of(this.auth, 'qInitFB');
  qAuthFB = of(this.auth, 'qAuthFB');
  qAuthGoogle = of(this.auth, 'qAuthGoogle');
  qAuthApple = of(this.auth, 'qAuthApple');
  qAuthAmazon = of(this.auth, 'qAuthAmazon');
  qAuthAnon = of(this.auth, 'qAuthAnon');
  qAuthSaved = of(this.auth, 'qAuthSaved');
  qAuthPass = of(this.auth, 'qAuthPass');
  qLogout = of(this.auth, 'qLogout');
  qWriteKeyChainEntry = of(this.auth, 'qWriteKeyChainEntry');
  isAuthenticated = of(this.auth, 'isAuthenticated');
  getNetwork = of(this.auth, 'getNetwork');
  getAccessToken = of(this.auth, 'getAccessToken');
  getAuthSecret = of(this.auth, 'getAuthSecret');
  getSignedRequest = of(this.auth, 'getSignedRequest');
  refreshSignedRequest = of(this.auth, 'refreshSignedRequest');

  // --- storage, links and files

  getObject = of(this.storage, 'getObject');
  getString = (key: string): string | false => this.storage.getString(key);
  // The forwards pass no priority: every write from outside counts as "default".
  writeString = (key: string, value: string): boolean => this.storage.writeString(key, value);
  writeObject = (key: string, value: object): boolean => this.storage.writeObject(key, value);
  writeInteger = (key: string, value: number | string): boolean => this.storage.writeInteger(key, value);
  setFlag = (key: string, value?: unknown): boolean => this.storage.setFlag(key, value);
  getInteger = of(this.storage, 'getInteger');
  isFlagSet = of(this.storage, 'isFlagSet');
  getCounterValue = of(this.storage, 'getCounterValue');
  incrementCounter = of(this.storage, 'incrementCounter');
  deleteItem = of(this.storage, 'deleteItem');
  watchLocalStorage = of(this.storage, 'watchLocalStorage');
  clearLocalStorage = of(this.storage, 'clear');
  fillLocalStorage = of(this.storage, 'fill');
  isInPrivateMode = (): boolean => !this.storage.canAccessLocalStorage();

  checkDeepLink = of(this.deepLink, 'checkDeepLink');
  getDeepLinkArray = of(this.deepLink, 'getDeepLinkArray');
  getDeepLinkParams = of(this.deepLink, 'getDeepLinkParams');
  clearDeepLink = of(this.deepLink, 'clearDeepLink');
  qInitFileSystem = of(this.files, 'qInitFileSystem');
  qReadDirectory = of(this.files, 'qReadDirectory');
  qReadFile = of(this.files, 'qReadFile');
  getApplicationRootPath = of(this.files, 'getApplicationRootPath');
  qLinkAssetFiles = of(this.assets, 'qLinkAssetFiles');
  qUpdate = of(this.updater, 'qUpdate');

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
    this.logger.log(`Framework :: Opening URL [ ${url} ]`);
    const address = encodeAddress(url);
    if (platform.inAppBrowser) platform.inAppBrowser.open(address, target, options);
    else window.open(address, target, options);
  }

  /** The player's group of a test, drawn at random once and kept while that group is active. */
  assignRandomABGroup(testKey: string): string | false {
    const tests = this.settings.fetchAll().ab_testing as Record<string, { active_groups?: string[] }> | undefined;
    const groups = tests?.[testKey]?.active_groups ?? [];
    const stored = this.getAssignedABGroup(testKey);
    if (stored && groups.includes(stored)) return stored;
    const drawn = groups[Math.floor(Math.random() * groups.length)];
    if (drawn === undefined) return false;
    this.storage.writeString(`${testKey}_group`, drawn);
    return drawn;
  }

  getAssignedABGroup = (testKey: string): string | false => this.storage.getString(`${testKey}_group`);

  getDeviceModel = (): string | false => platform.device?.model ?? false;
  getDeviceVersion = (): string | false => platform.device?.version ?? false;
  getDeviceOSAndVersion(): string | false {
    const { device } = platform;
    return device ? `${device.platform} ${device.version}` : false;
  }

  setDeviceScale(scale: number): void {
    this.window_scale = scale;
    this.logger.log(`Framework :: Setting the device scale to ${scale}`);
  }

  getDeviceScale(): number {
    this.logger.log(`Framework :: Fetching the device scale ${this.window_scale}`);
    return this.window_scale;
  }

  setFrameworkID(id: string): void {
    this.framework_id = id;
  }

  private pagePlugin<T>(name: string): T | false {
    const plugin = util.parseNameSpaces(name, this.logger) as T | null;
    if (plugin) return plugin;
    this.logger.err(`Framework :: Attempting to call a method on ${name} when it is not defined`);
    return false;
  }
  private readonly views = () => this.pagePlugin<ViewManager>('ZEPViewManager');
  private readonly templates = () => this.pagePlugin<TemplateManager>('ZEPTemplateManager');

  /** With the staff's switch on, no request shows the loading panel. */
  private withLoadingSetting(options: RequestOptions = {}): RequestOptions {
    if (this.storage.isFlagSet('loading_overlay_off')) options.suppress_load_fn = true;
    return options;
  }
}

/** Encodes what an address can't hold, and leaves the escapes that it already has. */
function encodeAddress(url: string): string {
  return encodeURI(url).replace(/%25([0-9a-f]{2})/gi, '%$1');
}
