import $ from 'jquery';
import { listOf } from '../../application/list-of';
import { profile, shop } from '../../application/navigation/screens';
import { dueIn } from '../../application/words/clock';
import { countDown, isRefused, numberIn, openPanel, refuseOffer, showResult, showToast } from '../../shell';
import { refusalIn } from '../../views/refusals';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { isInDoubt } from '../result';
import type { Bundle, BundlePurchase, BundleSale } from './answers';

/** Things that are sold together for favor points, for a while. Avatars change only the player's picture. */
@view<BundleSaleView>({
  events: {
    'click .rb-sale-buy-bundle': 'buyBundle',
    'click .bb-equip-vanity': 'goToVanity',
    'click #rb_sale_info_icon': 'explain',
  },
})
export class BundleSaleView extends ZEPView {
  private sale!: BundleSale;
  private due = 0;

  postInit({ sale }: { sale: BundleSale }): void {
    this.sale = sale;
    this.due = dueIn(sale.time_left);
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
    countDown(this, clock, this.due, { identifier: 'shop_bundle_sale', done: this.remove });
  }

  explain(): void {
    const [title, desc] = this.areAvatars
      ? (['rb_sale.avatars', 'rb_sale.avatars_desc'] as const)
      : (['rb_sale.limited', 'rb_sale.limited_desc'] as const);
    openPanel('generic_info_panel_view', 'GenericInfoPanelView', (panel) =>
      panel.render(this.getText(title), this.getText(desc)),
    );
  }

  async buyBundle(tap: ViewEvent): Promise<void> {
    const id = String($(tap.currentTarget).data('rb_id'));
    const bundle = listOf(this.sale.reward_data).find(({ rb_id }) => String(rb_id) === id);
    if (!bundle) return;
    const isPresent = this.presence();
    const answer = await this.buy(tap, `purchase_rb_sale_item/${id}`);
    if (isInDoubt(answer)) shop().recount();
    if (!answer) return;
    if (refusalIn(answer)?.msg === this.getText('shop.offer_error')) {
      refuseOffer(numberIn(bundle.cost), this.getText('shop.offer_error'));
    } else if (!isRefused(answer)) {
      bundle.owns_item = true;
      if (isPresent()) this.render();
      this.tell(bundle, answer, isPresent());
    }
  }

  goToVanity(): void {
    profile().loadVanity();
  }

  private get areAvatars(): boolean {
    return numberIn(this.sale.type) === 1;
  }

  /** In passing to who has gone on. */
  private tell({ cost }: Bundle, { generic_rewards_data }: BundlePurchase, isPresent: boolean): void {
    const rewards = listOf(generic_rewards_data);
    const names = rewards.map(({ name }) => name).join(', ');
    const msg = names ? `${this.getText('rb_sale.bought')} ${names}!` : this.getText('rb_sale.success');
    if (!isPresent) {
      showToast('success', msg);
      return;
    }
    showResult({
      txn: true,
      msg,
      success_color: 'yellow',
      cost,
      is_offer: true,
      images: rewards.map(({ image }) => image),
      footer_buttons: this.areAvatars && this.markup('bundle_bought_template', 'rb_sale', {}),
    });
  }
}
