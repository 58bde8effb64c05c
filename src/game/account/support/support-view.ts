import { platform } from '../../../platform';
import { OrrinMobile, player } from '../../application';
import { startOpening } from '../../application/navigation/opening';
import { showCard } from '../../application/navigation/show-card';
import { qPostForm, readFields, showToast, submitForm } from '../../shell';
import { ask } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Category, FaqAnswer } from './answers';
import { ArticlesView, cleaned } from './articles-view';

const CATEGORIES: Category[] = ['general', 'purchasing', 'gameplay'];

/** Answers to what players ask often, and the way to those who answer the rest. */
@view<SupportView>({
  events: {
    'click .faq-category-button': 'toggleCategory',
    'click #hs_support_submit': 'submitSupportTicket',
    'click #support_link': 'clickSupport',
    'input #support_msg, #server_to_email': 'updateContactButton',
    'click .bb-forum-link': 'openForum',
    'click #bb_user_id_copy': 'copyUid',
  },
})
export class SupportView extends ArticlesView {
  protected readonly context = 'support_view';

  /** With `showForm` the player comes to write, not to read. */
  override render(answer?: FaqAnswer | null, showForm = false): void {
    const { framework } = this;
    const { helpshift_enabled, email, first_name, helpshift_categories, ...page } = answer ?? {};
    const offered = Object.entries(helpshift_categories ?? {});
    // Without one no ticket could be sent.
    const categories = offered.length ? offered : Object.entries(framework.config('helpshift_categories'));
    const vars = {
      ...this.category(page),
      helpshift_enabled: flagIn(helpshift_enabled),
      is_ios: framework.currentTarget() === 'ios',
      can_copy: this.canCopy(),
      user_id: player().get('user_id'),
      version: framework.config('version'),
    };
    this.open(this.markup('support_faq_template', ['header', 'external_view'], vars));
    if (!vars.helpshift_enabled) return;
    const form = { showForm, email, first_name, categories: categories.map(([name, value]) => ({ name, value })) };
    this.$('#hs_support_form').html(this.markup('helpshift_support_form_template', 'header', form));
    const [ticket] = this.$('#hs_support_form details').prop('open', showForm);
    if (showForm) ticket?.scrollIntoView();
  }

  /** From the cards that ask what players think of the game. They close meanwhile. */
  async showContact(): Promise<void> {
    const isLast = startOpening();
    const answer = await ask('load_kayako_faq/general/true', { req_id: 'SupportView.showContact' });
    // Who only wants to write needs no articles.
    if (answer !== undefined && isLast()) this.render(answer, true);
  }

  /** What is typed below stays. */
  toggleCategory({ currentTarget }: ViewEvent): void {
    this.ask(`load_kayako_faq/${currentTarget.dataset.category}`, (answer) => {
      this.$('#faq_category').html(this.markup('support_category_template', 'external_view', this.category(answer)));
    });
  }

  // --- writing

  async submitSupportTicket(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    const isRight = (name: string, value: string) =>
      name === 'email' ? OrrinMobile.validateEmail(value.trim()) : value.trim() !== '';
    const ticket = readFields(this.$('#hs_support_form form'), isRight);
    if (!ticket) return;
    const answer = await submitForm(
      tap,
      () => qPostForm(this, 'do_submit_hs_ticket/', ticket),
      ({ txn }) => flagIn(txn) || this.getText('header.hs_server_error'),
    );
    if (answer) this.$('#article_contact_body').html(this.markup('helpshift_submit_success_template', 'header'));
  }

  /** iOS sends through the game server, other devices have a mail program for it. */
  async clickSupport(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    const { framework } = this;
    const body = String(this.$('#support_msg').val());
    if (!body.trim()) return;
    const subject = this.subject();
    const to_email = framework.config('support_email');
    if (framework.currentTarget() !== 'ios') {
      const query = `subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`;
      framework.openWebPage(`mailto:${to_email}?${query}`);
      return;
    }
    const data = { body, subject, from_email: this.$('#server_to_email').val(), to_email };
    const answer = await submitForm(
      tap,
      () => qPostForm(this, 'send_support_email/', data),
      ({ txn_result }) => flagIn(txn_result),
    );
    if (!answer) return;
    this.$('#support_msg, #server_to_email').val('');
    this.updateContactButton();
    showToast('success', answer.message ?? '');
  }

  /** Only a look: a message without an address is sent, too. */
  updateContactButton(): void {
    const fields = this.$('#support_msg, #server_to_email').toArray() as HTMLInputElement[];
    const isReady = fields.every(({ value }) => value.trim() !== '');
    this.$('#support_link').toggleClass('grey', !isReady).toggleClass('ember', isReady);
  }

  // --- ways out

  openForum(): void {
    this.framework.openWebPage(this.framework.config('forum_url'));
  }

  async copyUid(): Promise<void> {
    if (!this.canCopy()) return;
    try {
      await platform.clipboard?.copy(String(player().get('user_id')));
      showCard('user_id_copy');
    } catch {
      showToast('failure', this.getText('external_view.not_copied'));
    }
  }

  // --- helpers

  private category({ category, articles }: FaqAnswer) {
    const tabs = CATEGORIES.map((key) => ({
      key,
      name: this.getText(`external_view.${key}`),
      chosen: category?.[key],
    }));
    return { tabs, articles: cleaned(articles) };
  }

  private canCopy(): boolean {
    return this.framework.currentTarget() !== 'web' && platform.clipboard !== undefined;
  }

  /** Tells the support team what the player plays on. */
  private subject(): string {
    const { framework } = this;
    const { device } = platform;
    const { user_id, lvl } = player().attributes;
    const network = framework.getNetwork() === 'fb' ? 'Fb' : 'Tp';
    const game = `n${network}_v${framework.config('version')}`;
    if (!device) return `Bug_p${framework.currentTarget()}_${game}_u${user_id}_l${lvl}`;
    return `Bug_p${device.platform}_${game}_${device.version}_u${user_id}_l${lvl}_d${device.model}`;
  }
}
