import { failureText, loadFacebookSdk, type Platform } from '../../platform';
import type { FacebookLoginAnswer } from '../../platform/sign-in';
import type { Config } from '../config';
import type { Logger } from '../logger';

/** Signs in with Facebook, through the device's login or, on web pages, through Facebook's script. */
export class Facebook {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  async loadScript(): Promise<void> {
    this.logger.log('Auth :: Attempting to initialize Facebook');
    const version = `v${this.config.fetch('facebook.graph_version')}`;
    await loadFacebookSdk(this.config.fetch('facebook.sdk_url'), this.config.fetch('facebook.app_id'), version);
    this.logger.log('Auth :: Initialized Facebook');
  }

  /** Returns the player's credentials if they are already signed in to Facebook on this device. */
  async status(): Promise<FacebookLoginAnswer['authResponse']> {
    const answer = await this.platform.facebook?.status().catch(() => undefined);
    return answer?.authResponse;
  }

  async login(): Promise<FacebookLoginAnswer['authResponse']> {
    const service = this.service();
    if (!service) throw false;
    try {
      return (await service.login(this.config.fetch('facebook.permissions'))).authResponse;
    } catch (failure) {
      const reason = failureText(failure);
      if (reason.includes('cancelled')) throw failure;
      // The device is signed in as another Facebook user. Logging out lets the next attempt succeed.
      if (reason.includes('different')) this.logout();
      else this.logger.warn('Auth :: qAuthFB :: Failed logging into Facebook', failure);
      throw failure;
    }
  }

  /** Doesn't wait for Facebook, which may never answer if there is no session. */
  logout(): void {
    this.service()
      ?.logout()
      .catch((failure) => this.logger.warn('Auth :: Failed logging out of Facebook', failure));
  }

  private service() {
    return this.platform.facebook ?? this.platform.facebookSdk;
  }
}
