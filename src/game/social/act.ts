import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Reading } from '../views/asking';
import type { ViewEvent, ZEPView } from '../views/zep-view';

interface Act<A> extends Pick<Reading<A>, 'refused'>, RequestOptions {
  draw(answer: A): void;
  /** Where several rows ask the same. */
  place?: string;
}

/**
 * For what a player does row by row, quickly: the row's own buttons wait for the answer, those of the others don't.
 * After a refusal, which is told, they are as they were.
 *
 *   act(this, tap, `do_accept_gift/${id}`, { draw: () => row.addClass('calm') });
 */
export async function act<P extends Path>(
  view: ZEPView,
  { currentTarget }: ViewEvent,
  path: P,
  { draw, ...options }: Act<Answers[P]>,
): Promise<void> {
  const buttons = $(currentTarget).closest('li').find('.button:not(.disabled)').addClass('disabled');
  await view.ask(path, (_brought, answer) => draw(answer), { place: path, suppress_load_fn: true, ...options });
  buttons.removeClass('disabled');
}
