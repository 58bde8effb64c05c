import $ from 'jquery';
import _ from 'underscore';
import { player } from '../../application';
import { toast } from '../../application/navigation/screens';
import { textOf } from '../../application/words/text-of';
import { Composer, complain, openPanel } from '../../shell';
import type { ChatMessage } from '../../shell/chat';
import { showToast } from '../../views/notices';
import { isSame, numberIn } from '../../views/reading';
import { type ViewEvent, view } from '../../views/zep-view';
import { chatEngine } from '../screens';
import { ChatPage, type Hearing } from './chat-page';
import { drawMessage } from './message';

/** Milliseconds between two lines that the page opens by itself. */
const PAUSE = 10_000;
/** Messages, while the player follows them. */
const MOST = 200;

/** Whether a text has left, or why it hasn't. */
export interface Posted {
  txn: boolean;
  msg?: string;
}

/** A text that has left. */
interface Letter {
  text: string;
  board: string;
  /** When the player had last said something there. */
  since: number;
  isOld?: boolean;
}

const isOwn = ({ u_id }: ChatMessage): boolean => isSame(u_id, player().get('u_id'));

/**
 * A page on which players talk. Its markup has `{{> chat_talk_template}}`. What is said shows once the server has told
 * what was said before.
 */
@view<TalkPage>({ events: { 'click .bb-message-more': 'displayMorePanel' } })
export abstract class TalkPage extends ChatPage {
  /** The room's or the group's history has come. */
  protected isThere = false;
  /** When a line was last opened in place of a broken one. */
  private renewedAt = 0;
  /** Left, but nothing of the player's own has come back since: refused, or lost with the line. The latest last. */
  private onItsWay: Letter[] = [];
  /** In the field again since the line broke, until their room's history tells what had arrived. */
  private givenBack: Letter[] = [];
  protected readonly composer = new Composer({
    post: (text, board) => this.post(text, board),
    posted: () => this.flash(),
    ids: { field: 'messageInput', send: 'send' },
    endless: true,
  });

  protected override hearing(): Hearing {
    const hearing = super.hearing();
    return {
      ...hearing,
      chat_message: (message) => this.add(message),
      history: (messages, extra) => this.showHistory(messages, extra),
      server_response: (...response) => {
        hearing.server_response?.(...response);
        this.takeBack();
      },
      line_lost: (isMeant) => {
        // A dead line takes every text for a while.
        if (this.onItsWay.length) showToast('failure', this.getText('composer.not_sent'));
        this.givenBack.push(...this.onItsWay);
        while (this.onItsWay.length) this.takeBack();
        this.renew(isMeant);
      },
    };
  }

  displayMorePanel({ currentTarget }: ViewEvent): void {
    const { uid = '', name = '' } = currentTarget.dataset;
    openPanel('chat_panel_view', 'ChatPanelView', (panel) => panel.render(uid, name));
  }

  private takeBack(): void {
    const letter = this.onItsWay.pop();
    if (letter) this.composer.giveBack(letter.text, letter.board);
  }

  /** By itself, but what breaks again at once is left to the player. The new line leads back here. */
  private renew(isMeant: boolean): void {
    const attempt = () => this.connect();
    if (isMeant || Date.now() - this.renewedAt < PAUSE) this.fail(attempt);
    else this.reach(attempt);
    this.renewedAt = Date.now();
  }

  /** Until the next history comes. */
  protected empty(): void {
    this.isThere = false;
    // Unless they are refused until then, it has them.
    for (const letter of this.onItsWay) letter.isOld = true;
    this.messages.empty();
    this.arrange();
  }

  protected showHistory(messages: ChatMessage[], extra?: ChatMessage | 0): void {
    const follows = !this.isThere || this.isAtEnd;
    this.takeOutArrived(messages);
    const shown = messages.filter(({ flag }) => Number(flag) !== 1);
    if (extra && Number(extra) !== 0 && (!messages.length || chatEngine().getRoom() === 'job')) shown.push(extra);
    this.isThere = true;
    this.onItsWay = this.onItsWay.filter(({ isOld }) => !isOld);
    this.reached();
    // That the chat couldn't be reached is over.
    complain(this.$('#chatFooter'), '');
    const { scrollTop = 0, scrollHeight = 0 } = this.viewport[0] ?? {};
    this.messages.html(shown.map(drawMessage).join(''));
    if (!this.messages.children().length) this.tellOfSilence();
    this.arrange();
    if (follows) this.scrollToEnd();
    // A new line brings the latest only: what the player reads is still as far from the end.
    else this.viewport.scrollTop(scrollTop + this.viewport.prop('scrollHeight') - scrollHeight);
  }

  /** A dead line may have delivered a text all the same. What the player said before it doesn't count. */
  private takeOutArrived(messages: ChatMessage[]): void {
    const own = messages.filter(isOwn);
    const hasArrived = ({ text, since }: Letter) => {
      const plain = chatEngine().stripTags(text).trim();
      return own.some(({ msg, ts }) => numberIn(ts) > since && textOf(msg).trim() === plain);
    };
    const [here, elsewhere] = _.partition(this.givenBack, ({ board }) => board === this.composer.board);
    const arrived = here.filter(hasArrived);
    for (const { text } of arrived) this.composer.takeOut(text);
    // It still says that they weren't sent.
    if (arrived.length && arrived.length === here.length) toast().dismiss();
    this.givenBack = elsewhere;
  }

  /** Until somebody says something. */
  protected tellOfSilence(): void {
    this.$('#chat_status').html(this.markup('chat_no_messages_template', 'chat'));
  }

  /** After each change of the messages. */
  protected arrange(): void {}

  protected get messages(): JQuery {
    return this.$('#chat_messages');
  }

  private add(message: ChatMessage): void {
    if (!this.isThere) return;
    if (isOwn(message)) this.onItsWay = [];
    const row = drawMessage(message);
    if (!row) return;
    const follows = this.isAtEnd;
    this.reached();
    $(row).addClass('arriving').appendTo(this.messages);
    if (follows) this.messages.children().slice(0, -MOST).remove();
    this.arrange();
    if (follows) this.scrollToEnd();
  }

  protected async post(text: string, board: string): Promise<Posted> {
    const engine = chatEngine();
    const plain = engine.stripTags(text).trim();
    if (!plain) return { txn: false, msg: this.getText('chat.only_markup') };
    this.log('send_message');
    if (!(await engine.postMessage(plain))) return { txn: false, msg: this.getText('chat.not_sent') };
    // Without a history nobody knows: the text then stays in the field.
    const since = this.isThere ? numberIn(this.messages.find('.own time').last().attr('data-ts')) : Infinity;
    this.onItsWay.push({ text, board, since });
    return { txn: true };
  }
}
