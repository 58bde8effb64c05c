import type {
  AdvertisingId,
  AttributionSession,
  BranchAttribution,
  FirebaseAnalytics,
} from '../../../src/platform/reports';
import { facts, isIos } from './facts';
import { logAction } from './log-action';

export const firebaseAnalytics: FirebaseAnalytics = {
  logEvent: async (name, params) => logAction('event', name, params),
  setScreen: async (name) => logAction('screen', name),
  setUserId: async (id) => logAction('user', id),
  setUserProperty: async (key, value) => logAction('user property', key, value),
  setEnabled: async (enabled) => logAction('analytics', enabled),
};

export const advertisingId: AdvertisingId = {
  info: async () => ({ trackingLimited: false, [isIos ? 'idfa' : 'aaid']: `ad-${facts.uuid}` }),
};

let session: AttributionSession = {};

export const branch: BranchAttribution = {
  setIdentity() {},
  async startTracking() {
    const answer = session;
    session = {};
    return answer;
  },
  trackEvent: async (name, data) => logAction('milestone', name, data),
  trackingStatus: async () => true,
};

/** Stores a link with its data, which `startTracking` then returns once. */
export function followLink(url: string, data: object): void {
  session = { ...data, '~referring_link': url };
}
