import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { closeLayers, OrrinMobile, player } from '../../application';
import { showRaids } from '../../application/navigation/router-shortcuts';
import * as screens from '../../application/navigation/screens';
import type { TopNotifPayload } from '../../application/session/top-notices';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { showPlayer } from '../people';

/** Time after which a notice disappears by itself. */
const DISPLAY_MS = 3000;
/** Pixels that a finger must move for a drag, and for removing the notice. */
const MIN_DRAG = 3;
const MIN_SWIPE = 15;

/** Tap handlers by the notice's element id. */
const TAPS = {
  'pvp-top-notification': 'onPVPEnemyClick',
  'faction-raid-top-notification': 'onFactionRaidClick',
  'faction-quest-top-notif': 'onFactionQuestClick',
  'battle-royale-top-notif': 'onBattleRoyaleClick',
  'battle-pass-top-notif-rewards': 'onBattlePassRewardsClick',
  'battle-pass-top-notif-challenges': 'onBattlePassChallengesClick',
} as const;

/** Shows notices about events elsewhere in the game at the top of the screen, one at a time. */
@view<TopNotificationView>({
  events: {
    'click .top-notif-arrow-container': 'onNotificationDropDown',
    'click .swipe-away': 'onNotificationClick',
    'pointerdown .swipe-away': 'onNotificationMouseDown',
    'pointermove .swipe-away': 'onNotificationMouseMove',
    animationend: 'onMovementEnd',
    transitionend: 'onMovementEnd',
  },
})
export class TopNotificationView extends ZEPView {
  /** Waiting notices. The first one is shown next. */
  queue: TopNotifPayload[] = [];
  private notificationTimeOut?: number;
  private startingDragPoint?: { x: number; y: number };
  private dragging = false;

  postInit(): void {
    this.framework.subscribe(this, 'top_notif');
    this.framework.subscribe(this, 'app');
  }

  /** Adds notices to the queue. Every event of the game is also a chance to show the next one. */
  handleEvent(...[event, data]: EventOn<'app' | 'top_notif'>): void {
    if (player().isInFtue()) return;
    // Drops the previous player's notices.
    if (!player().isSignedIn()) this.queue = [];
    if (event === 'add_to_queue') this.queue.push(data);
    if (event === 'add_to_queue_if_empty' && !this.queue.length) this.queue.push(data);
    if (event === 'prepend_notif_to_queue') this.queue.unshift(data);
    if (event === 'prepend_notif_to_queue' || this.header_is_hidden) this.clearCurrentNotif();
    if (!this.notif_showing) this.renderNextQueuedNotification();
  }

  get notif_showing(): boolean {
    return this.el.isConnected;
  }

  get header_is_hidden(): boolean {
    return this.framework.config('context.header_hidden_contexts').includes(OrrinMobile.getCurrentContext());
  }

  /** Shows the next notice. Empty ones are skipped: the player has disabled them. */
  renderNextQueuedNotification(): void {
    if (this.header_is_hidden) return;
    const { template_name, template_vars } = this.queue.shift() ?? {};
    if (!template_name || !template_vars) return;
    const top_notif_content_html = this.framework.html(template_name, template_vars);
    const notice = $(this.framework.html('generic_top_notif_template', { top_notif_content_html }));
    this.setElement(notice.appendTo('#mobile_wrapper'));
    this.initializeNotificationTimeOut();
  }

  updateNotificationQueue(): void {
    this.clearCurrentNotif();
    this.renderNextQueuedNotification();
  }

  /** Removes the notice, and ends a drag that is still going on, so that it doesn't move the next one. */
  clearCurrentNotif(): void {
    this.stopTimeOut();
    this.startingDragPoint = undefined;
    this.dragging = false;
    this.$el.remove();
  }

  /** Opens or closes the full text. The notice doesn't disappear while its full text is open. */
  onNotificationDropDown(): false {
    const text = this.$('.top-notif-text').toggleClass('collapsed');
    this.$('#top-notif-arrow-icon').toggleClass('message-icon-arrow-down message-icon-arrow-up');
    if (text.hasClass('collapsed')) this.initializeNotificationTimeOut();
    else this.stopTimeOut();
    return false;
  }

  // --- dragging

  onNotificationMouseDown({ pageX = 0, pageY = 0 }: ViewEvent): void {
    this.startingDragPoint = { x: pageX, y: pageY };
    this.dragging = false;
  }

  onNotificationMouseMove({ buttons, pageX = 0, pageY = 0 }: ViewEvent): void {
    if (!buttons || !this.startingDragPoint) return;
    const { x, y } = this.startingDragPoint;
    const offset = pageY - y;
    if (Math.hypot(pageX - x, offset) <= MIN_DRAG) return;
    this.dragging = true;
    if (offset < 0) this.$('.swipe-away').css('translate', `0 ${offset < -MIN_SWIPE ? '-100%' : `${offset}px`}`);
  }

  /** Shows the next notice after this one has moved off the screen. */
  onMovementEnd({ target }: ViewEvent): void {
    if (target.dataset.name) this.updateNotificationQueue();
  }

  // --- tapping

  /** Handles a tap. The browser also reports a click at the end of a drag, which is ignored. */
  onNotificationClick({ currentTarget }: ViewEvent): void {
    if (this.dragging) return;
    closeLayers();
    this[TAPS[currentTarget.id as keyof typeof TAPS]]();
  }

  onPVPEnemyClick(): void {
    const id = this.$('#top-notif-pvp-enemy-name').attr('data-id');
    this.clearCurrentNotif();
    if (id) showPlayer(id);
  }

  onFactionRaidClick(): void {
    this.clearCurrentNotif();
    showRaids();
  }

  onFactionQuestClick(): void {
    this.clearCurrentNotif();
    screens.faction().renderFactionExternal(player().get('faction_id') ?? '', false, false, true);
  }

  onBattleRoyaleClick(): void {
    this.clearCurrentNotif();
    screens.battleRoyale().loadBattleRoyale();
  }

  /** The battle pass hides the header, and with it this notice, so there is nothing to remove here. */
  onBattlePassRewardsClick(): void {
    screens.battlePass().showRewards();
  }

  onBattlePassChallengesClick(): void {
    screens.battlePass().showChallenges();
  }

  private initializeNotificationTimeOut(): void {
    const leave = () => this.$('#fade-away-container').addClass('fade-away-anim');
    this.notificationTimeOut = window.setTimeout(leave, DISPLAY_MS);
  }

  private stopTimeOut(): void {
    clearTimeout(this.notificationTimeOut);
    this.$('#fade-away-container').removeClass('fade-away-anim');
  }
}
