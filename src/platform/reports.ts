// Analytics and attribution services.

export interface FirebaseAnalytics {
  logEvent(name: string, params: Record<string, string>): Promise<void>;
  setScreen(name: string, screenClass?: string | null): Promise<void>;
  setUserId(id: string): Promise<void>;
  setUserProperty(key: string, value: string): Promise<void>;
  setEnabled(enabled: boolean): Promise<void>;
}

export interface AdvertisingInfo {
  trackingLimited: boolean;
  /** iOS */
  idfa?: string;
  /** Android */
  aaid?: string;
}

export interface AdvertisingId {
  info(): Promise<AdvertisingInfo>;
}

/** The answer to `startTracking`: the link that opened the app, if there was one, and its data. */
export interface AttributionSession {
  '+non_branch_link'?: string;
  '~referring_link'?: string;
  [field: string]: unknown;
}

export interface BranchAttribution {
  setIdentity(id: string): void;
  startTracking(): Promise<AttributionSession>;
  trackEvent(name: string, data?: object): Promise<void>;
  /** Rejects unless the player allows tracking. */
  trackingStatus(): Promise<unknown>;
}

/** The page's own analytics script, for the desktop browser. */
export interface PageAnalytics {
  event(name: string, params: object): void;
  pageView(path: string): void;
  setUserId(id: string): void;
}
