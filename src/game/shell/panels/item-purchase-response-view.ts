import $ from 'jquery';
import type { VarsOf } from '../../../framework/names';
import { addLayer, player } from '../../application';
import { profile, shop } from '../../application/navigation/screens';
import { safeMarkup } from '../../plugins/safe-markup';
import { isEmpty, isTruthy, numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { showOutcome } from '../fight-effects';
import { type Amount, gain, iconColourOf, strengthChange } from '../rewards';
import { showShortfall } from './notices';
import { hasFailed, type ItemStats, outcomeColorOf, type PurchaseResponse } from './purchase-response';

const INCOME_TOO_LOW = '2';

/** The panel with the result of a purchase, an upgrade or a reward. `showResult` opens it. */
@view<ItemPurchaseResponseView>({
  events: {
    'click #item_purchase_response_results, .bb_item_purchase_response_close': 'close',
    'click .bb_item_purchase_response_city': 'city',
    'click .bb_item_purchase_response_arm': 'renderArmingModal',
    'click .bb_item_purchase_response_vanity': 'renderVanity',
  },
})
export class ItemPurchaseResponseView extends ZEPView {
  private response: PurchaseResponse = {};

  postInit({ data }: { data: { response: PurchaseResponse } }): void {
    this.response = data.response;
  }

  /** Replaces the previous result. If the player lacks currency, it shows the red notice instead. */
  override render(): void {
    const { response } = this;
    const diff = numberIn(response.diff);
    this.$el.remove();
    if (diff > 0) {
      showShortfall(response.is_offer ? 'credit' : response.is_loyalty ? 'loyalty' : 'cash', diff);
      return;
    }
    this.setElement($(this.markup('item_purchase_response_template', 'card', this.templateVars())));
    this.$el.prependTo('#game_container');
    showOutcome(this.$('#item_purchase_response_results'), outcomeColorOf(response));
    addLayer(this);
  }

  close(): void {
    if (!this.el.isConnected) return;
    this.$el.remove();
    if (player().isInFtue()) this.framework.notify('updateFTUEStage', 'app');
  }

  city(): void {
    this.close();
    shop().showLand();
  }

  renderArmingModal(): void {
    this.close();
    profile().goToArming();
  }

  renderVanity(): void {
    this.close();
    profile().loadVanity();
  }

  private templateVars(): VarsOf<'item_purchase_response_template'> {
    const { response } = this;
    const { msg, icon, image, images = [], item_stats, should_arm, error_code } = response;
    const failed = hasFailed(response);
    const pictures = [image ?? [], images].flat();
    return {
      ...response,
      msg_html: safeMarkup(msg || (failed ? this.getText('panel.refused') : '')),
      // The server may send false, which the template would print.
      html_content: response.html_content || '',
      footer_buttons: response.footer_buttons || '',
      pictures,
      // Only a single picture or icon gets rays.
      shines: !failed && pictures.length + Number(Boolean(icon)) === 1,
      icon_colour: failed || !icon ? '' : iconColourOf(icon),
      price: this.price(),
      arm: !failed &&
        isTruthy(should_arm) && { ...item_stats, changes: strengthChangesOf(item_stats), several: images.length > 0 },
      no_income: failed && String(error_code) === INCOME_TOO_LOW,
    };
  }

  private price(): object | undefined {
    const { cost, is_offer, is_loyalty } = this.response;
    if (!cost) return undefined;
    const unit = is_offer ? this.getText('card.favor_points') : is_loyalty ? this.getText('card.loyalty_points') : '';
    const icon = is_offer ? 'icon-credit' : is_loyalty ? 'icon-loyalty' : 'icon-coin';
    return { ...gain('spent', `-${cost}`, unit), icon };
  }
}

function strengthChangesOf({ att_diff, def_diff, att_diff_neg, def_diff_neg }: ItemStats = {}): Amount[] {
  if (isEmpty(att_diff) || isEmpty(def_diff)) return [];
  return [strengthChange('attack', att_diff, att_diff_neg), strengthChange('defence', def_diff, def_diff_neg)];
}
