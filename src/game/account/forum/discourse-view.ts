import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { enterContext } from '../../application';
import { header, menu } from '../../application/navigation/screens';
import { qPostForm, readFields, safeMarkup, submitForm } from '../../shell';
import { flagIn, isEmpty } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { ForumAccount } from './answers';

interface Account {
  data: ForumAccount;
}

/** The player's account in the game's forum, or the form to create one. */
@view<DiscourseView>({
  events: {
    'click #bb_create_account': 'createAccount',
    'click .bb_send_password_reset': 'sendPasswordReset',
    'click #bb_contact_support': 'contactSupport',
    'click .bb_go_to_forum': 'goToForum',
  },
})
export class DiscourseView extends ZEPView {
  override render(account?: Account | false): void {
    this.draw(
      hasForumAccount(account)
        ? this.markup('discourse_account_exists_template', 'discourse', account.data)
        : this.markup('discourse_create_account_template', 'discourse'),
    );
    header().setTitle(this.getText('header.discourse'));
    enterContext(this, 'inline', 'discourse_view');
  }

  async createAccount(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    const account = readFields<keyof ForumAccount>(this.$('form'), isValidField);
    if (!account) return;
    const { name, email, username } = account;
    const path = [name, email, username].map(encodeURIComponent).join('/');
    const answer = await submitForm(
      tap,
      () => qPostForm(this, `create_discourse_account/${path}`),
      ({ result }) => flagIn(result?.account_successfully_created),
    );
    if (answer) this.draw(this.markup('discourse_account_exists_template', 'discourse', { ...account, created: true }));
    // The account may exist already, if the answer to this or an earlier request got lost.
    else
      this.refreshFrom(
        'get_discourse_account',
        ({ discourse_account: own }) => hasForumAccount(own) && this.render(own),
      );
  }

  async sendPasswordReset(tap: ViewEvent): Promise<void> {
    const { username = '' } = tap.currentTarget.dataset;
    const path = `send_discourse_password_reset_email/${encodeURIComponent(username)}` as const;
    const answer = await submitForm(
      tap,
      () => qPostForm(this, path),
      () => true,
    );
    if (!answer) return;
    const { password_reset_sent, message = '' } = answer.result ?? {};
    const color = flagIn(password_reset_sent) ? 'text-moss' : 'text-blood';
    this.$('#password_reset_text')
      .empty()
      .append($('<p>').addClass(color).html(safeMarkup(message)));
  }

  contactSupport(): void {
    menu().menuFeedback();
  }

  goToForum(): void {
    this.framework.openWebPage(this.framework.config('discourse_url'));
  }

  private draw(form: Markup): void {
    const footer = this.markup('discourse_footer_template', 'discourse', {
      logo: this.framework.config('tessel_logo'),
    });
    $('#page_wrapper').scrollTop(0);
    $('#game_content').html(this.framework.html('discourse_template', { form, footer }));
    this.setElement($('#discourse_content'));
  }
}

/** The server may send an empty record for a player without an account. */
const hasForumAccount = (account?: Account | false): account is Account => !isEmpty(account) && !isEmpty(account.data);

/** Refuses empty values, and "." and "..", which would change the request's path even when encoded. */
const isValidField = (_field: string, value: string): boolean => !/^\s*\.{0,2}\s*$/.test(value);
