import type { PlayerRecord } from '../models/player-record';
import type { Orrin } from './index';

/** What the game reports of its players. */
export const analytics = {
  canTrackAnalytics(this: Orrin): boolean {
    throw new Error('not built');
  },

  logAnalyticsEvent(this: Orrin, name: string, params?: Record<string, unknown>): void {
    throw new Error('not built');
  },

  setAnalyticsScreen(this: Orrin, screen: string, screenClass?: string | null): void {
    throw new Error('not built');
  },

  setAnalyticsUserId(this: Orrin, id: string | number): void {
    throw new Error('not built');
  },

  setAnalyticsUserProperty(this: Orrin, name: string, value: unknown): void {
    throw new Error('not built');
  },

  setUserProperties(this: Orrin, record: PlayerRecord, newInstall: boolean): void {
    throw new Error('not built');
  },

  trackSessionStart(this: Orrin): void {
    throw new Error('not built');
  },

  logTessellyticsEvent(this: Orrin, key: string, value?: object): void {
    throw new Error('not built');
  },

  logGraylogNotice(this: Orrin, message: string, data?: object): void {
    throw new Error('not built');
  },
};
