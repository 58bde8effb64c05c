import { platform } from '../platform';
import { AssetManager } from './asset-manager';
import { Auth } from './auth';
import { Callback, type CallbackOptions, type RemainingArgs } from './callback';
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

/** Returns a module's method, bound to the module so that it works when called on its own. */
const bound = <M extends object, K extends keyof M>(module: M, name: K): M[K] =>
  (module[name] as CallableFunction).bind(module) as M[K];

/** The framework's public interface: the game reaches all framework modules through it. */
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

  /** Returns the view kept under a key, or creates it. If options are given, even empty ones, `postInit` runs again. */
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

  /** Returns a template's markup, or an empty string if the template is missing. */
  html<T extends TemplateId>(templateId: T, vars?: TemplateVars<T>): Markup {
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

  fetchObject = bound(this.objects, 'fetch');
  newObject = bound(this.objects, 'create');
  storeObject = bound(this.objects, 'store');
  resetObjects = bound(this.objects, 'reset');
  deleteObject = bound(this.objects, 'deleteObject');
  plugin = bound(this.modules, 'plugin');
  qPlugin = bound(this.modules, 'qPlugin');
  isModuleRegistered = bound(this.modules, 'isModuleRegistered');
  isModuleLoaded = bound(this.modules, 'isModuleLoaded');
  fetchModule = bound(this.modules, 'fetchModule');
  fetchModuleByName = bound(this.modules, 'fetchModuleByName');
  deleteModules = bound(this.modules, 'deleteModules');
  qLoadOptionalModules = bound(this.modules, 'qLoadOptionalModules');
  registerPlugin = bound(this.plugins, 'registerPlugin');
  getPlugin = bound(this.plugins, 'getPlugin');
  pluginExists = bound(this.plugins, 'pluginExists');

  // --- configuration, logging and utilities

  config = bound(this.settings, 'fetch');
  allConfig = bound(this.settings, 'fetchAll');
  setConfig = bound(this.settings, 'setValue');
  currentTarget = bound(this.settings, 'target');
  extendConfigValues = bound(this.settings, 'extendConfigValues');
  loadConfigValues = bound(this.settings, 'loadConfigValues');
  isNativeApp = (): boolean => this.settings.target() !== 'web';

  log = (message: unknown): void => this.logger.log(message);
  warn = bound(this.logger, 'warn');
  err = bound(this.logger, 'err');
  info = bound(this.logger, 'info');
  activeMonitor = bound(this.logger, 'activeMonitor');
  generateID = util.generateID;
  parseNameSpaces = (dottedName: string): unknown => util.parseNameSpaces(dottedName, this.logger);
  startTimer = bound(this.systemTimer, 'startTimer');
  stopTimer = bound(this.systemTimer, 'stopTimer');
  setTimerDebugStatus = bound(this.systemTimer, 'setDebugStatus');
  registerPromise = bound(this.promises, 'register');
  resolve = bound(this.promises, 'resolve');
  reject = bound(this.promises, 'reject');

  // --- events

  subscribe = bound(this.events, 'subscribe');
  unsubscribe = bound(this.events, 'unsubscribe');
  notify = bound(this.events, 'notify');
  listenFor = bound(this.reactor, 'listenFor');
  stopListenFor = bound(this.reactor, 'stopListenFor');
  trigger = bound(this.reactor, 'trigger');

  fetchSubscibers(): ReturnType<EventNotifier['fetchSubscibers']> | undefined {
    if (this.settings.fetchAll().env === 'dev') return this.events.fetchSubscibers();
    this.logger.warn('Framework :: Attempting to call fetchSubscibers in the Production Environment');
    return undefined;
  }

  newCallback<S extends object, Args extends unknown[], Given extends Partial<Args>>(
    options: CallbackOptions<S, Args, Given>,
  ): Callback<RemainingArgs<Args, Given>> {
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

  qProcessRequestQueue = bound(this.network, 'qProcessQueue');
  resumeRequestQueue = bound(this.network, 'resumeQueue');
  abandonRequests = bound(this.network, 'abandonRequests');
  isNetworkUnlocked = bound(this.network, 'isNetworkUnlocked');
  stopWaiting = bound(this.network, 'stopWaiting');
  getLastRequestID = bound(this.network, 'getLastRequestID');
  setNetworkDebugStatus = bound(this.network, 'setNetworkDebugStatus');
  initializeVariables = bound(this.network, 'initializeVariables');
  setLoadingFunction = bound(this.network, 'setLoadingFunction');
  setLoadedFunction = bound(this.network, 'setLoadedFunction');
  setURLModificationFn = bound(this.network, 'setURLModificationFn');
  setDataObjectModificationFn = bound(this.network, 'setDataObjectModificationFn');
  setResponseCallbackFn = bound(this.network, 'setResponseCallbackFn');
  setApplicationSleepStatusFn = bound(this.network, 'setApplicationSleepStatusFn');

  // --- sign-in

  qCheckAuthStatus = bound(this.auth, 'qCheckAuthStatus');
  qInitFB = bound(this.auth, 'qInitFB');
  qAuthFB = bound(this.auth, 'qAuthFB');
  qAuthGoogle = bound(this.auth, 'qAuthGoogle');
  qAuthApple = bound(this.auth, 'qAuthApple');
  qAuthAmazon = bound(this.auth, 'qAuthAmazon');
  qAuthAnon = bound(this.auth, 'qAuthAnon');
  qAuthSaved = bound(this.auth, 'qAuthSaved');
  qAuthPass = bound(this.auth, 'qAuthPass');
  qLogout = bound(this.auth, 'qLogout');
  qWriteKeyChainEntry = bound(this.auth, 'qWriteKeyChainEntry');
  isAuthenticated = bound(this.auth, 'isAuthenticated');
  getNetwork = bound(this.auth, 'getNetwork');
  getAccessToken = bound(this.auth, 'getAccessToken');
  getAuthSecret = bound(this.auth, 'getAuthSecret');
  getSignedRequest = bound(this.auth, 'getSignedRequest');
  refreshSignedRequest = bound(this.auth, 'refreshSignedRequest');

  // --- storage, links and files

  getObject = bound(this.storage, 'getObject');
  getString = (key: string): string | false => this.storage.getString(key);
  // The game can't choose a priority: all that it stores has the priority "default".
  writeString = (key: string, value: string): boolean => this.storage.writeString(key, value);
  writeObject = (key: string, value: object): boolean => this.storage.writeObject(key, value);
  writeInteger = (key: string, value: number | string): boolean => this.storage.writeInteger(key, value);
  setFlag = (key: string, value?: unknown): boolean => this.storage.setFlag(key, value);
  getInteger = bound(this.storage, 'getInteger');
  isFlagSet = bound(this.storage, 'isFlagSet');
  getCounterValue = bound(this.storage, 'getCounterValue');
  incrementCounter = bound(this.storage, 'incrementCounter');
  deleteItem = bound(this.storage, 'deleteItem');
  watchLocalStorage = bound(this.storage, 'watchLocalStorage');
  clearLocalStorage = bound(this.storage, 'clear');
  fillLocalStorage = bound(this.storage, 'fill');
  isInPrivateMode = (): boolean => !this.storage.canAccessLocalStorage();

  checkDeepLink = bound(this.deepLink, 'checkDeepLink');
  getDeepLinkArray = bound(this.deepLink, 'getDeepLinkArray');
  getDeepLinkParams = bound(this.deepLink, 'getDeepLinkParams');
  clearDeepLink = bound(this.deepLink, 'clearDeepLink');
  qInitFileSystem = bound(this.files, 'qInitFileSystem');
  qReadDirectory = bound(this.files, 'qReadDirectory');
  qReadFile = bound(this.files, 'qReadFile');
  getApplicationRootPath = bound(this.files, 'getApplicationRootPath');
  qLinkAssetFiles = bound(this.assets, 'qLinkAssetFiles');
  qUpdate = bound(this.updater, 'qUpdate');

  // --- boot, connection and device time

  qInit = (appConfig: ConfigTable): Promise<true> => start.qInit(this, appConfig);
  qCheckConnection = (): Promise<true> => start.qCheckConnection(this);
  isConnected = (): boolean => start.isConnected(platform);
  setActivityIndicator = start.setActivityIndicator;
  qGetLocalTime = () => start.qGetLocalTime(platform);
  qGetLocalTimezone = () => start.qGetLocalTimezone(platform);

  // --- web pages, test groups, the device

  /** Opens the address in the in-app browser if the device has one, or else in a new window. */
  openWebPage(url: string, target = '_system', options = 'location=yes'): void {
    this.logger.log(`Framework :: Opening URL [ ${url} ]`);
    const address = encodeAddress(url);
    if (platform.inAppBrowser) platform.inAppBrowser.open(address, target, options);
    else window.open(address, target, options);
  }

  /** Returns the player's group in an A/B test. It is drawn at random, and kept as long as that group is active. */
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

  /** Hides the loading panel for all requests if a staff member has turned it off. */
  private withLoadingSetting(options: RequestOptions = {}): RequestOptions {
    if (this.storage.isFlagSet('loading_overlay_off')) options.suppress_load_fn = true;
    return options;
  }
}

/** Encodes characters that addresses can't contain. Existing percent escapes stay as they are. */
function encodeAddress(url: string): string {
  return encodeURI(url).replace(/%25([0-9a-f]{2})/gi, '%$1');
}
