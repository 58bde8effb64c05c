import { platform } from '../../../platform';
import { OrrinMobile, player } from '../../application';
import { startOpening } from '../../application/navigation/opening';
import { showCard } from '../../application/navigation/show-card';
import { qPostForm, readFields, showToast, submitForm } from '../../shell';
import { ask } from '../../views/requests';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Category, FaqAnswer } from './answers';
import { ArticlesView, safeArticles } from './articles-view';

const CATEGORIES: Category[] = ['general', 'purchasing', 'gameplay'];

/** Frequently asked questions, and a form to contact the support team. */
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

  /** `showForm` opens the contact form and scrolls to it. */
  override render(answer?: FaqAnswer | null, showForm = false): void {
    const { framework } = this;
    const { helpshift_enabled, email, first_name, helpshift_categories, ...page } = answer ?? {};
    const offered = Object.entries(helpshift_categories ?? {});
    // A ticket needs a category, so use the configured ones if the server sends none.
    const categories = offered.length ? offered : Object.entries(framework.config('helpshift_categories'));
    const vars = {
      ...this.categoryVars(page),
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

  /** Opens the contact form from the cards that ask for feedback. These close while the request is running. */
  async showContact(): Promise<void> {
    const isLast = startOpening();
    const answer = await ask('load_kayako_faq/general/true', { req_id: 'SupportView.showContact' });
    // The form also works if the answer is empty and there are no articles.
    if (answer !== undefined && isLast()) this.render(answer, true);
  }

  /** Replaces only the articles, so that the player keeps the text in the form. */
  toggleCategory({ currentTarget }: ViewEvent): void {
    this.ask(`load_kayako_faq/${currentTarget.dataset.category}`, (answer) => {
      this.$('#faq_category').html(
        this.markup('support_category_template', 'external_view', this.categoryVars(answer)),
      );
    });
  }

  // --- contact form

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

  /** Sends a message to the support team: on iOS through the game server, elsewhere with the device's mail app. */
  async clickSupport(tap: ViewEvent): Promise<void> {
    tap.preventDefault();
    const { framework } = this;
    const body = String(this.$('#support_msg').val());
    if (!body.trim()) return;
    const subject = this.mailSubject();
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

  /** Highlights the button when both fields are filled in. Players can also tap it without entering an e-mail address. */
  updateContactButton(): void {
    const fields = this.$('#support_msg, #server_to_email').toArray() as HTMLInputElement[];
    const isReady = fields.every(({ value }) => value.trim() !== '');
    this.$('#support_link').toggleClass('grey', !isReady).toggleClass('ember', isReady);
  }

  // --- links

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

  private categoryVars({ category, articles }: FaqAnswer) {
    const tabs = CATEGORIES.map((key) => ({
      key,
      name: this.getText(`external_view.${key}`),
      chosen: category?.[key],
    }));
    return { tabs, articles: safeArticles(articles) };
  }

  private canCopy(): boolean {
    return this.framework.currentTarget() !== 'web' && platform.clipboard !== undefined;
  }

  /** Returns a subject that tells the support team the player's device and version. */
  private mailSubject(): string {
    const { framework } = this;
    const { device } = platform;
    const { user_id, lvl } = player().attributes;
    const network = framework.getNetwork() === 'fb' ? 'Fb' : 'Tp';
    const game = `n${network}_v${framework.config('version')}`;
    if (!device) return `Bug_p${framework.currentTarget()}_${game}_u${user_id}_l${lvl}`;
    return `Bug_p${device.platform}_${game}_${device.version}_u${user_id}_l${lvl}_d${device.model}`;
  }
}
