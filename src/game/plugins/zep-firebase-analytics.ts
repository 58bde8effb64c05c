/*
 * Converts values to the short texts that the analytics service accepts, and sends them without
 * making the caller wait. `init` stores the service of the platform. Until then, or if the
 * platform has none, each method returns without doing anything. All requests end in
 * `reportFailure`, so a rejected one is logged as an error and never becomes an unhandled
 * rejection.
 */
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { FirebaseAnalytics } from '../../platform/reports';

// The service rejects longer values. In characters.
const MAX_PARAMETER_LENGTH = 100;
const MAX_PROPERTY_LENGTH = 36;

class Analytics {
  framework!: Framework;
  private service?: FirebaseAnalytics;

  init(framework: Framework): void {
    this.framework = framework;
    this.service = platform.firebaseAnalytics;
  }

  /** Sends an event. It replaces the values in the caller's own `params` with short texts, which callers rely on. */
  logEvent(name: string, params: Record<string, unknown> = {}): void {
    if (!this.service) return;
    // Numbers and null become texts too: 5 is sent as '5' and null as 'null'. The cast below
    // relies on this loop having converted every value.
    for (const [key, value] of Object.entries(params)) params[key] = String(value).slice(0, MAX_PARAMETER_LENGTH);
    const sent = this.service.logEvent(name, params as Record<string, string>);
    // The logged `params` are the shortened ones, because the loop above has changed the object.
    this.reportFailure(sent, 'logEvent', { name, params });
  }

  setScreen(screenName: string, screenClass?: string | null): void {
    if (!this.service) return;
    const sent = this.service.setScreen(screenName, screenClass);
    this.reportFailure(sent, 'setScreen', { screenName, screenClass });
  }

  setUserId(id: string | number): void {
    if (!this.service) return;
    this.reportFailure(this.service.setUserId(String(id)), 'setUserId', { id });
  }

  setUserProperty(key: string, value: unknown): void {
    if (!this.service) return;
    // A value of 40 characters is sent as its first 36, but a failure is logged with the full
    // value.
    const sent = this.service.setUserProperty(key, String(value).slice(0, MAX_PROPERTY_LENGTH));
    this.reportFailure(sent, 'setUserProperty', { key, value });
  }

  /**
   * `operation` is the name of the method that failed, and `details` are its arguments, so that
   * the log shows which request was rejected.
   */
  private reportFailure(sent: Promise<void>, operation: string, details: object): void {
    sent.catch((error) => this.framework.err(`ZEPFirebaseAnalytics :: ${operation} error`, { error, ...details }));
  }
}

export const ZEPFirebaseAnalytics = new Analytics();
