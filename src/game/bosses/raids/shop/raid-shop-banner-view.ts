import { now, secondsFromNow } from '../../../application/formatting/clock';
import { inlineCard } from '../../../application/navigation/screens';
import { animateNumber, showCountdown } from '../../../shell';
import { view, ZEPView } from '../../../views/zep-view';
import type { RaidShop } from './answers';

const CLOCK = 'raid_shop_banner_timer_countdown';

/** Leads to the shop in which raid tokens are spent. */
@view<RaidShopBannerView>({ events: { 'click .raid-shop-banner': 'openRaidShop' } })
export class RaidShopBannerView extends ZEPView {
  private shop!: RaidShop;
  private ends = 0;
  private boostEnds = 0;

  postInit({ shop }: { shop: RaidShop }): void {
    this.keep(shop);
  }

  override render(): void {
    this.$el.html(this.markup('raid_shop_banner_template', 'raid', this.shop));
    showCountdown(this, this.$(`#${CLOCK}`), this.ends, { identifier: CLOCK });
  }

  /** After a purchase there are fewer tokens. */
  keep(shop: RaidShop): void {
    this.shop = shop;
    this.ends = secondsFromNow(shop.time_rem);
    this.boostEnds = secondsFromNow(shop.boost_time ?? 0);
    animateNumber(this.$('.raid-shop-tokens'), shop.tokens);
  }

  openRaidShop(): void {
    const left = (end: number) => Math.max(0, end - now());
    const data = { ...this.shop, time_rem: left(this.ends), boost_time: left(this.boostEnds) };
    inlineCard().render('render_raid_shop', { data });
  }
}
