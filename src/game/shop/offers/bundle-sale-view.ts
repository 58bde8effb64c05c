import $ from 'jquery';
import { secondsFromNow } from '../../application/formatting/clock';
import { profile, shop } from '../../application/navigation/screens';
import { openPanel, safeMarkup, showCountdown, showResult, showSaleRefusal } from '../../shell';
import { listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Bundle, BundlePurchase, BundleSale } from './answers';

/** A limited-time sale of bundles for favor points. Avatars are sold here too: they only change the player's picture. */
@view<BundleSaleView>({
  events: {
    'click .rb-sale-buy-bundle': 'buyBundle',
    'click .bb-equip-vanity': 'goToVanity',
    'click #rb_sale_info_icon': 'showInfo',
  },
})
export class BundleSaleView extends ZEPView {
  private sale!: BundleSale;
  private due = 0;

  postInit({ sale }: { sale: BundleSale }): void {
    this.sale = sale;
    this.due = secondsFromNow(sale.time_left);
  }

  override render(): void {
    const { name, assets, reward_data } = this.sale;
    const bundles = listOf(reward_data).map(({ rewards, ...bundle }) => ({
      ...bundle,
      rewards: listOf(listOf(rewards).map(({ display_data }) => display_data)),
      is_avatar: this.areAvatars,
    }));
    this.$el.html(this.markup('bundle_sale_template', ['shop', 'rb_sale'], { name, bundles }));
    const { background } = assets ?? {};
    const list = this.$('#reward_bundle_sale_container');
    if (background) list.css('background-image', `url(${JSON.stringify(background)})`);
    const clock = this.$('#shop_reward_bundle_sale_expire_timer');
    showCountdown(this, clock, this.due, { identifier: 'shop_bundle_sale', done: this.remove });
  }

  showInfo(): void {
    const [title, desc] = this.areAvatars
      ? (['rb_sale.avatars', 'rb_sale.avatars_desc'] as const)
      : (['rb_sale.limited', 'rb_sale.limited_desc'] as const);
    openPanel('generic_info_panel_view', 'GenericInfoPanelView', (panel) =>
      panel.render(this.getText(title), this.getText(desc)),
    );
  }

  buyBundle(tap: ViewEvent): void {
    const id = String($(tap.currentTarget).data('rb_id'));
    const bundle = listOf(this.sale.reward_data).find(({ rb_id }) => String(rb_id) === id);
    if (!bundle) return;
    this.transact(tap, `purchase_rb_sale_item/${id}`, {
      expects: 'txn',
      draw: (_, answer) => {
        bundle.owns_item = true;
        this.render();
        this.showPurchase(bundle, answer);
      },
      toast: (_, answer) => this.messageOf(answer),
      refused: (msg) => showSaleRefusal(bundle.cost, msg),
      refresh: () => shop().refresh(),
    });
  }

  goToVanity(): void {
    profile().loadVanity();
  }

  private get areAvatars(): boolean {
    return numberIn(this.sale.type) === 1;
  }

  private messageOf({ generic_rewards_data }: BundlePurchase): string {
    const names = listOf(generic_rewards_data).map(({ name }) => name);
    if (names.length) return `${this.getText('rb_sale.bought')} ${names.join(', ')}!`;
    return this.getText(this.areAvatars ? 'rb_sale.avatar_success' : 'rb_sale.success');
  }

  private showPurchase({ cost }: Bundle, answer: BundlePurchase): void {
    showResult({
      txn: true,
      msg: this.messageOf(answer),
      success_color: 'yellow',
      cost,
      is_offer: true,
      images: listOf(answer.generic_rewards_data).map(({ image }) => image),
      footer: this.areAvatars ? safeMarkup(this.getText('rb_sale.equip_under_profile')) : undefined,
      footer_buttons: this.areAvatars && this.markup('bundle_bought_template', 'rb_sale', {}),
    });
  }
}
