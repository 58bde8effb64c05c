import type {
  AdvertisingId,
  AttributionSession,
  BranchAttribution,
  FirebaseAnalytics,
} from '../../../src/platform/reports';
import { facts, isIos } from './facts';
import { say } from './say';

export const firebaseAnalytics: FirebaseAnalytics = {
  logEvent: async (name, params) => say('event', name, params),
  setScreen: async (name) => say('screen', name),
  setUserId: async (id) => say('user', id),
  setUserProperty: async (key, value) => say('user property', key, value),
  setEnabled: async (enabled) => say('analytics', enabled),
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
  trackEvent: async (name, data) => say('milestone', name, data),
  trackingStatus: async () => true,
};

/** The next start of tracking tells of this link, once. */
export function followLink(url: string, data: object): void {
  session = { ...data, '~referring_link': url };
}
