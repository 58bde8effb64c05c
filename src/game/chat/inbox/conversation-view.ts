import { OrrinMobile, player } from '../../application';
import { Composer, qPostForm, showFormError, showToast } from '../../shell';
import { messageIn } from '../../views/refusals';
import { askInBackground } from '../../views/requests';
import { flagIn, isSameId, listOf, numberIn } from '../../views/server-values';
import { view } from '../../views/zep-view';
import type { Conversation } from './answers';
import { ConversationPage, conversationPath } from './conversation-page';
import { isOwn } from './letter';

/** A letter that has left the field, until the server has taken it. */
interface Outgoing {
  text: string;
  from: number;
  to: number | string;
  /** Where the text waits if it comes back. */
  board: string;
  /** Of the letter that it answers. */
  old_ts: number | string;
  /** When the letters on the screen came, by the server's clock. */
  since: number;
  row: JQuery;
}

/** What allies write to each other. */
@view<ConversationView>({ events: { 'click #bb_send_message': 'logSending' } })
export class ConversationView extends ConversationPage {
  protected readonly kind = 'squad';
  private readonly composer = new Composer({
    post: async (text, board) => this.sendMessage(text, board),
    posted: () => {},
    ids: { field: 'messageInput', send: 'bb_send_message' },
    isUnlimited: true,
  });
  private outbox: Outgoing[] = [];
  private delivered: Outgoing[] = [];
  private delivery = Promise.resolve();
  private next = { to: this.partner.u_id, old_ts: 0 as number | string, since: 0 };

  protected offerReply({ raw_ts = 0, ts }: Conversation): void {
    const { u_id: to } = this.partner;
    this.next = { to, old_ts: raw_ts, since: numberIn(ts) };
    this.composer.draw(this.$('#chatFooter').removeClass('hide'), `letter ${to}`, {
      placeholder: this.getText('chat.placeholder'),
    });
  }

  /** What hasn't arrived yet is still there when the player comes back. */
  protected override drawLetters(answer: Conversation): void {
    super.drawLetters(answer);
    const waiting = this.outbox.filter(
      (letter) => isSameId(letter.to, this.partner.u_id) && !this.isIn(answer, letter),
    );
    this.$('.letters').append(waiting.map(({ row }) => row));
  }

  logSending(): void {
    OrrinMobile.logAnalyticsEvent('messages', { action: 'send_squad_message' });
  }

  /** The field is free at once. Letters leave one after the other, so that they arrive as they were written. */
  private sendMessage(text: string, board: string): { txn: true } {
    const { u_id: fu_id = 0, src: fbsrc } = player().attributes;
    const row = this.add({ fu_id, fbsrc, raw_ts: 0, ts: OrrinMobile.formatTime(Date.now() / 1000), msg: text });
    const letter = { ...this.next, text, from: fu_id, board, row };
    this.outbox.push(letter);
    this.delivery = this.delivery.then(() => this.deliver(letter));
    return { txn: true };
  }

  private async deliver(letter: Outgoing): Promise<void> {
    const { text: message, from, to: to_user_id, old_ts, board, row } = letter;
    if (!isOwn({ fu_id: from })) {
      // Whoever plays now would have written it.
      this.outbox = this.outbox.filter((other) => other !== letter);
      this.composer.restoreText(message, board);
      return;
    }
    const data = { old_ts, message, msg_type: this.kind, to_user_id };
    const answer = await qPostForm(this, 'send_message', data, { suppress_load_fn: true }).catch(() => undefined);
    if (answer) OrrinMobile.logAnalyticsEvent('messages', { action: 'sent' });
    const isSent = answer ? flagIn(answer.txn) : await this.hasArrived(letter);
    this.outbox = this.outbox.filter((other) => other !== letter);
    const isShown = row[0]?.isConnected;
    if (isSent) {
      this.delivered.push(letter);
      row.addClass(OrrinMobile.shouldDisableAnimations() ? 'sealed' : 'sealed pressed');
      if (isShown) this.flash();
      return;
    }
    row.remove();
    this.composer.restoreText(message, board);
    // That the session is over is told by the login screen.
    if (answer?.invalid === true) return;
    const reason = answer ? messageIn(answer) || this.getText('panel.refused') : this.getText('composer.not_sent');
    if (isShown) showFormError(this.$('#chatFooter'), reason);
    else showToast('failure', reason);
  }

  /** The answer may have got lost where the letter didn't. */
  private async hasArrived(letter: Outgoing): Promise<boolean> {
    const answer = await askInBackground(conversationPath(letter.to, this.kind));
    return answer !== undefined && this.isIn(answer, letter);
  }

  /** Beside those with the same words that have been delivered before. */
  private isIn({ msgs }: Conversation, { text, to, since }: Outgoing): boolean {
    const isSame = (words: unknown) => String(words).trim() === text.trim();
    const own = listOf(msgs).filter(
      (letter) => isOwn(letter) && numberIn(letter.raw_ts) >= since && isSame(letter.msg),
    );
    const before = this.delivered.filter((other) => other.to === to && other.since === since && isSame(other.text));
    return own.length > before.length;
  }
}
