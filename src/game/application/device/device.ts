import $ from 'jquery';
import type { LocalTimezone } from '../../../framework/start';
import { platform } from '../../../platform';
import type { Orrin } from '../orrin';

const TIME_KEY = 'zep_startup_local_time';
const TIMEZONE_KEY = 'zep_startup_local_timezone';

/** The oldest system versions that are fast enough for animations. */
const MIN_VERSIONS_FOR_ANIMATIONS = { ios: 10, android: 6, 'amazon-fireos': 0, web: 0 };

/** Screen size, speed and clock of the device. */
export const device = {
  isSmallScreen(this: Orrin): boolean {
    const { framework } = this;
    if (platform.device) return framework.config('screen.small_screens').includes(platform.device.model);
    return framework.config('screen.thresholds.height') >= ($('#mobile_wrapper').height() ?? 0);
  },

  /** If true, views skip movements and counting animations. */
  shouldDisableAnimations(this: Orrin): boolean {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return true;
    return (
      Number.parseFloat(platform.device?.version ?? '') < MIN_VERSIONS_FOR_ANIMATIONS[this.framework.currentTarget()]
    );
  },

  async setStartupLocalTime(this: Orrin): Promise<void> {
    const time = await this.framework.qGetLocalTime();
    if (time) this.framework.writeObject(TIME_KEY, time);
  },

  async setStartupLocalTimezone(this: Orrin): Promise<void> {
    const timezone = await this.framework.qGetLocalTimezone();
    if (timezone) this.framework.writeObject(TIMEZONE_KEY, timezone);
  },

  getStartupLocalTimezone(this: Orrin): LocalTimezone | false {
    return this.framework.getObject<LocalTimezone>(TIMEZONE_KEY);
  },

  /**
   * Preloads pictures. It uses image elements, because a game request would send the player's access token to the
   * content network.
   */
  prefetchCDNImages(this: Orrin, ...groups: ImageGroup[]): void {
    const { framework } = this;
    const images = framework.config('config_prefetch_images');
    for (const path of groups.flatMap((group) => Object.values(images[group]))) {
      new Image().src = framework.config('framework.cdn_url') + path;
    }
  },
};

type ImageGroup = keyof typeof import('../../config').GameConfig.config_prefetch_images;
