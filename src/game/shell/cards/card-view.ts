import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { player } from '../../application';
import type { User } from '../../models';
import { view, ZEPView } from '../../views/zep-view';
import { type Card, type CardRequest, drawCard } from './card';
import { CARDS, type Cards } from './cards';
import { takeUnlocks } from './unlocks';

/** A view of another feature that takes the place of a card. */
export interface InjectableView extends ZEPView {
  injectable: true;
  /** Runs once the view is on the page. */
  postRender?(): void;
  /** Binds the view to what it has drawn. */
  rebind?(): void;
}

/** Covers the whole game with one card at a time. */
@view<CardView>({
  events: {
    'click #bb_dismiss_card, .bb_close_inline_card': 'dismissCard',
    'click .bb_close_inline_card_no_redir': 'dismissCardNoRedir',
  },
})
export class CardView extends ZEPView {
  injectable: InjectableView | null = null;
  /** The last card that was asked for while another kept its place. */
  pending: CardRequest<Cards> | null = null;
  private lockedElement: HTMLElement | null = null;

  postInit(): void {
    this.framework.subscribe(this, 'app');
  }

  handleEvent(...[event, data]: EventOn<'app'>): void {
    if (event === 'update_available') this.render('update', data);
    // Somewhere else than where the player wanted to leave from.
    if (event === 'context_changed' && this.$('#bb_confirm_exit').length) this.dismissCardNoRedir();
  }

  override render(...request: CardRequest<Cards>): void {
    if (this.locked) {
      this.pending = request;
      return;
    }
    this.pending = null;
    const [key, data] = request;
    this.openLayer();
    drawCard<CardView, unknown>(this, CARDS[key] as Card<CardView, unknown>, data);
  }

  renderInjectable(injectable: InjectableView): void {
    this.openLayer();
    this.injectable = injectable;
    injectable.render();
    this.$el.append(injectable.el);
    injectable.postRender?.();
    injectable.rebind?.();
  }

  /** Tells of what the player has unlocked since the last time. */
  parseUnlockData(user: User): void {
    const entries = takeUnlocks(user);
    if (entries.length) this.render('ftue_unlock', { entries });
  }

  /** Leads home, unless the player has yet to choose a character. */
  dismissCard(): void {
    this.dismissCardNoRedir();
    const footer = this.framework.fetchView('footer');
    if (footer && player().get('char_sel') !== 1) footer.navHome();
  }

  dismissCardNoRedir(): void {
    this.injectable?.remove();
    this.injectable = null;
    $('#card_container').remove();
  }

  /** The device's way back closes it, where it can be closed. Whether there is one. */
  goBack(): boolean {
    if (!this.el.isConnected) return false;
    this.$('.alert-close, #bb_dismiss_card, #bb_dismiss_ios_card').first().trigger('click');
    return true;
  }

  // --- a card that keeps its place

  /** Other cards wait for as long as it is there. */
  get locked(): boolean {
    return this.lockedElement?.isConnected ?? false;
  }

  lock(): void {
    this.lockedElement = this.el;
  }

  unlock(): void {
    this.lockedElement = null;
    if (this.pending) this.render(...this.pending);
  }

  private openLayer(): void {
    this.dismissCardNoRedir();
    // Last, so that it covers what else lies on its level.
    this.setElement($(this.framework.html('generic_card_template')).appendTo('#mobile_wrapper'));
  }
}
