import $ from 'jquery';
import type { Answers, Markup, Path } from '../../../framework/names';
import { ask, drawAnswer } from '../../views/requests';
import { type Numeric, numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import { clearRows } from './rows';

export interface Page<Row> {
  rows: readonly Row[];
  /** Number of the next page, if there is one. */
  next?: Numeric | false | null;
}

export interface PagedListOptions<P extends Path, Row, Choice> {
  /** Selector of the element for the rows and the button below them. */
  list: string;
  path(page: number, choice: Choice): P;
  /** Returns form data to send with the request. */
  data?(choice: Choice): object;
  /** Returns an answer that is known already, to save the request. */
  cachedPage?(page: number, choice: Choice): Answers[P] | undefined;
  read(answer: Answers[P]): Page<Row>;
  /** Draws the rows below the existing ones. */
  add(rows: readonly Row[], answer: Answers[P]): void;
  /** Id of the button that loads the next page, or a function that returns the button. */
  more?: string | ((next: number) => Markup);
  /** Text to show when the list has no rows. */
  empty?: string;
  /** Each page replaces the previous one. A page without rows doesn't, unless `mayBeEmpty` is set. */
  replaces?: boolean;
  mayBeEmpty?: boolean;
}

/**
 * A list that loads page by page, sorted or filtered as the player chooses. The [README](../README.md) has an example.
 * If a page fails to load, the rows stay, and so does the button for that page.
 */
export class PagedList<P extends Path, Row, Choice = void> {
  /** The sorting or filter of the displayed rows. */
  private choice!: Choice;
  private latestRequest?: object;

  constructor(
    private readonly owner: ZEPView,
    private readonly options: PagedListOptions<P, Row, Choice>,
  ) {}

  /** Loads the first page of a new choice. Returns false if that failed: the list then keeps its previous choice. */
  choose(choice: Choice): Promise<boolean> {
    return this.load(1, choice);
  }

  showPage(page: Numeric): Promise<boolean> {
    return this.load(numberIn(page), this.choice);
  }

  /** Draws a first page that was loaded together with the screen. */
  show(answer: Answers[P], choice: Choice): void {
    this.latestRequest = undefined;
    this.draw(1, choice, answer);
  }

  private async load(page: number, choice: Choice): Promise<boolean> {
    const { path, data, cachedPage } = this.options;
    const list = this.list;
    const request = {};
    this.latestRequest = request;
    // The next page can't be loaded until this request has ended.
    list.find('> .more .button').addClass('disabled');
    const isFirstLoad = !list.children(':not(.spinner)').length;
    if (isFirstLoad) list.html('<li class="spinner"></li>');
    const options = { data: data?.(choice), suppress_load_fn: isFirstLoad || page > 1 };
    const answer = cachedPage?.(page, choice) ?? (await ask(path(page, choice), options));

    const isShown = list[0]?.isConnected && !this.owner.cleaned;
    if (request !== this.latestRequest || !isShown) return true;
    if (answer !== undefined && drawAnswer(answer, () => this.draw(page, choice, answer))) {
      if (page === 1 || this.options.replaces) scrollToFirstRow(list);
      return true;
    }
    list.find('> .more .button').removeClass('disabled');
    if (isFirstLoad) {
      this.choice = choice;
      list.empty();
      this.drawMoreButton(page);
    }
    return false;
  }

  private draw(page: number, choice: Choice, answer: Answers[P]): void {
    const { list, options } = this;
    const { rows, next } = options.read(answer);
    list.children('.more').remove();
    // The list may have become shorter, so this page may be empty now. Keep the rows of the previous one.
    const hasOthers = page > 1 || list.children(':not(.spinner)').length > 0;
    if (options.replaces && !options.mayBeEmpty && !rows.length && hasOthers) return;
    this.choice = choice;
    if (page === 1 || options.replaces) clearRows(this.owner, options.list);
    options.add(rows, answer);
    if (!list.children().length && options.empty) $('<p class="empty"></p>').text(options.empty).appendTo(list);
    if (numberIn(next) > 0) this.drawMoreButton(numberIn(next));
  }

  private drawMoreButton(next: number): void {
    const { more } = this.options;
    if (!more) return;
    const id = more;
    const markup =
      typeof more === 'function' ? more(next) : this.owner.markup('load_more_template', 'paged_list', { id });
    $(markup)
      .addClass('more')
      .on('click', '.button', () => this.showPage(next))
      .appendTo(this.list);
  }

  private get list(): JQuery {
    return $(this.options.list);
  }
}

/** Scrolls to the first row of a new page, because the player has read the previous one to its end. */
function scrollToFirstRow(list: JQuery): void {
  const scroller = list
    .parents()
    .addBack()
    .filter((_, element) => getComputedStyle(element).overflowY === 'auto')
    .last();
  const above = (list.offset()?.top ?? 0) - (scroller.offset()?.top ?? 0);
  if (scroller.is(list)) scroller.scrollTop(0);
  else if (above < 0) scroller.scrollTop((scroller.scrollTop() ?? 0) + above);
}
