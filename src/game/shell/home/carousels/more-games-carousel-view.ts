import { OrrinMobile } from '../../../application';
import type { ImageKey } from '../../../plugins/zep-image-manager';
import type { BannerRecord } from './answers';
import { BaseCarouselView } from './base-carousel-view';

/** The publisher's other games, at the bottom of the home screen. */
export class MoreGamesCarouselView extends BaseCarouselView {
  protected override templateVarsOf({ class_id, g_id = 0 }: BannerRecord): object {
    const title = this.framework.config('cross_platform_lookup')[g_id];
    return { title, bg_src: this.getImage(class_id as ImageKey) };
  }

  protected open({ g_id = '' }: DOMStringMap): void {
    const store = this.framework.config('cross_platform_url')[g_id];
    if (!store) return;
    this.framework.openWebPage(store);
    OrrinMobile.logAnalyticsEvent('home_footer_carousel', { target: g_id });
  }
}
