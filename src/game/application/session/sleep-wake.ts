import { page, platform } from '../../../platform';
import { now } from '../formatting/clock';
import type { Orrin } from '../orrin';
import type { Session } from './analytics';

/** Milliseconds after which what the page knows of the player is old. */
const MIN_SLEEP = 60_000;

/** Going to the background and coming back. */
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

  /** Whether the requests kept meanwhile went out. After a long sleep the page starts anew and this never settles. */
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
    // The line leads there, unless the player chooses another until then.
    if (!engine.getRoom()) engine.joinDefaultRoom();
    const connected = await engine.qSetup(framework, footer).catch(() => false);
    if (connected) framework.log('OrrinMobile :: Chat reconnected');
    else footer.listenAgain();
    return connected;
  },

  /** The chat server learns that something about the player is new, such as their guild. */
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

  /** Runs every few seconds. A browser doesn't say that the computer slept, or that its page was out of sight. */
  detectSleep(this: Orrin): void {
    if (document.hidden) return;
    const rest = Date.now() - this.last_seen;
    this.last_seen = Date.now();
    if (rest > MIN_SLEEP) this.wakeBadgeManager();
  },

  reboot(this: Orrin): void {
    // The link that has brought the player back is for the next page.
    window.hasBootedAppHome = false;
    platform.splashScreen?.show();
    page.reload();
  },

  clearNotificationBadge(this: Orrin): void {
    this.framework.plugin('ZEPFirebaseMessaging', 'clearNotificationBadge');
  },
};

/** From version 7 on, Android keeps the type from before the sleep. */
function refreshConnectionType({ framework }: Orrin): void {
  const version = Number.parseInt(platform.device?.version ?? '', 10);
  if (framework.currentTarget() === 'android' && version >= 7) platform.network?.refresh?.();
}
