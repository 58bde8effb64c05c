import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { card } from '../../application/navigation/screens';
import type { InlineCardView } from '../inline-card-view';
import type { InlineCardRequest } from '../table';
import { closeSkill } from './skills';

/** Queue of cards for achievements, level-ups and finished quests. They show one after the other. */
export class Progress {
  private waiting: InlineCardRequest[] = [];

  constructor(private readonly host: InlineCardView) {
    const { model: user, framework } = host;
    host.listenTo(user, 'change:alert', () => this.pushAlerts());
    framework.subscribe(this, ['app', 'app_user']);
    // The first record arrives before this view exists. Its news wait for the first screen.
    this.waiting = this.takeAlerts();
  }

  handleEvent(...[event, data]: EventOn<'app' | 'app_user'>): void {
    if (event === 'skill_point_updated') this.updateSkillPoints(data);
    else if (event === 'skill_allocator_closed') this.checkForUnlocks();
    // Changing the screen removes an open card without an event of its own.
    else if (event === 'context_changed') this.showWaiting();
    else if (event === 'session_over') this.reset();
  }

  /**
   * Shows the next waiting card if none is open. Deferred, because the code that closed the last card may open another
   * one, or may still be storing the player's record.
   */
  showWaiting(): void {
    queueMicrotask(() => {
      const { model, el } = this.host;
      if (this.waiting.length && !el.isConnected && !model.isInFtue()) this.renderAlert();
    });
  }

  /**
   * Shows a card now, or after the open one. During the tutorial it has to wait, because its buttons would lead the
   * player out of it.
   */
  announce(...card: InlineCardRequest): void {
    this.waiting.push(card);
    if (!this.host.el.isConnected && !this.host.model.isInFtue()) this.renderAlert();
  }

  /** Queues a card again that another one replaced before the player had closed it. */
  putBack(card: InlineCardRequest): void {
    this.waiting.unshift(card);
  }

  /** Replaces the open card with the next one in the queue, or just removes it if there is none. */
  renderAlert(): void {
    const next = this.waiting.shift();
    this.host.$el.remove();
    if (next) this.host.render(...next);
  }

  private reset(): void {
    this.waiting = [];
    this.host.close_callback = undefined;
  }

  /** Removes the alerts from the player's record and returns their cards. */
  private takeAlerts(): InlineCardRequest[] {
    const alerts = this.host.model.get('alert') ?? [];
    // Cleared, so that an identical alert later still counts as a change.
    if (alerts.length) this.host.model.set('alert', [], { silent: true });
    return alerts.map((alert) => ['a_id' in alert ? 'achievement' : 'lvl_up', alert]);
  }

  private pushAlerts(): void {
    const cards = this.takeAlerts();
    if (!cards.length) return;
    // The tutorial continues from this card, so it can't wait for others.
    const isInTutorial = this.host.model.isInFtue();
    this.waiting = isInTutorial ? [...cards, ...this.waiting] : [...this.waiting, ...cards];
    if (isInTutorial || !this.host.el.isConnected) this.renderAlert();
  }

  /** Updates the points on the skills card, and closes it after the last one. */
  private updateSkillPoints(count: number): void {
    const shown = $('#alert_user_skill_points').text(count);
    if (shown.length && count <= 0) closeSkill(this.host);
  }

  private checkForUnlocks(): void {
    const { model } = this.host;
    if (model.get('unlocks')?.length) card().parseUnlockData(model);
  }
}
