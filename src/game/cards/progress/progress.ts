import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { card } from '../../application/navigation/screens';
import type { Alert } from '../../models/player-record';
import type { InlineCardView } from '../inline-card-view';
import type { InlineCardRequest } from '../table';
import { closeSkill } from './skills';

/** Tells the player of achievements and new levels, one after the other, and of what they unlock. */
export class Progress {
  private waiting: InlineCardRequest[] = [];

  constructor(private readonly host: InlineCardView) {
    const { model: user, framework } = host;
    host.listenTo(user, 'change:alert', () => this.pushAlerts(user.get('alert')));
    framework.subscribe(this, ['app', 'app_user']);
  }

  handleEvent(...[event, data]: EventOn<'app' | 'app_user'>): void {
    if (event === 'skill_point_updated') this.updateSkillPoints(data);
    else if (event === 'skill_allocator_closed') this.checkForUnlocks();
    // Another screen takes the card away without closing it.
    else if (event === 'context_changed') this.showWaiting();
    else if (event === 'session_over') this.forget();
  }

  /**
   * Shows the alert that has waited for a card to go. Not at once: what has closed it may open another, or be a
   * record of the player that is still to be stored.
   */
  showWaiting(): void {
    queueMicrotask(() => {
      const { model, el } = this.host;
      if (this.waiting.length && !el.isConnected && !model.isInFtue()) this.renderAlert();
    });
  }

  /**
   * At once, unless a card is open: it may tell of something won too, or the player is in the middle of it. Its buttons
   * would lead out of the tutorial.
   */
  tell(...card: InlineCardRequest): void {
    this.waiting.push(card);
    if (!this.host.el.isConnected && !this.host.model.isInFtue()) this.renderAlert();
  }

  /** For what another card has covered before it was closed. */
  putBack(card: InlineCardRequest): void {
    this.waiting.unshift(card);
  }

  /** Shows the next alert in place of the last, or nothing more. */
  renderAlert(): void {
    const next = this.waiting.shift();
    this.host.$el.remove();
    if (next) this.host.render(...next);
  }

  private forget(): void {
    this.waiting = [];
    this.host.close_callback = undefined;
  }

  private pushAlerts(alerts?: Alert[]): void {
    if (!alerts?.length) return;
    // The next level may bring the very same, which must be news again.
    this.host.model.set('alert', [], { silent: true });
    const cards = alerts.map((alert): InlineCardRequest => ['a_id' in alert ? 'achievement' : 'lvl_up', alert]);
    // Only the tutorial can't wait, neither for an open card nor for other news: it goes on from this one.
    const isAwaited = this.host.model.isInFtue();
    this.waiting = isAwaited ? [...cards, ...this.waiting] : [...this.waiting, ...cards];
    if (isAwaited || !this.host.el.isConnected) this.renderAlert();
  }

  /** The last point closes the card that it was spent on. */
  private updateSkillPoints(count: number): void {
    const shown = $('#alert_user_skill_points').text(count);
    if (shown.length && count <= 0) closeSkill(this.host);
  }

  private checkForUnlocks(): void {
    const { model } = this.host;
    if (model.get('unlocks')?.length) card().parseUnlockData(model);
  }
}
