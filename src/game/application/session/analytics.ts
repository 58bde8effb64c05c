import type { Framework } from '../../../framework/index';
import { platform } from '../../../platform';
import type { PlayerRecord } from '../../models/player-record';
import { askInBackground } from '../../views/requests';
import { definedFields } from '../defined-fields';
import { daysSince, now } from '../formatting/clock';
import type { Orrin } from '../orrin';
import { advanceFirstRun } from './first-run';

/** The visits counted on this device. Times are in seconds since 1970. */
export interface Session {
  count: number;
  /** When the current visit started, or when the game last went to the background. */
  ts: number;
  /** When the first visit started. */
  cts: number;
}

/** Seconds in the background after which a visit ends. */
const VISIT_TIMEOUT = 1800;
/** Seconds without a visit after which a player counts as inactive. */
const INACTIVITY_LIMIT = 432000;
/** Events for players who come back, by the number of earlier visits. */
const MILESTONES: Record<number, string> = { 1: 'repeat_user', 9: 'regular_user', 49: 'committed_user' };

/** Events that are also sent to the game server. */
const SERVER_EVENTS = [
  'app_initialized',
  'login',
  'login_prompt',
  'tutorial_begin',
  'tutorial_step',
  'tutorial_complete',
  'login_initiated',
  'deeplink_redirect',
];

const METHODS: Record<string, string> = { fb: 'facebook', gg: 'google', pass: 'emailpassword' };

/** Reports what players do to the analytics services. */
export const analytics = {
  /** Returns false for staff who play as another player, and for test laboratories. */
  canTrackAnalytics(this: Orrin): boolean {
    return !this.alt_login_id && !platform.build?.isTestLab;
  },

  logAnalyticsEvent(this: Orrin, name: string, params?: Record<string, unknown>): void {
    const { framework } = this;
    if (!this.canTrackAnalytics()) return;
    framework.log(`OrrinMobile :: Event ${name} ${JSON.stringify(params ?? {})}`);
    if (!framework.isNativeApp()) {
      platform.pageAnalytics?.event(name, params ?? {});
      return;
    }
    // This shortens long values in `params` itself, so the server gets the short ones too.
    framework.plugin('ZEPFirebaseAnalytics', 'logEvent', [name, params]);
    if (name === 'ftue_app_initialized') this.logTessellyticsEvent('app_initialized', { first: 1 });
    else if (SERVER_EVENTS.includes(name)) this.logTessellyticsEvent(name, params);
  },

  setAnalyticsScreen(this: Orrin, screen: string, screenClass: string | null = null): void {
    if (!this.canTrackAnalytics()) return;
    if (this.framework.isNativeApp()) this.framework.plugin('ZEPFirebaseAnalytics', 'setScreen', [screen, screenClass]);
    else platform.pageAnalytics?.pageView(screen);
  },

  setAnalyticsUserId(this: Orrin, id: string | number): void {
    if (!this.canTrackAnalytics()) return;
    if (this.framework.isNativeApp()) this.framework.plugin('ZEPFirebaseAnalytics', 'setUserId', [id]);
    else platform.pageAnalytics?.setUserId(String(id));
  },

  setAnalyticsUserProperty(this: Orrin, name: string, value: unknown): void {
    if (this.canTrackAnalytics()) this.framework.plugin('ZEPFirebaseAnalytics', 'setUserProperty', [name, value]);
  },

  setUserProperties(this: Orrin, record: Partial<PlayerRecord>, newInstall: boolean): void {
    const network = this.framework.getNetwork();
    logSignIn(this, newInstall ? 'sign_up' : 'login', METHODS[network || ''] ?? 'anonymous');
    this.setAnalyticsUserProperty('network', network === 'fb' ? 'facebook' : 'myspace');
    this.setAnalyticsUserProperty('third_party_id', record.third_party_id);
    this.setAnalyticsUserProperty('t1t2_user', record.t1t2_custom_dimension);
    this.setAnalyticsUserProperty('t1t2_app', record.app_t1t2_custom_dimension);
    this.setAnalyticsUserProperty('installed_platforms', record.platform_custom_dimension);
    this.setAnalyticsUserProperty('in_faction', record.in_faction ? 'true' : 'false');
    this.setAnalyticsUserProperty('loyalty_tier', record.loyalty_tier);
    this.setAnalyticsUserProperty('level', record.lvl);
    if (record.u_id) this.setAnalyticsUserId(record.u_id);
    this.setAnalyticsUserProperty('install_time', record.install);
    this.trackSessionStart();
  },

  /** Counts a new visit if the last one has ended. */
  trackSessionStart(this: Orrin): void {
    const { framework } = this;
    const time = now();
    const session = framework.getObject<Session>('session_object');
    if (!session) {
      framework.writeObject('session_object', { count: 1, ts: time, cts: time });
      return;
    }
    const { count, ts, cts } = session;
    if (ts + VISIT_TIMEOUT >= time) return;
    if (ts + INACTIVITY_LIMIT < time) this.logAnalyticsEvent('inactive_to_active', { inactive_days: daysSince(ts) });
    const milestone = MILESTONES[count];
    if (milestone) this.logAnalyticsEvent(milestone, { days_to_goal: daysSince(cts) });
    framework.writeObject('session_object', { count: count + 1, ts: time, cts });
    this.setAnalyticsUserProperty('active_time', time);
  },

  /** Sends an event to the game server's own log. */
  logTessellyticsEvent(this: Orrin, key: string, value?: object): void {
    const { framework } = this;
    if (!this.canTrackAnalytics()) return;
    const data = definedFields({
      event_key: key,
      event_value: value,
      deviceUUID: platform.device?.uuid,
      advertisingId: framework.plugin('ZEPAttribution', 'getAdvertisingId'),
    });
    sendInBackground(framework, 'log_tessellytics_event/', { dont_track: true, can_queue: true, data });
  },

  /** Sends a notice about something unusual to the game server's log, even for staff and test laboratories. */
  logGraylogNotice(this: Orrin, message: string, data?: object): void {
    sendInBackground(this.framework, 'log_notice/', { data: definedFields({ log_msg: message, log_data: data }) });
  },
};

/** Logs a sign-in. The first one of an installation has additional events. */
function logSignIn(orrin: Orrin, event: 'sign_up' | 'login', method: string): void {
  if (!advanceFirstRun('ftue_login_prompt', `ftue_${event}`)) {
    orrin.logAnalyticsEvent(event, { method });
    return;
  }
  orrin.logAnalyticsEvent(`ftue_${event}`, { method });
  orrin.logAnalyticsEvent(event, { method, first: 1 });
}

/** Sends the request in the background. Failures stay silent. */
async function sendInBackground(
  framework: Framework,
  path: 'log_tessellytics_event/' | 'log_notice/',
  options: object,
) {
  const answer = await askInBackground(path, options);
  framework.log(`OrrinMobile :: ${answer ? 'Posted' : 'Unable to post'} ${path}`);
}
