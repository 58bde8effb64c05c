import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { RequestResult } from '../../views/refusals';
import { flagIn } from '../../views/server-values';
import { submitForm } from '../forms';
import { showToast } from '../panels';

declare module '../../../framework/names' {
  interface SharedObjects {
    /** Texts that were typed but not sent, by player and board. */
    drafts: Map<string, string>;
  }
}

/** Letters. */
const MAX_LENGTH = 200;

interface ComposerOptions<A> {
  post(msg: string, board: string): Promise<A>;
  /** The message was accepted, and the player still sees the board. */
  posted(msg: string, answer: A): void;
  /** The ids of the field, of the number of letters that are left, and of the button. */
  ids?: { field?: string; left?: string; send?: string };
  /** Only the server knows how long a message may be. */
  isUnlimited?: boolean;
}

interface DrawOptions {
  /** What the field says until somebody writes. */
  placeholder?: string;
  /** Nobody may write here. */
  isClosed?: boolean;
}

/**
 * The line in which the player writes to all who read a board. It is free for the next message at once. One that wasn't
 * accepted comes back, unless there is another by then; what was typed and not sent waits on each board.
 */
export class Composer<A extends RequestResult> {
  /** Whose draft is in the field. */
  board = '';
  private form = $();

  constructor(private readonly options: ComposerOptions<A>) {}

  /** Draws the composer into the form. Each board has a name of its own in the whole game, since drafts are kept by it. */
  draw(form: JQuery, board: string, { placeholder: say, isClosed: closed = false }: DrawOptions = {}): void {
    this.form = form;
    // Others play on this device, too.
    this.board = `${player().get('u_id')} ${board}`;
    const draft = this.drafts.get(this.board) ?? '';
    const { isUnlimited, ids } = this.options;
    const vars = { draft, most: !isUnlimited && MAX_LENGTH, left: MAX_LENGTH - draft.length, ids, say };
    form.html(OrrinMobile.framework.html('composer_template', ZEPLanguage.extend('composer', vars)));
    if (!isUnlimited) this.field.attr('maxlength', MAX_LENGTH);
    form.find('input, button').prop('disabled', closed);
    form.off().on('input', () => this.saveDraft(this.field.val() ?? ''));
    // The whole bar is easier to hit than the field.
    form.on('click', ({ target }) => void ($(target).closest('button').length || this.field.trigger('focus')));
    form.find('button').on('click', (tap) => this.send(tap));
  }

  /** For what was refused after it had been accepted, with `post`'s board. What was typed since then follows it. */
  restoreText(msg: string, board = this.board): void {
    const text = [msg, this.drafts.get(board)].filter(Boolean).join(' ');
    if (board === this.board) this.setText(text);
    else this.drafts.set(board, text);
  }

  /** Drafts outlive the views, which end with the session: the same player may sign in again. */
  private get drafts(): Map<string, string> {
    const { framework } = OrrinMobile;
    const existing = framework.fetchObject('drafts');
    if (existing) return existing;
    const drafts = new Map<string, string>();
    framework.storeObject('drafts', drafts);
    return drafts;
  }

  private async send(tap: JQuery.ClickEvent): Promise<void> {
    const { board, field } = this;
    const msg = field.val() ?? '';
    tap.preventDefault();
    if (!msg.trim()) return;
    const post = () => {
      this.setText('');
      // Whoever talks goes on, and the keyboard stays.
      if (this.options.isUnlimited) this.field.trigger('focus');
      return this.options.post(msg, board);
    };
    let isSent = false;
    const answer = await submitForm(tap, post, ({ txn }) => (isSent = flagIn(txn) ?? false));
    if (answer) this.options.posted(msg, answer);
    if (isSent) return;
    // The form says why, unless the player has left it.
    if (!tap.currentTarget.isConnected) showToast('failure', ZEPLanguage.fetch('composer.not_sent'));
    if (this.drafts.get(board)) return;
    if (board === this.board) this.setText(msg);
    else this.drafts.set(board, msg);
  }

  private setText(text: string): void {
    this.field.val(text);
    this.saveDraft(text);
  }

  private saveDraft(text: string): void {
    this.drafts.set(this.board, text);
    this.form.find('small > span').text(MAX_LENGTH - text.length);
  }

  private get field(): JQuery<HTMLInputElement> {
    return this.form.find('input');
  }
}
