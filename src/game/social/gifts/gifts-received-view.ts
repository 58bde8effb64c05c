import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { gifts } from '../../application/navigation/screens';
import { safeMarkup, showToast } from '../../shell';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { pathOf } from '../paths';
import { transactInRow } from '../transact-in-row';
import type { GiftResult, GiftsAnswer, ReceivedGift } from './answers';
import { openPane } from './pane';
import { commonVars, type GiftRow, groupByItem, receivedRow, returnedGiftRow } from './rows';

// Texts of the banner, for many pending gifts, one and none.
const MANY = { title: 'gifts.gifts_for_you', note: 'gifts.one_moves' } as const;
const ONE = { title: 'gifts.gift_for_you', note: 'gifts.it_moves' } as const;
const NONE = { title: 'gifts.all_unpacked', note: 'gifts.last_one' } as const;

const isPending = ({ accepted }: ReceivedGift): boolean => !flagIn(accepted);

/** Lists the gifts that the player has received. They can be accepted, ignored and returned. */
@view<GiftsReceivedView>({
  events: {
    'click .accept_all_gifts': 'acceptAll',
    'click .send_all_gifts': 'sendAll',
    'click .send_more_gifts': 'sendMore',
    'click .bb_accept_gift': 'acceptGift',
    'click .bb_ignore_gift': 'ignoreGift',
    'click .bb_send_back_gift': 'sendBack',
  },
})
export class GiftsReceivedView extends ZEPView {
  /** Listed gifts, by id. */
  private received = new Map<string, ReceivedGift>();
  /** Number of gifts that the player hasn't accepted or ignored yet. */
  private pending = 0;

  override render(answer: GiftsAnswer): void {
    openPane(this);
    this.draw(answer);
  }

  // --- one gift

  acceptGift(tap: ViewEvent): void {
    this.respond(tap, 'do_accept_gift', (gift, { can_gift, msg }) => {
      showToast('success', this.getText('gifts.accepted'));
      const row = receivedRow(this, { ...gift, accepted: true, can_gift });
      return { ...row, ...(msg && { text: msg }), is_new: !OrrinMobile.shouldDisableAnimations() };
    });
  }

  ignoreGift(tap: ViewEvent): void {
    this.respond(tap, 'do_ignore_gift', () => {
      const text = this.getText('gifts.ignored');
      showToast('success', text);
      return { title: text, text, is_done: true };
    });
  }

  sendBack(tap: ViewEvent): void {
    const gift = this.giftOf(tap);
    const path = pathOf('do_send_dynamic_gift', gift?.sender_id);
    if (!gift || !path) return;
    transactInRow(this, tap, path, {
      expects: ({ txn }) => flagIn(txn),
      refused: (msg, { can_gift }) => {
        showToast('failure', msg ?? this.getText('gifts.unable_to_send_gift'));
        if (!flagIn(can_gift)) this.replaceRow(gift, receivedRow(this, { ...gift, accepted: true, can_gift }));
      },
      draw: ({ msg }) => {
        const title = this.getText('gifts.gift_sent');
        showToast('success', title);
        this.replaceRow(gift, { title, text_html: safeMarkup(msg), is_done: true });
      },
      refresh: (isLost) => isLost && this.refresh(),
    });
  }

  // --- all gifts

  acceptAll(tap: ViewEvent): void {
    this.transact(tap, 'do_accept_gift_all', {
      expects: ({ response }) => flagIn(response?.txn),
      refused: (msg) => showToast('failure', msg ?? this.getText('gifts.error')),
      draw: (_yes, { response }) => {
        const waiting = [...this.received.values()].filter(isPending);
        const showSummary = () => {
          const opened = groupByItem(waiting.filter(({ id }) => !this.received.has(`${id}`)));
          this.drawSummary('send_back_all', { tap: 'send_all_gifts', opened, msg_html: safeMarkup(response?.msg) });
        };
        this.showGifts([]);
        showSummary();
        // Gifts for which there was no room are still pending.
        this.refreshFrom('get_gifts/', ({ gifts, pending_gifts }) => {
          this.updatePendingBadge(numberIn(pending_gifts));
          // If the player has sent gifts back in the meantime, keep the result on the screen.
          if (!this.$('.send_all_gifts').length) return;
          this.showGifts(listOf(gifts).filter(isPending), pending_gifts);
          if (this.received.size) showSummary();
        });
      },
      refresh: () => this.refresh(),
    });
  }

