import $ from 'jquery';
import _ from 'underscore';
import type { Callback } from '../../framework/callback';
import type { EventOn } from '../../framework/events';
import { addLayer, load, OrrinMobile } from '../application';
import { arming, profile } from '../application/navigation/screens';
import type { User } from '../models';
import { drawCard } from '../shell/cards';
import { openPanel } from '../shell/panels';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';

import type { InlineCard } from './card';
import { Progress } from './progress';
import type { TokenPanelView } from './refills/panels/token-panel-view';
import { CARDS, type InlineCardRequest } from './table';

/** Their panels need the place. */
const MAKES_WAY_FOR: ReadonlySet<string> = new Set([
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
 * What the cards are is said by their families.
 */
@view<InlineCardView>({
  events: {
    'click .alert-close, .bb_close_inline_card, #bb_inline_card_modal': 'dismissCard',
    'click .arm_item': 'goToArmItem',
  },
})
export class InlineCardView extends ZEPView<User> {
  /** Runs once, at the next dismissal. It outlives a card that another one replaces. */
  close_callback?: Callback;
  progress?: Progress;
  /** What the card tells, if it is one that stays. */
  private news?: InlineCardRequest;

  postInit({ user }: { user?: User }): void {
    if (!user) return;
    this.model = user;
    this.progress = new Progress(this);
    this.framework.subscribe(this, ['app_user', 'panel']);
  }

  handleEvent(...[event]: EventOn<'app_user' | 'panel'>): void {
    // A purchase may have brought a card of its own, which stays.
    const isServed = event === `${this.$('#inline_card_out_of_attribute').data('type')}_purchased`;
    if (isServed || MAKES_WAY_FOR.has(event)) this.dismissCard();
  }

  /** The card that is there goes without a word, and comes again if it is news. `overPage` covers the header too. */
  override render(...request: InlineCardRequest): void {
    const [key, data, overPage] = request;
    const { [key]: card } = CARDS;
    // The result of a match comes until it has been read.
    const isSame = _.isEqual(this.news, request);
    if (this.news && !isSame && this.el.isConnected) this.progress?.putBack(this.news);
    this.news = card?.stays ? request : undefined;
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

  /** Exactly true is silent: the player's context stays, and nobody is told. */
  dismissCard(silent?: boolean | ViewEvent): false {
    const wasOpen = this.el.isConnected;
    this.$el.remove();
    const { close_callback } = this;
    this.close_callback = undefined;
    close_callback?.execute();
    if (silent === true) return false;
    this.framework.notify('inline_card_dismissed', 'app');
    // Going back would take away a card that the callback has opened.
    if (wasOpen && !this.el.isConnected) OrrinMobile.revertModalContext();
    OrrinMobile.updateFooter();
    this.progress?.showWaiting();
    return false;
  }

  close(): void {
    this.dismissCard();
  }

  /** The headers of events lead to these two as well. */
  buyStamina(): void {
    OrrinMobile.setAnalyticsScreen('inline_card_buy_stamina');
    openPanel('stamina_panel_view', 'StaminaPanelView', (panel) => panel.render());
  }

  /** War tokens, for the player or a member of the guild. `seconds` are those until the next one comes by itself. */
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
