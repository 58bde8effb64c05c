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

/** Maximum length of a message, in characters. */
const MAX_LENGTH = 200;

interface ComposerOptions<A> {
  post(msg: string, board: string): Promise<A>;
  /** Runs when the message was accepted and the player hasn't left the board. */
  posted(msg: string, answer: A): void;
  /** Element ids of the field, the number of characters left, and the button. */
  ids?: { field?: string; left?: string; send?: string };
  /** Leaves out the length limit. The server then decides which messages are too long. */
  isUnlimited?: boolean;
}

interface DrawOptions {
  placeholder?: string;
  isClosed?: boolean;
}

/**
 * The form for writing a message to a board. Sending empties the field, so that the player can go on writing. A message
 * that fails returns to the field, unless it holds a new text by then. Each board keeps its unsent text as a draft.
 */
export class Composer<A extends RequestResult> {
  /** Key of the open board's draft: the player's id and the board's name. */
  board = '';
  private form = $();

  constructor(private readonly options: ComposerOptions<A>) {}

  /** Draws the composer into the form. Drafts are stored by board, so its name must be unique in the whole game. */
  draw(form: JQuery, board: string, { placeholder, isClosed = false }: DrawOptions = {}): void {
    this.form = form;
    // Several players may use this device.
    this.board = `${player().get('u_id')} ${board}`;
    const draft = this.drafts.get(this.board) ?? '';
    const { isUnlimited, ids } = this.options;
    const vars = { draft, most: !isUnlimited && MAX_LENGTH, left: MAX_LENGTH - draft.length, ids, placeholder };
    form.html(OrrinMobile.framework.html('composer_template', ZEPLanguage.extend('composer', vars)));
    if (!isUnlimited) this.field.attr('maxlength', MAX_LENGTH);
    form.find('input, button').prop('disabled', isClosed);
    form.off().on('input', () => this.saveDraft(this.field.val() ?? ''));
    // Taps beside the field focus it too, because the field alone is hard to hit.
    form.on('click', ({ target }) => void ($(target).closest('button').length || this.field.trigger('focus')));
    form.find('button').on('click', (tap) => this.send(tap));
  }

  /** Puts back a message that was accepted at first but couldn't be delivered. Text typed since then follows it. */
  restoreText(msg: string, board = this.board): void {
    const text = [msg, this.drafts.get(board)].filter(Boolean).join(' ');
    if (board === this.board) this.setText(text);
    else this.drafts.set(board, text);
  }

  /** Drafts are stored outside the views, which end with the session, because the same player may sign in again. */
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
      // Keeps the keyboard open for the next message.
      if (this.options.isUnlimited) this.field.trigger('focus');
      return this.options.post(msg, board);
    };
    let isSent = false;
    const answer = await submitForm(tap, post, ({ txn }) => (isSent = flagIn(txn) ?? false));
    if (answer) this.options.posted(msg, answer);
    if (isSent) return;
    // The form shows the reason. If the player has left it, a toast does.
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
