/*
 * Hands app events to the Facebook plugin of the platform and writes the outcome to the log.
 * `init` has to run first, because it stores the plugin and the framework: until then, or on a
 * platform without the plugin, `logEvent` drops its events silently.
 */
import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { FacebookLogin } from '../../platform/sign-in';

/** Reports events to Facebook's app analytics. */
class Facebook {
  framework!: Framework;
  private facebook?: FacebookLogin;

  init(framework: Framework): void {
    this.framework = framework;
    this.facebook = platform.facebook;
    this.facebook?.setAdvertiserTracking(true).then(
      () => framework.log('ZEPFacebook :: Set the AdvertiserTrackingEnabled: true'),
      () => {},
    );
  }

  /** Reports an event, but only for players who signed in with Facebook. */
  logEvent(name: string, params?: object, valueToSum?: number): void {
    const { facebook, framework } = this;
    // The network is asked for at each event, so a change of sign-in counts from the next event
    // on.
    if (!facebook || framework.getNetwork() !== 'fb') return;
    // Callers don't wait for the report and don't learn of a failure, which only reaches the error
    // log.
    facebook.logAppEvent(name, params, valueToSum).then(
      () => framework.log('ZEPFacebook :: FB App Event logged'),
      () => framework.err('ZEPFacebook :: Unable to log FB App Event', { name, params, valueToSum }),
    );
  }
}

export const ZEPFacebook = new Facebook();
