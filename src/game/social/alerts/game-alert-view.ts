/*
 * Shows the pending invites, boosts and earnings, and sends the player's answers to them. A loaded
 * answer passes through update, which stores the alerts and rebuilds the filter, and showKind then
 * draws the header, buttons and rows of the chosen kind from memory. Drawing rows also records
 * which alert belongs to which row, and taps find their alert through that map. An answer to one
 * alert replaces its row alone, while one to a whole kind empties the list and loads the alerts
 * again.
 */
import $ from 'jquery';
import type { TemplateId } from '../../../framework/names';
import { enterContext, load, OrrinMobile, player } from '../../application';
import type { Notifications } from '../../application/answers';
import { showAllies } from '../../application/navigation/router-shortcuts';
import { boosts, card, footer, giftChooser, gifts, header, screen } from '../../application/navigation/screens';
import { safeMarkup, showFilter, showPlayer } from '../../shell';
import { messageIn } from '../../views/refusals';
import { listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { boostAlly } from '../news/boost-ally';
import { pathOf } from '../paths';
import { transactInRow } from '../transact-in-row';
import type { AlertResult, AlertsAnswer, GameAlert } from './answers';
import { detailsOf, KINDS, type Kind } from './kinds';
import {
  type AlertRow,
  acceptedBoostRow,
  acceptedEarningsRow,
  answeredInviteRow,
  commonVars,
  earnerRows,
  idOf,
  type ListedAlert,
  pendingRow,
  returnedGiftRows,
} from './rows';

const confirmation = screen('ignore_confirm_view', 'IgnoreConfirmView');
/**
 * The order matters: setupFilter matches the filter's entries with their counts by position in
 * this list.
 */
const NAMES = Object.keys(KINDS) as Kind[];

/** Lists the invites, boosts and earnings that the player can accept. Gifts have a screen of their own. */
@view<GameAlertView>({
  events: {
    'click #alert_invite_friends, .bb_invite_friends': 'inviteFriends',
    'click #alert_send_gifts': 'sendGifts',
    'click #alert_send_boosts, .bb_spawn_boost': 'sendBoosts',
    'click #alert_view_captains': 'viewCaptains',
    'click .bb_alert_accept': 'alertAccept',
    'click .bb_alert_ignore': 'alertIgnore',
    'click .bb_alert_accept_all': 'alertAcceptAll',
    'click .bb_alert_ignore_all': 'spawnConfirmIgnoreModal',
    'click .face, .bb-profile-link': 'viewProfile',
    'click .bb_reply_invite_gift': 'sendInviteGift',
    'click .bb_send_boost_back': 'sendBackBoost',
    'click .bb_send_all_gifts': 'sendAllGifts',
  },
})
export class GameAlertView extends ZEPView {
  /** Alerts that the player hasn't answered yet. */
  private alerts: GameAlert[] = [];
  /** Alerts on the screen, by the id of their row. Some of them may be answered already. */
  private alertsByRow = new Map<string, GameAlert>();
  /**
   * The kind on the screen. "Accept All" acts on it, so it has to change together with the rows.
   */
  private filter_key: Kind = 'all';
  /**
   * Only for the badge on the link to the gifts, as gifts aren't listed here.
   */
  private pending_gifts = 0;

  /**
   * The current screen stays until the answer arrives. Then the order counts: the markup must be
   * in the page before setElement looks for its wrapper, and filter_key must be set before
   * setAlerts, which draws that kind.
   */
  override render(kind: Kind = 'all'): void {
    load('load_new_alerts/', (answer) => {
      header().setTitle(this.getText('header.alerts'), true);
      $('#game_content').html(this.framework.html('game_alert_template'));
      this.setElement($('#game_alert_wrapper'));
      this.filter_key = kind;
      OrrinMobile.setAnalyticsScreen(kind === 'all' ? 'alerts' : detailsOf(kind).screen);
      this.setAlerts(answer);
      enterContext(this, 'inline', 'game_alerts_view');
    });
  }

  // --- links to other screens

  inviteFriends(): void {
    footer().navClan();
  }

  sendGifts(): void {
    gifts().render('received');
  }

  sendBoosts(): void {
    boosts().render();
  }

  viewCaptains(): void {
    showAllies();
  }

  /**
   * A uid on the tapped element comes first, then the sender of the row's alert. Alerts with a
   * count, such as earnings, have no sender to show and open nothing without a uid.
   */
  viewProfile(tap: ViewEvent): void {
    const alert = this.alertOf(tap);
    // The player may have tapped another player's name in the message.
    const id = tap.currentTarget.dataset.uid ?? (alert?.count ? undefined : alert?.u_id);
    if (id) showPlayer(id);
  }

  // --- one alert

  alertAccept(tap: ViewEvent): void {
    const alert = this.alertOf(tap);
    if (alert?.type === 'invite') {
      this.respond(tap, alert, pathOf('do_accept_invite', alert.u_id), 'accept_invite', answeredInviteRow);
    } else if (alert?.type === 'boost') {
      // Type before sender: a boost of type 2 from player 5 is accepted with do_accept_boost/2/5.
      this.respond(tap, alert, pathOf('do_accept_boost', alert.b_id, alert.u_id), 'accept_boost', acceptedBoostRow);
    } else if (alert?.type === 'earnings') {
      this.respond(tap, alert, 'do_accept_earnings', 'accept_earnings', acceptedEarningsRow);
    }
  }

  alertIgnore(tap: ViewEvent): void {
    const alert = this.alertOf(tap);
    if (alert) this.respond(tap, alert, pathOf('do_ignore_invite', alert.u_id), 'ignore_invite', answeredInviteRow);
  }

  /** Opens the gifts for a new ally. */
  sendInviteGift(tap: ViewEvent): void {
    const u_id = this.alertOf(tap)?.u_id;
    if (u_id) giftChooser().reRenderShare({ single_share_modal: true, u_id });
  }

  sendBackBoost(tap: ViewEvent): void {
    const alert = this.alertOf(tap);
    if (!alert) return;
    const { u_id = '', name: alias = '', b_id = '' } = alert;
    // Without its button the row can't send the same boost twice.
    const done = () => $(tap.currentTarget).remove();
    // The last callback loads the alerts again only if the answer was lost. After a refusal the
    // list stays as it is.
    boostAlly(this, tap, b_id, { u_id, alias }, done, (isLost) => isLost && this.refresh());
  }

  /**
   * Sends the answer to one alert and, on success, puts the finished row in place of the pending
   * one. The caller's rowOf supplies what differs between the kinds of answer.
   */
  private respond(
    tap: ViewEvent,
    alert: GameAlert,
    path: ResponsePath | undefined,
    action: string,
    rowOf: (view: ZEPView, answer: AlertResult) => AlertRow,
  ): void {
    if (!path) return;
    OrrinMobile.logAnalyticsEvent('alerts', { action });
    transactInRow(this, tap, path, {
      expects: () => true, // Some successful answers are empty.
      draw: (answer) => {
        // The alert leaves the pending list but stays in alertsByRow, because buttons in the
        // finished row, such as the one that sends a boost back, still need it.
        this.removeAlert(alert);
        // Later parts win: the fields from rowOf replace those of the pending row, so that "Clan
        // Invite" becomes "Invite Accepted" while the rest stays.
        const row = { ...commonVars(alert), ...pendingRow(this, alert), is_done: true, ...rowOf(this, answer) };
        // The list may have been redrawn since the tap, so find the row by its id.
        this.$(`#${$.escapeSelector(idOf(alert))}`).replaceWith(this.markup('received_content_template', 'gifts', row));
        // Without new counts the filter is left alone. Calling setupFilter with nothing would set
        // its badges to zero.
        if (answer.notifications) this.setupFilter(answer.notifications);
      },
      refresh: () => this.refresh(),
    });
  }

  /** Earnings are always collected together. */
  private removeAlert({ type, ...alert }: GameAlert): void {
    // Alerts are compared by id and not as objects, since a reload may have replaced the objects
    // after the tap.
    this.alerts = this.alerts.filter((one) =>
      type === 'earnings' ? one.type !== type : idOf(one) !== idOf({ type, ...alert }),
    );
  }

  // --- all alerts of a type

  alertAcceptAll(tap: ViewEvent): void {
    // Kept for the callbacks below, as the player may choose another filter before the answer
    // arrives.
    const { filter_key: kind } = this;
    // ACCEPT_ALL has no entry for the mixed list.
    if (kind === 'all') return;
    const { path, action } = ACCEPT_ALL[kind];
    OrrinMobile.logAnalyticsEvent('alerts', { action });
    this.transact(tap, path, {
      data: kind === 'boost' ? { user_id_array: this.sendersByKind() } : undefined,
      expects: () => true, // Some successful answers are empty.
      draw: (_yes, answer) => {
        // A message from the server takes precedence. Only boosts have a text of their own to fall
        // back on.
        const done = kind === 'boost' ? this.getText('game_alert.all_boosts_accepted') : '';
        // Done before the reload, so that a change of filter in between doesn't show the accepted
        // alerts again.
        this.alerts = this.alerts.filter(({ type }) => type !== kind);
        this.drawRows([]);
        this.drawActions('gifts_summary_template', {
          title: this.getText('game_alert.send_all_gift_action'),
          tap: 'bb_send_all_gifts',
          msg_html: safeMarkup(messageIn(answer) ?? done),
        });
        // Boosts for which there was no room are still pending.
        this.refreshFrom('load_new_alerts/', (answer) => {
          // Not setAlerts, because showKind would replace the button for sending gifts back with
          // the usual actions.
          this.update(answer);
          // If the player has sent gifts back in the meantime, keep the result on the screen.
          if (this.$('.bb_send_all_gifts').length) this.drawRows(this.rowsOf(kind));
        });
      },
      refresh: () => this.refresh(),
    });
  }

  spawnConfirmIgnoreModal(): void {
    card().renderInjectable(confirmation());
  }

  /** Sends a gift back to all players whose boosts or invites were accepted. */
  sendAllGifts(tap: ViewEvent): void {
    this.transact(tap, 'send_all_gifts/', {
      draw: (answer) => {
        const rows = returnedGiftRows(this, answer.gifts);
        // Also removes the button that alertAcceptAll looks for after its reload, so a late list
        // can't overwrite these results.
        this.drawActions();
        this.drawRows(rows);
        if (!rows.length)
          $('<p class="empty"></p>').text(this.getText('gifts.all_thanked')).appendTo('#game_alert_contents');
      },
      refresh: () => this.refresh(),
    });
  }

  /**
   * Groups the senders of pending boosts by boost type. Boosts of type 2 from player 5 and of type
   * 1 from player 8 give { 1: [8], 2: [5] }. Further boosts of a type are appended to its list.
   */
  private sendersByKind(): Record<string, Numeric[]> {
    const senders: Record<string, Numeric[]> = {};
    for (const { type, b_id = '', u_id = '' } of this.alerts) {
      if (type === 'boost') senders[b_id] = [...(senders[b_id] ?? []), u_id];
    }
    return senders;
  }

  // --- drawing

  private setAlerts(answer: AlertsAnswer): void {
    this.update(answer);
    this.showKind(this.filter_key);
  }

  private update({ alerts, pending_gifts, notifications }: AlertsAnswer): void {
    // The new list replaces the old one completely, so alerts missing from the answer disappear.
    this.alerts = listOf(alerts);
    this.pending_gifts = numberIn(pending_gifts);
    // If the answer has no counts, those in the player's record are used, and without these every
    // badge is zero.
    this.setupFilter(notifications ?? player().get('notifications') ?? {});
  }

  /**
   * Loads the alerts again and draws them with the filter that is currently chosen.
   */
  refresh(): void {
    this.refreshFrom('load_new_alerts/', this.setAlerts);
  }

  private setupFilter(notifications: Notifications): void {
    const counts = NAMES.map((kind) => {
      const { count } = detailsOf(kind);
      // Kinds without a counter, and counts below zero, add nothing to the sum.
      return count ? Math.max(0, numberIn(notifications[count])) : 0;
    });
    const sum = counts.reduce((total, count) => total + count, 0);
    // The filter is built anew for each set of counts, so the old one has to go first.
    this.$('#alert_filter_container').empty();
    showFilter({
      view_name: 'alert',
      filter_div: 'alert_filter_container',
      filter_item_list: NAMES.map((key, place) => ({
        key,
        name: this.getText(`filter_alert.${key}`),
        badge: key === 'all' ? sum : counts[place],
        default: key === this.filter_key,
      })),
      has_badges: sum > 0,
      // Choosing a kind loads nothing. It draws from the alerts in memory.
      callback: (key) => {
        OrrinMobile.setAnalyticsScreen(detailsOf(key as Kind).screen);
        this.showKind(key as Kind);
      },
    });
  }

  private showKind(kind: Kind): void {
    const { links, note } = detailsOf(kind);
    this.filter_key = kind;
    // False instead of 0, so that no badge appears when there are no gifts.
    const badge = this.pending_gifts > 0 && this.pending_gifts;
    const vars = {
      note: note && this.getText(note),
      links: links.map(({ id, icon, text }) => ({
        ...{ id, icon, text: this.getText(text) },
        badge: id === 'alert_send_gifts' && badge,
      })),
    };
    this.$('#game_alert_header').html(this.framework.html('game_alert_header_template', vars));
    const rows = this.rowsOf(kind);
    const bar = { ignore: kind === 'invite', coins: kind === 'earnings' };
    // The mixed list gets no "Accept All", because each kind has its own request.
    if (rows.length && kind !== 'all') this.drawActions('alert_accept_all_template', bar);
    else this.drawActions();
    if (rows.length) this.drawRows(rows);
    else this.drawEmptyList(kind);
  }

  private rowsOf(kind: Kind): ListedAlert[] {
    if (kind === 'earnings') {
      // The mixed list shows earnings as one summary row. Here the last earnings alert is split
      // into a row for each of its top earners instead.
      const [earnings] = this.alerts.filter(({ type }) => type === 'earnings').slice(-1);
      return earnerRows(this, listOf(earnings?.top_earn));
    }
    const alerts = this.alerts.filter(({ type }) => (kind === 'all' ? type !== 'gift' : type === kind));
    return alerts.map((alert) => [alert, pendingRow(this, alert)]);
  }

  private drawRows(rows: ListedAlert[]): void {
    // Rebuilt together with the markup, since alertOf can only find rows that are in this map.
    this.alertsByRow = new Map(rows.map(([alert]) => [idOf(alert), alert]));
    const gifts = rows.map(([alert, row]) => ({ ...commonVars(alert), ...row }));
    this.$('#game_alert_contents').html(this.markup('gift_rows_template', 'gifts', { gifts }));
  }

  private drawEmptyList(kind: Kind): void {
    const { icon, text, tap, note } = detailsOf(kind).empty;
    const vars = { icon, tap, text: this.getText(text), note: this.getText(note) };
    // No rows are left, so no id may lead to an earlier alert.
    this.alertsByRow.clear();
    this.$('#game_alert_contents').html(this.framework.html('no_alerts_template', vars));
  }

  /** Draws the buttons that apply to all listed alerts. */
  private drawActions(template?: TemplateId, vars?: object): void {
    // Without a template this removes the buttons.
    this.$('#game_alert_actions').html(template ? this.markup(template, 'game_alert', vars) : '');
  }

  /**
   * Finds the alert through the id of the surrounding list item. It is undefined if the map has no
   * such row, so callers have to check.
   */
  private alertOf({ currentTarget }: ViewEvent): GameAlert | undefined {
    return this.alertsByRow.get($(currentTarget).closest('li').attr('id') ?? '');
  }
}

/**
 * Earnings use the same path as in a single row, because one request collects them all.
 */
const ACCEPT_ALL = {
  invite: { path: 'do_accept_invite_all', action: 'accept_all_invites' },
  earnings: { path: 'do_accept_earnings', action: 'accept_earnings' },
  boost: { path: 'do_accept_boost_all/', action: 'accept_all_boosts' },
} as const;

/**
 * The paths that respond may send. Each of them is answered with an AlertResult, which rowOf
 * relies on.
 */
type ResponsePath = `do_${'accept' | 'ignore'}_invite/${string}` | `do_accept_boost/${string}` | 'do_accept_earnings';
