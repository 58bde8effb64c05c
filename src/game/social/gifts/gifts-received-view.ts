import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { gifts } from '../../application/navigation/screens';
import { safeMarkup, showToast } from '../../shell';
import { flagIn, listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { act } from '../act';
import { pathOf } from '../paths';
import type { GiftAnswered, GiftsAnswer, ReceivedGift } from './answers';
import { newGround } from './ground';
import { type GiftRow, picturesOf, piled, receivedRow, returnedRow } from './rows';

/** What the banner says of those that wait. */
const MANY = { title: 'gifts.gifts_for_you', note: 'gifts.one_moves' } as const;
const ONE = { title: 'gifts.gift_for_you', note: 'gifts.it_moves' } as const;
const NONE = { title: 'gifts.all_unpacked', note: 'gifts.none_moves' } as const;

const isPending = ({ accepted }: ReceivedGift): boolean => !flagIn(accepted);

/** Gifts from others, to be accepted and returned. */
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
  /** By the ids of their rows. */
  private received = new Map<string, ReceivedGift>();
  /** How many wait for an answer. */
  private pending = 0;

  override render(answer: GiftsAnswer): void {
    newGround(this);
    this.draw(answer);
  }

  // --- one gift

  acceptGift(tap: ViewEvent): void {
    this.answer(tap, 'do_accept_gift', (gift, { can_gift, msg }) => {
      showToast('success', this.getText('gifts.accepted'));
      const row = receivedRow(this, { ...gift, accepted: true, can_gift });
      return { ...row, ...(msg && { text: msg }), pops: !OrrinMobile.shouldDisableAnimations() };
    });
  }

  ignoreGift(tap: ViewEvent): void {
    this.answer(tap, 'do_ignore_gift', () => {
      const text = this.getText('gifts.ignored');
      showToast('success', text);
      return { title: text, text, calm: true };
    });
  }

  sendBack(tap: ViewEvent): void {
    const gift = this.giftOf(tap);
    const path = pathOf('do_send_dynamic_gift', gift?.sender_id);
    if (!gift || !path) return;
    act(this, tap, path, {
      expects: ({ txn }) => flagIn(txn),
      refused: (msg, { can_gift }) => {
        showToast('failure', msg ?? this.getText('gifts.unable_to_send_gift'));
        if (!flagIn(can_gift)) this.change(gift, receivedRow(this, { ...gift, accepted: true, can_gift }));
      },
      draw: ({ msg }) => {
        const title = this.getText('gifts.gift_sent');
        showToast('success', title);
        this.change(gift, { title, text_html: safeMarkup(msg), calm: true });
      },
      refresh: (isLost) => isLost && this.refresh(),
    });
  }

  // --- all of them

  acceptAll(tap: ViewEvent): void {
    this.transact(tap, 'do_accept_gift_all', {
      expects: ({ response }) => flagIn(response?.txn),
      refused: (msg) => showToast('failure', msg ?? this.getText('gifts.error')),
      draw: (_yes, { response }) => {
        const waiting = [...this.received.values()].filter(isPending);
        const tell = () => {
          const opened = piled(waiting.filter(({ id }) => !this.received.has(`${id}`)));
          this.offer('send_back_all', { tap: 'send_all_gifts', opened, msg_html: safeMarkup(response?.msg) });
        };
        this.show([]);
        tell();
        // What the player has no room for waits on.
        this.refreshFrom('get_gifts/', ({ gifts, pending_gifts }) => {
          this.updatePendingBadge(numberIn(pending_gifts));
          // By now they may read who has got something back.
          if (!this.$('.send_all_gifts').length) return;
          this.show(listOf(gifts).filter(isPending), pending_gifts);
          if (this.received.size) tell();
        });
      },
      refresh: () => this.refresh(),
    });
  }

  sendAll(tap: ViewEvent): void {
    this.transact(tap, 'send_all_gifts', {
      draw: ({ gifts }) => {
        const rows = listOf(gifts).map((gift) => returnedRow(this, gift));
        this.list(rows);
        const none = rows.length ? '' : this.getText('gifts.all_thanked');
        this.offer('send_more', { tap: 'send_more_gifts', msg_html: safeMarkup(none) });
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
    this.show(listOf(gifts), pending_gifts);
    if (this.pending) this.drawBanner();
    if (!this.received.size) this.$('#gifts_content').html(this.markup('gifts_none_template', 'gifts'));
  }

  private show(gifts: ReceivedGift[], pending: Numeric = 0): void {
    this.received = new Map(gifts.map((gift) => [`${gift.id}`, gift]));
    this.updatePendingBadge(numberIn(pending));
    this.list(gifts.map((gift) => ({ ...picturesOf(gift), ...receivedRow(this, gift) })));
  }

  /** It stays when all are unpacked: the rows below would jump away from under the finger. */
  private drawBanner(): void {
    const { pending } = this;
    const words = pending > 1 ? MANY : pending ? ONE : NONE;
    const vars = {
      title: `${pending > 1 ? `${pending} ` : ''}${this.getText(words.title)}`,
      note: this.getText(words.note),
      waits: pending > 0,
      src: this.getImage('gifts'),
    };
    this.$('#gifts_action_content').html(this.markup('gifts_waiting_template', 'gifts', vars));
  }

  private list(rows: object[]): void {
    this.$('#gifts_content').html(this.markup('gift_rows_template', 'gifts', { gifts: rows }));
  }

  private offer(key: 'send_back_all' | 'send_more', vars: { tap: string; opened?: object[]; msg_html?: Markup }): void {
    const title = this.getText(`gifts.${key}`);
    this.$('#gifts_action_content').html(this.markup('gifts_told_template', 'gifts', { title, ...vars }));
  }

  private change(gift: ReceivedGift, row: GiftRow): void {
    const markup = this.markup('received_content_template', 'gifts', { ...picturesOf(gift), ...row });
    this.$(`#container_${$.escapeSelector(`${gift.id}`)}`).replaceWith(markup);
  }

  /** On the tab, which stays while the player looks at the others. */
  private updatePendingBadge(pending: number): void {
    this.pending = Math.max(0, pending);
    $('#gift_pending_badge')
      .text(this.pending || '')
      .toggleClass('hide', !this.pending);
  }

  // --- what was tapped

  private giftOf({ currentTarget }: ViewEvent): ReceivedGift | undefined {
    return this.received.get(currentTarget.dataset.id ?? '');
  }

  private answer(
    tap: ViewEvent,
    operation: 'do_accept_gift' | 'do_ignore_gift',
    answered: (gift: ReceivedGift, response: NonNullable<GiftAnswered['response']>) => GiftRow,
  ): void {
    const gift = this.giftOf(tap);
    const path = pathOf(operation, gift?.sender_id, gift?.inventory_id);
    if (!gift || !path) return;
    act(this, tap, path, {
      expects: ({ response }) => flagIn(response?.txn),
      refused: (msg) => showToast('failure', msg ?? this.getText('gifts.error')),
      draw: ({ response = {} }) => {
        this.received.set(`${gift.id}`, { ...gift, accepted: true });
        this.updatePendingBadge(this.pending - 1);
        if (this.$('.accept_all_gifts').length) this.drawBanner();
        this.change(gift, answered(gift, response));
      },
      refresh: () => this.refresh(),
    });
  }

  private refresh(): void {
    this.refreshFrom('get_gifts/', this.draw);
  }
}
