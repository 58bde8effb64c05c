import $ from 'jquery';
import type { Answers, Markup, Path } from '../../../framework/names';
import { ask, drawAnswer } from '../../views/requests';
import { type Numeric, numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import { clearRows } from './rows';

export interface Page<Row> {
  rows: readonly Row[];
  /** The number of the page after this one, if there is one. */
  next?: Numeric | false | null;
}

export interface PagedListOptions<P extends Path, Row, Choice> {
  /** Holds the rows, and the button below them. */
  list: string;
  path(page: number, choice: Choice): P;
  /** What goes out with the request. */
  data?(choice: Choice): object;
  /** A page that needn't be asked for. */
  cachedPage?(page: number, choice: Choice): Answers[P] | undefined;
  read(answer: Answers[P]): Page<Row>;
  /** Draws the rows below those that are there. */
  add(rows: readonly Row[], answer: Answers[P]): void;
  /** The id of the button for the next page, or the button. A list without one turns its pages by `showPage`. */
  more?: string | ((next: number) => Markup);
  /** Stands in place of the first row when there is none. */
  empty?: string;
  /** Each page takes the place of the one before. One without rows doesn't, unless it `mayBeEmpty`. */
  replaces?: boolean;
  mayBeEmpty?: boolean;
}

/**
 * A list that the server answers page by page, sorted or filtered as the player chooses; the [README](../README.md)
 * has an example. A page that doesn't come leaves the rows, and the button for the same page.
 */
export class PagedList<P extends Path, Row, Choice = void> {
  /** What the rows are sorted and filtered by. */
  private choice!: Choice;
  private latestRequest?: object;

  constructor(
    private readonly owner: ZEPView,
    private readonly options: PagedListOptions<P, Row, Choice>,
  ) {}

  /** Begins with the first page of another choice. False when it didn't come: the list is still as chosen before. */
  choose(choice: Choice): Promise<boolean> {
    return this.load(1, choice);
  }

  showPage(page: Numeric): Promise<boolean> {
    return this.load(numberIn(page), this.choice);
  }

  /** The first page, where it came with the screen. */
  show(answer: Answers[P], choice: Choice): void {
    this.latestRequest = undefined;
    this.draw(1, choice, answer);
  }

  private async load(page: number, choice: Choice): Promise<boolean> {
    const { path, data, cachedPage } = this.options;
    const list = this.list;
    const question = {};
    this.latestRequest = question;
    // Until this is answered there is no next page.
    list.find('> .more .button').addClass('disabled');
    const isBare = !list.children(':not(.spinner)').length;
    if (isBare) list.html('<li class="spinner"></li>');
    const options = { data: data?.(choice), suppress_load_fn: isBare || page > 1 };
    const answer = cachedPage?.(page, choice) ?? (await ask(path(page, choice), options));

    const isShown = list[0]?.isConnected && !this.owner.cleaned;
    if (question !== this.latestRequest || !isShown) return true;
    if (answer !== undefined && drawAnswer(answer, () => this.draw(page, choice, answer))) {
      if (page === 1 || this.options.replaces) scrollToFirstRow(list);
      return true;
    }
    list.find('> .more .button').removeClass('disabled');
    if (isBare) {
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
    // There may be fewer by now. The last ones stay in sight.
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

/** Whoever has read to the end begins the next page at its first row. */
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
