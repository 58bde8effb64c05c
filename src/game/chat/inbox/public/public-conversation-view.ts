import $ from 'jquery';
import { OrrinMobile } from '../../../application';
import { findSent, qPostForm, submitForm } from '../../../shell';
import { flagIn, listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { Conversation } from '../answers';
import { ConversationPage } from '../conversation-page';
import { isOwn } from '../letter';
import { saveEcho } from './echoes';
import { buildPublicResponseArray, type CannedReply, type CannedReplyTable, findReply } from './replies';

/** Number of replies that fit in one letter. */
const MAX_REPLIES = 3;

/** The conversation with any other player. Letters are put together from the server's ready replies. */
@view<PublicConversationView>({
  events: {
    'change #public_responses': 'addResponseToMessage',
    'click #bb_clear_public_message': 'resetPublicMessage',
    'click #bb_send_message': 'sendPublicMessage',
  },
})
export class PublicConversationView extends ConversationPage {
  protected readonly kind = 'public';
  private public_responses: CannedReplyTable = { groups: [] };
  private public_message_responses: CannedReply[] = [];
  private old_ts: number | string = 0;

  protected override get path(): `get_message_conversation/${string}` {
    return this.in_reply ? super.path : `${super.path}/1`;
  }

  /** Updates the ready replies, if the answer has any, and returns them. */
  updateReplies({ responses }: Pick<Conversation, 'responses'>): CannedReplyTable {
    if (responses) this.public_responses = buildPublicResponseArray(responses);
    return this.public_responses;
  }

  protected offerReply(answer: Conversation): void {
    this.old_ts = answer.raw_ts ?? 0;
    this.updateReplies(answer);
    const box = this.markup('public_reply_template', 'message_view', this.public_responses);
    this.$('#chatFooter').html(box).removeClass('hide');
    this.resetPublicMessage();
  }

  /** Adds the selected reply, unless the letter has it already. */
  addResponseToMessage({ currentTarget }: ViewEvent): void {
    const chosen = this.public_message_responses;
    const reply = findReply(this.public_responses, String($(currentTarget).val()));
    this.choose(reply && !chosen.includes(reply) ? [...chosen, reply] : chosen);
  }

  resetPublicMessage(): void {
    this.choose([]);
  }

  private choose(replies: CannedReply[]): void {
    const chosen = replies.slice(0, MAX_REPLIES);
    this.public_message_responses = chosen;
    const vars = { chosen, count: chosen.length, most: MAX_REPLIES };
    this.$('#public_message').html(this.markup('public_message_template', 'message_view', vars));
    this.$('#bb_clear_public_message, #bb_send_message').prop('disabled', !chosen.length);
    // Reset the menu, so that selecting the same reply again counts as a change.
    this.$('#public_responses').prop({ selectedIndex: 0, disabled: chosen.length === MAX_REPLIES });
  }

  async sendPublicMessage(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    OrrinMobile.setAnalyticsScreen('message_view_public');
    const sent = this.public_message_responses;
    const message = sent.map(({ idx }) => idx).join(':');
    if (!message) return;
    const { partner, old_ts, path } = this;
    const before = this.$('.letter.own').length;
    const data = { old_ts, message, msg_type: this.kind, to_user_id: partner.u_id };
    const send = async () => {
      const answer = await qPostForm(this, 'send_message', data).catch((reason) =>
        findSent(path, ({ msgs }) => listOf(msgs).filter(isOwn).length > before, reason),
      );
      OrrinMobile.logAnalyticsEvent('messages', { action: 'sent' });
      // The server doesn't list the letter until the other player answers.
      if (flagIn(answer?.txn)) saveEcho(partner, message);
      return answer;
    };
    const answer = await submitForm(tap, send, ({ txn }) => flagIn(txn));
    if (!answer) return;
    const letter = listOf(answer.msgs).find(isOwn);
    if (letter) this.addLetter(letter);
    this.showSent();
    this.choose(this.public_message_responses.filter((reply) => !sent.includes(reply)));
  }
}
