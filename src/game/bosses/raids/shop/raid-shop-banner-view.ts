import { now, secondsFromNow } from '../../../application/formatting/clock';
import { inlineCard } from '../../../application/navigation/screens';
import { animateNumber, showCountdown } from '../../../shell';
import { view, ZEPView } from '../../../views/zep-view';
import type { RaidShop } from './answers';

const CLOCK = 'raid_shop_banner_timer_countdown';

/** Banner that opens the shop for raid tokens. */
@view<RaidShopBannerView>({ events: { 'click .raid-shop-banner': 'openRaidShop' } })
export class RaidShopBannerView extends ZEPView {
  private shop!: RaidShop;
  private endsAt = 0;
  private boostEndsAt = 0;

  postInit({ shop }: { shop: RaidShop }): void {
    this.update(shop);
  }

  override render(): void {
    this.$el.html(this.markup('raid_shop_banner_template', 'raid', this.shop));
    showCountdown(this, this.$(`#${CLOCK}`), this.endsAt, { identifier: CLOCK });
  }

  /** Updates the banner, for example after a purchase. */
  update(shop: RaidShop): void {
    this.shop = shop;
    this.endsAt = secondsFromNow(shop.time_rem);
    this.boostEndsAt = secondsFromNow(shop.boost_time ?? 0);
    animateNumber(this.$('.raid-shop-tokens'), shop.tokens);
  }

  openRaidShop(): void {
    const left = (end: number) => Math.max(0, end - now());
    const data = { ...this.shop, time_rem: left(this.endsAt), boost_time: left(this.boostEndsAt) };
    inlineCard().render('render_raid_shop', { data });
  }
}
