import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { player } from '../../application';
import type { User } from '../../models';
import { view, ZEPView } from '../../views/zep-view';
import { type Card, type CardRequest, drawCard } from './card';
import { CARDS, type Cards } from './cards';
import { takeUnlocks } from './unlocks';

/** A view of another feature that is shown in place of a card. */
export interface InjectableView extends ZEPView {
  injectable: true;
  postRender?(): void;
  /** Runs last, and binds the view's events to the elements that it has drawn. */
  rebind?(): void;
}

/** Shows one card at a time over the whole game. */
@view<CardView>({
  events: {
    'click #bb_dismiss_card, .bb_close_inline_card': 'dismissCard',
    'click .bb_close_inline_card_no_redir': 'dismissCardNoRedir',
  },
})
export class CardView extends ZEPView {
  injectable: InjectableView | null = null;
  /** Latest card that was requested while the open card was locked. It opens after that one. */
  pending: CardRequest<Cards> | null = null;
  private lockedElement: HTMLElement | null = null;

  postInit(): void {
    this.framework.subscribe(this, 'app');
  }

  handleEvent(...[event, data]: EventOn<'app'>): void {
    if (event === 'update_available') this.render('update', data);
    // The player has moved to another screen, so the question whether to exit is outdated.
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

  /** Shows what the player has unlocked since the last time. */
  parseUnlockData(user: User): void {
    const entries = takeUnlocks(user);
    if (entries.length) this.render('ftue_unlock', { entries });
  }

  /** Closes the card and opens the home screen, unless the player still has to choose a character. */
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

  /** Handles the device's back button: closes the card, if it can be closed. Returns whether a card is open. */
  goBack(): boolean {
    if (!this.el.isConnected) return false;
    this.$('.alert-close, #bb_dismiss_card, #bb_dismiss_ios_card').first().trigger('click');
    return true;
  }

  // --- locking the open card

  /** Whether the open card is locked. Other cards then wait until it is closed. */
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
    // As the last element it covers everything else with the same z-index.
    this.setElement($(this.framework.html('generic_card_template')).appendTo('#mobile_wrapper'));
  }
}
