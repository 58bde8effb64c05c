import { page, platform } from '../../../platform';
import { now } from '../formatting/clock';
import type { Orrin } from '../orrin';
import type { Session } from './analytics';

/** After this many milliseconds without updates, the page loads the player's counts again. */
const MIN_SLEEP = 60_000;

/** Handles going to the background and coming back. */
export const sleepWake = {
  appResigning(this: Orrin): void {
    const { framework } = this;
    const time = Date.now();
    this.pauseBackgroundMusic();
    const chat = framework.fetchView('chat');
    if (chat) chat.hardClose();
    const engine = framework.fetchObject('chat_engine');
    if (engine) engine.disconnect();
    const badges = framework.fetchObject('badges');
    if (badges) badges.goToSleep();
    const session = framework.getObject<Session>('session_object');
    if (session) framework.writeObject('session_object', { ...session, ts: now() });
    framework.writeInteger('hxm_sleep_time', time);
  },

  async appActivating(this: Orrin): Promise<void> {
    refreshConnectionType(this);
    await this.qWakeUp();
    this.trackSessionStart();
    this.playBackgroundMusic();
    this.qWakeChat();
    this.clearNotificationBadge();
  },

  /**
   * Sends the requests that were queued while the app slept. Returns false if that failed. After a long sleep it
   * reloads the page, and the promise never resolves.
   */
  async qWakeUp(this: Orrin): Promise<boolean> {
    const { framework } = this;
    const since = framework.getInteger('hxm_sleep_time');
    if (since !== false && Math.round((Date.now() - since) / 1000) >= framework.config('session.reboot_interval')) {
      this.reboot();
      return new Promise(() => {});
    }
    const sent = await framework.qProcessRequestQueue().catch((error: unknown) => {
      framework.err('OrrinMobile :: Unable to process network queue on wake', { error });
      return false;
    });
    this.wakeBadgeManager();
    return sent;
  },

  async qWakeChat(this: Orrin): Promise<boolean> {
    const { framework } = this;
    const engine = framework.fetchObject('chat_engine');
    const footer = framework.fetchView('footer');
    if (!engine || !footer) return false;
    // The chat connects to this room, unless the player chooses another one first.
    if (!engine.getRoom()) engine.joinDefaultRoom();
    const connected = await engine.qSetup(framework, footer).catch(() => false);
    if (connected) framework.log('OrrinMobile :: Chat reconnected');
    else footer.scheduleReconnect();
    return connected;
  },

  /** Tells the chat server that the player's record has changed, for example their guild. */
  async refreshHandshake(this: Orrin): Promise<void> {
    const { framework } = this;
    const engine = framework.fetchObject('chat_engine', 'ChatEngine');
    if (!engine) return;
    await engine.qSetup(framework).catch(() => false);
    engine.updateHandshake();
  },

  wakeBadgeManager(this: Orrin): void {
    const badges = this.framework.fetchObject('badges');
    if (!badges) return;
    if (badges.loaded) badges.wakeUp();
  },

  /**
   * Detects that the computer was asleep or the page hidden, since browsers send no event for that. It is called every
   * few seconds.
   */
  detectSleep(this: Orrin): void {
    if (document.hidden) return;
    const elapsed = Date.now() - this.last_seen;
    this.last_seen = Date.now();
    if (elapsed > MIN_SLEEP) this.wakeBadgeManager();
  },

  reboot(this: Orrin): void {
    // The link that opened the app has to wait for the reloaded page.
    window.hasBootedAppHome = false;
    platform.splashScreen?.show();
    page.reload();
  },

  clearNotificationBadge(this: Orrin): void {
    this.framework.plugin('ZEPFirebaseMessaging', 'clearNotificationBadge');
  },
};

/** Since version 7, Android reports the connection type from before the sleep until it is refreshed. */
function refreshConnectionType({ framework }: Orrin): void {
  const version = Number.parseInt(platform.device?.version ?? '', 10);
  if (framework.currentTarget() === 'android' && version >= 7) platform.network?.refresh?.();
}
