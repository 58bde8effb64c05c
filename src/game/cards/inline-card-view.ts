import $ from 'jquery';
import _ from 'underscore';
import type { Callback } from '../../framework/callback';
import type { EventOn } from '../../framework/events';
import { addLayer, load, OrrinMobile } from '../application';
import { arming, profile } from '../application/navigation/screens';
import type { User } from '../models';
import { drawCard } from '../shell/cards';
import { openPanel, showRefusal } from '../shell/panels';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';

import type { InlineCard } from './card';
import { Progress } from './progress';
import type { TokenPanelView } from './refills/panels/token-panel-view';
import { CARDS, type InlineCardRequest } from './table';

/** Events of panels that close an open card, because they need its space. */
const CLOSING_EVENTS: ReadonlySet<string> = new Set([
  'launching_energy_panel',
  'launching_stamina_panel',
  'launching_health_panel',
  'launching_token_panel',
  'launching_season_panel',
  'launching_hoard_panel',
  'launching_fw_health_panel',
]);

/**
 * Shows one card at a time over the current screen, below the header:
 *
 *   inlineCard().render('travel', { name, img });
 *
 * The cards are defined in families, which card-table.ts lists.
 */
@view<InlineCardView>({
  events: {
    'click .alert-close, .bb_close_inline_card, #bb_inline_card_modal': 'dismissCard',
    'click .arm_item': 'goToArmItem',
  },
})
export class InlineCardView extends ZEPView<User> {
  /** Runs once, when a card is dismissed. If another card replaces this one, it runs when that one is dismissed. */
  close_callback?: Callback;
  progress?: Progress;
  /** The open card if its definition says `stays`. It is shown again if another card replaces it. */
  private unreadRequest?: InlineCardRequest;

  postInit({ user }: { user?: User }): void {
    if (!user) return;
    this.model = user;
    this.progress = new Progress(this);
    this.framework.subscribe(this, ['app_user', 'panel']);
  }

  handleEvent(...[event]: EventOn<'app_user' | 'panel'>): void {
    // Only the card that offered the purchase closes: another one may have opened since.
    const isRefilled = event === `${this.$('#inline_card_out_of_attribute').data('type')}_purchased`;
    if (isRefilled || CLOSING_EVENTS.has(event)) this.dismissCard();
  }

  /** Replaces the open card without an event. With `overPage` the card covers the header too. */
  override render(...request: InlineCardRequest): void {
    const [key, data, overPage] = request;
    const { [key]: card } = CARDS;
    // The server repeats the result of a match until the player has read it.
    const isSame = _.isEqual(this.unreadRequest, request);
    if (this.unreadRequest && !isSame && this.el.isConnected) this.progress?.putBack(this.unreadRequest);
    this.unreadRequest = card?.stays ? request : undefined;
    this.$el.remove();
    if (!card) {
      this.framework.log(`InlineCardView :: There is no card ${key}`);
      return;
    }
    const layer = $(this.framework.html('generic_inline_card_template'));
    if (card.stays) layer.addClass('can-wait');
    if (overPage === true) layer.addClass('top-0 z-2010 pt-100');
    this.setElement(layer.prependTo(overPage || key === 'modal_full' ? '#mobile_wrapper' : '#game_container'));
    addLayer(this, { stays: card.stays });
    drawCard<InlineCardView, unknown>(this, card as InlineCard<unknown>, data);
    OrrinMobile.updateFooter();
  }

  /** Closes the card. If `silent` is exactly true, the context stays as it is and no event is sent. */
  dismissCard(silent?: boolean | ViewEvent): false {
    const wasOpen = this.el.isConnected;
    this.$el.remove();
    const { close_callback } = this;
    this.close_callback = undefined;
    close_callback?.execute();
    if (silent === true) return false;
    this.framework.notify('inline_card_dismissed', 'app');
    // If the callback has opened another card, reverting the context would close it.
    if (wasOpen && !this.el.isConnected) OrrinMobile.revertModalContext();
    OrrinMobile.updateFooter();
    this.progress?.showWaiting();
    return false;
  }

  close(): void {
    this.dismissCard();
  }

  /** Closes the card and shows why the server refused the request. */
  closeRefused(msg?: string): void {
    this.dismissCard();
    showRefusal(msg);
  }

  /** Also called by the headers of events. */
  buyStamina(): void {
    OrrinMobile.setAnalyticsScreen('inline_card_buy_stamina');
    openPanel('stamina_panel_view', 'StaminaPanelView', (panel) => panel.render());
  }

  /** Offers war tokens for the player or a member of their guild. `seconds` is the time until the next free token. */
  buyTokens(tokens: number, max: number, seconds: number | false, member?: number | string): void {
    OrrinMobile.setAnalyticsScreen('inline_card_war_buy_tokens');
    const draw = (panel: TokenPanelView) => panel.render({ tokens, max, seconds, member });
    openPanel('token_panel_view', 'TokenPanelView', draw);
  }

  spawnArmingModal(): false {
    load('load_arming/', (answer) => {
      this.dismissCard();
      arming().render(answer);
    });
    return false;
  }

  goToArmItem(): false {
    this.dismissCard();
    profile().goToArming();
    return false;
  }
}
