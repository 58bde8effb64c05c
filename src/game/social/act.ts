import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Reading } from '../views/asking';
import type { ViewEvent, ZEPView } from '../views/zep-view';

interface Act<A> extends Pick<Reading<A>, 'refused'>, RequestOptions {
  draw(answer: A): void;
  /** What a yes must bring. */
  brings?(answer: A): unknown;
  /** Where several rows ask the same. */
  place?: string;
  /** Shows how things stand after a refusal or a lost answer: it may be done already. */
  renew?(): unknown;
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
  { draw, renew, ...options }: Act<Answers[P]>,
): Promise<void> {
  const buttons = $(currentTarget).closest('li').find('.button:not(.disabled)').addClass('disabled');
  let isDone = false;
  const show = (_brought: unknown, answer: Answers[P]) => {
    isDone = true;
    draw(answer);
  };
  await view.ask(path, show, { place: path, suppress_load_fn: true, ...options });
  buttons.removeClass('disabled');
  if (!isDone) renew?.();
}