  sendAll(tap: ViewEvent): void {
    this.transact(tap, 'send_all_gifts', {
      draw: ({ gifts }) => {
        const rows = listOf(gifts).map((gift) => returnedGiftRow(this, gift));
        this.drawRows(rows);
        const none = rows.length ? '' : this.getText('gifts.all_thanked');
        this.drawSummary('send_more', { tap: 'send_more_gifts', msg_html: safeMarkup(none) });
      },
      refresh: () => this.refresh(),
    });
  }

  sendMore(): void {
    gifts().render('share');
  }

  // --- drawing

  private draw({ gifts, pending_gifts }: GiftsAnswer): void {
    this.$('#gifts_action_content').empty();
    this.showGifts(listOf(gifts), pending_gifts);
    if (this.pending) this.drawBanner();
    if (!this.received.size) this.$('#gifts_content').html(this.markup('gifts_none_template', 'gifts'));
  }

  private showGifts(gifts: ReceivedGift[], pending: Numeric = 0): void {
    this.received = new Map(gifts.map((gift) => [`${gift.id}`, gift]));
    this.updatePendingBadge(numberIn(pending));
    this.drawRows(gifts.map((gift) => ({ ...commonVars(gift), ...receivedRow(this, gift) })));
  }

  /** Draws the banner. It stays when no gift is pending: otherwise the rows below would move under the finger. */
  private drawBanner(): void {
    const { pending } = this;
    const texts = pending > 1 ? MANY : pending ? ONE : NONE;
    const vars = {
      title: `${pending > 1 ? `${pending} ` : ''}${this.getText(texts.title)}`,
      note: this.getText(texts.note),
      waits: pending > 0,
      src: this.getImage('gifts'),
    };
    this.$('#gifts_action_content').html(this.markup('gifts_pending_template', 'gifts', vars));
  }

  private drawRows(rows: object[]): void {
    this.$('#gifts_content').html(this.markup('gift_rows_template', 'gifts', { gifts: rows }));
  }

  private drawSummary(
    key: 'send_back_all' | 'send_more',
    vars: { tap: string; opened?: object[]; msg_html?: Markup },
  ): void {
    const title = this.getText(`gifts.${key}`);
    this.$('#gifts_action_content').html(this.markup('gifts_summary_template', 'gifts', { title, ...vars }));
  }

  private replaceRow(gift: ReceivedGift, row: GiftRow): void {
    const markup = this.markup('received_content_template', 'gifts', { ...commonVars(gift), ...row });
    this.$(`#container_${$.escapeSelector(`${gift.id}`)}`).replaceWith(markup);
  }

  /** Updates the number on the tab, which the player sees on the other tabs, too. */
  private updatePendingBadge(pending: number): void {
    this.pending = Math.max(0, pending);
    $('#gift_pending_badge')
      .text(this.pending || '')
      .toggleClass('hide', !this.pending);
  }

  // --- answering a gift

  private giftOf({ currentTarget }: ViewEvent): ReceivedGift | undefined {
    return this.received.get(currentTarget.dataset.id ?? '');
  }

  private respond(
    tap: ViewEvent,
    operation: 'do_accept_gift' | 'do_ignore_gift',
    answered: (gift: ReceivedGift, response: NonNullable<GiftResult['response']>) => GiftRow,
  ): void {
    const gift = this.giftOf(tap);
    const path = pathOf(operation, gift?.sender_id, gift?.inventory_id);
    if (!gift || !path) return;
    transactInRow(this, tap, path, {
      expects: ({ response }) => flagIn(response?.txn),
      refused: (msg) => showToast('failure', msg ?? this.getText('gifts.error')),
      draw: ({ response = {} }) => {
        this.received.set(`${gift.id}`, { ...gift, accepted: true });
        this.updatePendingBadge(this.pending - 1);
        if (this.$('.accept_all_gifts').length) this.drawBanner();
        this.replaceRow(gift, answered(gift, response));
      },
      refresh: () => this.refresh(),
    });
  }

  private refresh(): void {
    this.refreshFrom('get_gifts/', this.draw);
  }
}
