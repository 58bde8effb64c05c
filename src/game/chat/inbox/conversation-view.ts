import { OrrinMobile, player } from '../../application';
import { Composer, findSent, isSameText, qPostForm, showFormError, showToast } from '../../shell';
import { messageIn } from '../../views/refusals';
import { flagIn, isSameId, listOf, numberIn } from '../../views/server-values';
import { view } from '../../views/zep-view';
import type { Conversation } from './answers';
import { ConversationPage, conversationPath } from './conversation-page';
import { isOwn } from './letter';

/** A letter that the server hasn't confirmed yet. */
interface OutgoingLetter {
  text: string;
  from: number;
  to: number | string;
  /** The composer's board, to which the text returns if sending fails. */
  board: string;
  /** Time of the letter that it answers. */
  old_ts: number | string;
  /** Server time of the last answer with letters. This letter is newer. */
  since: number;
  row: JQuery;
}

/** The conversation with an ally. */
@view<ConversationView>({ events: { 'click #bb_send_message': 'logSending' } })
export class ConversationView extends ConversationPage {
  protected readonly kind = 'squad';
  private readonly composer = new Composer({
    post: async (text, board) => this.sendMessage(text, board),
    posted: () => {},
    ids: { field: 'messageInput', send: 'bb_send_message' },
    isUnlimited: true,
  });
  private outbox: OutgoingLetter[] = [];
  private delivered: OutgoingLetter[] = [];
  private delivery = Promise.resolve();
  private next = { to: this.partner.u_id, old_ts: 0 as number | string, since: 0 };

  protected offerReply({ raw_ts = 0, ts }: Conversation): void {
    const { u_id: to } = this.partner;
    this.next = { to, old_ts: raw_ts, since: numberIn(ts) };
    this.composer.draw(this.$('#chatFooter').removeClass('hide'), `letter ${to}`, {
      placeholder: this.getText('chat.placeholder'),
    });
  }

  /** Also shows letters that are still being sent. */
  protected override drawLetters(answer: Conversation): void {
    super.drawLetters(answer);
    const waiting = this.outbox.filter(
      (letter) => isSameId(letter.to, this.partner.u_id) && !this.isListed(answer, letter),
    );
    this.$('.letters').append(waiting.map(({ row }) => row));
  }

  logSending(): void {
    OrrinMobile.logAnalyticsEvent('messages', { action: 'send_squad_message' });
  }

  /** Shows the letter at once and clears the field. Letters are sent one after the other to keep their order. */
  private sendMessage(text: string, board: string): { txn: true } {
    const { u_id: fu_id = 0, src: fbsrc } = player().attributes;
    const row = this.addLetter({ fu_id, fbsrc, raw_ts: 0, ts: OrrinMobile.formatTime(Date.now() / 1000), msg: text });
    const letter = { ...this.next, text, from: fu_id, board, row };
    this.outbox.push(letter);
    this.delivery = this.delivery.then(() => this.deliver(letter));
    return { txn: true };
  }

  private async deliver(letter: OutgoingLetter): Promise<void> {
    const { text: message, from, to: to_user_id, old_ts, board, row } = letter;
    if (!isOwn({ fu_id: from })) {
      // Another player has signed in. The letter must not be sent in their name.
      this.outbox = this.outbox.filter((other) => other !== letter);
      this.composer.restoreText(message, board);
      return;
    }
    const data = { old_ts, message, msg_type: this.kind, to_user_id };
    const path = conversationPath(to_user_id, this.kind);
    const answer = await qPostForm(this, 'send_message', data, { suppress_load_fn: true })
      .catch((reason) => findSent(path, (talk) => this.isListed(talk, letter), reason))
      .catch(() => undefined);
    if (answer) OrrinMobile.logAnalyticsEvent('messages', { action: 'sent' });
    const isSent = flagIn(answer?.txn);
    this.outbox = this.outbox.filter((other) => other !== letter);
    const isShown = row[0]?.isConnected;
    if (isSent) {
      this.delivered.push(letter);
      row.addClass(OrrinMobile.shouldDisableAnimations() ? 'sealed' : 'sealed pressed');
      if (isShown) this.showSent();
      return;
    }
    row.remove();
    this.composer.restoreText(message, board);
    // The session is over, and the login screen says so.
    if (answer?.invalid === true) return;
    const reason = answer ? messageIn(answer) || this.getText('panel.refused') : this.getText('composer.not_sent');
    if (isShown) showFormError(this.$('#chatFooter'), reason);
    else showToast('failure', reason);
  }

  /** Returns whether the conversation contains the letter. Earlier letters with the same text don't count. */
  private isListed({ msgs }: Conversation, { text, to, since }: OutgoingLetter): boolean {
    const own = listOf(msgs).filter(
      (letter) => isOwn(letter) && numberIn(letter.raw_ts) >= since && isSameText(letter.msg, text),
    );
    const before = this.delivered.filter(
      (other) => other.to === to && other.since === since && isSameText(other.text, text),
    );
    return own.length > before.length;
  }
}
