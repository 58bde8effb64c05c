import $ from 'jquery';
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import { GameConfig } from '../config';
import { ZEPLanguage } from '../plugins';
import { keepFocusedFieldVisible } from './device/focused-field';
import { scrollToOpenedSections } from './device/folds';
import { enableMouseScrolling } from './device/mouse-scrolling';
import { hideBrokenPictures } from './device/pictures';
import type { SoundKey } from './device/sound';
import { Router } from './navigation/router';
import type { Orrin } from './orrin';
import { advanceFirstRun } from './session/first-run';
import { player } from './session/player';

const CONNECTION_CHECK_INTERVAL = 3000;

/** Fonts to load early. Otherwise the first screen would be drawn without them and then again. */
const FONTS = ['1em icons', '600 1em "Grenze Gotisch"', '700 1em "Barlow Semi Condensed"'];

/** Elements that make a sound. Disabled buttons get no events: the ones with a lock replace them. */
const ELEMENTS_WITH_SOUND = '.button, .alert-close, .locked, .sunk, .gated-badge';

declare global {
  interface Window {
    /** Called by links in the server's texts: `onclick="return ajax({page: '...'})"`. */
    ajax(link: { page?: string }): false;
  }
}

/** Starts the game, step by step. */
export const start = {
  start(this: Orrin, framework: Framework): void {
    this.init(framework);
  },

  /** Runs all steps. The sign-in status arrives after the last one, which the events for the first start rely on. */
  init(this: Orrin, framework: Framework): void {
    Object.assign(this, {
      framework,
      alt_login_id: false,
      awaits_home: false,
      loading_hold: undefined,
      last_seen: Date.now(),
    });
    logFrameworkReady(this);
    // Forget the last sleep. Otherwise players who leave during the start would trigger a reload when they return.
    framework.deleteItem('hxm_sleep_time');
    framework.extendConfigValues(GameConfig);
    framework.setDeviceScale(window.window_scale);
    platform.crashReports?.setScope({ release: framework.config('version') });
    this.initializeModels();

    this.setDataObjectModificationFn();
    this.setResponseCallbackFn();
    this.setSleepFn();
    this.setTemplateBaseObject();
    Router.init(framework);
    framework.subscribe(this, 'app');
    framework.subscribe(this, 'system');
    platform.textZoom?.usePreferredTextZoom(false);
    setInterval(() => {
      this.toggleConnectionCard(framework.isConnected());
      if (!framework.isNativeApp()) this.detectSleep();
    }, CONNECTION_CHECK_INTERVAL);

    this.checkAltLoginId();
    this.setLoadFunctions();
    this.clearNotificationBadge();
    this.setOpenUrlHandler();
    this.modifyBaseURL();
    this.setupView();
    this.initializeSettings();
    this.bindButtons();
    this.ignoreHastyTaps();
    enableMouseScrolling();
    scrollToOpenedSections();
    keepFocusedFieldVisible();
    hideBrokenPictures();
    handleLinks();
    this.setStartupLocalTime();
    this.setStartupLocalTimezone();
    if (framework.isNativeApp()) this.bindSoftKeys();
    this.preloadAudio();
    logApplicationReady(this);
  },

  initializeModels(this: Orrin): void {
    const { framework } = this;
    player().framework = framework;
    for (const [key, name] of MODELS) {
      const model = framework.fetchObject(key, name);
      if (model) model.init(framework);
    }
  },

  initializeSettings(this: Orrin): void {
    const { framework } = this;
    const settings = framework.fetchObject('settings', 'SettingsModel');
    if (settings) settings.init(framework);
  },

  setupView(this: Orrin): void {
    const { framework } = this;
    const vars = ZEPLanguage.extend('application', { mobile_web: !framework.isNativeApp() });
    $(document.body).append(framework.html('wrapper', vars));
    for (const font of FONTS) document.fonts.load(font).catch(() => {});
    framework
      .qCheckAuthStatus()
      .catch(() => false)
      .then((signedIn) => signedIn || this.askLogin('auth_check_false'));
  },

  /** Adds touch feedback and sounds to all buttons, including those that are drawn later. */
  bindButtons(this: Orrin): void {
    const page = $(document);
    let scrolled = false;
    document.addEventListener('scroll', () => (scrolled = true), { capture: true, passive: true });
    page.on('touchstart', ELEMENTS_WITH_SOUND, ({ currentTarget }) => {
      scrolled = false;
      $(currentTarget).filter('.button:not(.noshrink)').addClass('button-shrink');
    });
    page.on('touchcancel', '.button', ({ currentTarget }) => $(currentTarget).removeClass('button-shrink'));
    page.on('touchend', ELEMENTS_WITH_SOUND, (event) => {
      const button = $(event.currentTarget).removeClass('button-shrink');
      event.stopPropagation();
      if (scrolled) return;
      const sound = soundOf(button);
      if (sound) this.playSoundEffect(sound);
    });
  },
};

const MODELS = [
  ['context', 'ContextModel'],
  ['stats', 'StatsModel'],
  ['badges', 'BadgeManager'],
] as const;

function soundOf(button: JQuery): SoundKey | false {
  // Grey buttons decline or cancel.
  if (button.is('.alert-close, .grey')) return 'button_close_back';
  if (button.is('.button')) return !button.is('.nosound') && 'button_regular';
  return button.has('.icon-lock').length > 0 && 'button_locked';
}

function logFrameworkReady(orrin: Orrin): void {
  const { framework } = orrin;
  const first = !framework.getObject('session_object') && advanceFirstRun(false, 'ftue_framework_initialized');
  orrin.logAnalyticsEvent(first ? 'ftue_framework_initialized' : 'framework_initialized');
}

function logApplicationReady(orrin: Orrin): void {
  const first = advanceFirstRun('ftue_framework_initialized', 'ftue_app_initialized');
  orrin.logAnalyticsEvent(first ? 'ftue_app_initialized' : 'app_initialized');
}

function handleLinks(): void {
  window.ajax = (link) => {
    if (link?.page) Router.redirectFromStub(link.page);
    return false;
  };
  document.addEventListener('click', openWebLink, { capture: true });
  document.addEventListener('click', followGameLink);
}

/** Follows links to screens of the game, which appear in messages and news. */
function followGameLink({ target }: MouseEvent): void {
  const { stub } = (target as Element).closest<HTMLElement>('.bb_shared_link')?.dataset ?? {};
  if (stub) Router.redirectFromStub(stub);
}

/** Opens web links outside the game. If the page itself followed them, the game would be gone. */
function openWebLink(event: MouseEvent): void {
  const link = (event.target as Element).closest<HTMLAnchorElement>('a[href]');
  if (!link) return;
  event.preventDefault();
  window.framework?.openWebPage(link.href);
}
