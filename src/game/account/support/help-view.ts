/*
 * Shows the help centre as a page over the game. An answer from the server holds either the list
 * of topics or the articles of one topic, and one template draws both. `render` opens the page
 * with the first answer; a tap on a topic or on the back arrow then requests another one and swaps
 * only the content of the open page.
 */
import $ from 'jquery';
import type { Markup } from '../../../framework/names';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { HelpCentreAnswer } from './answers';
import { ArticlesView, safeArticles } from './articles-view';

/** The game's help, sorted by topic. */
@view<HelpView>({ events: { 'click .help-menu-button': 'toggleCategory', 'click #help_back_arrow': 'loadMenu' } })
export class HelpView extends ArticlesView {
  protected readonly context = 'help_view';

  override render(answer: HelpCentreAnswer | null): void {
    this.open(this.helpMarkup(answer));
  }

  loadMenu(): void {
    this.ask('load_kayako_help', (answer) => this.draw(this.helpMarkup(answer)));
  }

  toggleCategory({ currentTarget }: ViewEvent): void {
    this.ask(`load_kayako_help/${currentTarget.dataset.id}`, (answer) => this.draw(this.helpMarkup(answer)));
  }

  /** Shows a simple page with a list of terms and their explanations. */
  doDisplayHelp(answer: { help?: boolean; content?: Record<string, string> }): void {
    const entries = answer.help ? Object.entries(answer.content ?? {}) : [];
    const content = entries.map(([title, text]) => ({ title, text }));
    $('#game_content').html(this.markup('help_template', 'header', { content }));
  }

  /**
   * The category decides what is drawn: an answer with `category: 'Fights'` shows its articles and
   * ignores `menu_items`, one without a category shows the topics. A null answer has neither, so
   * `is_empty` becomes true.
   */
  private helpMarkup(answer: HelpCentreAnswer | null): Markup {
    const { category } = answer ?? {};
    const articles = category ? safeArticles(answer?.articles) : [];
    const topics = category ? [] : listOf(answer?.menu_items);
    const is_empty = !articles.length && !topics.length;
    const vars = { category, articles, topics, is_empty, version: this.framework.config('version') };
    return this.markup('kayako_help_template', ['header', 'external_view'], vars);
  }
}
