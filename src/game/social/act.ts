import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import { qSpend } from '../views/buying';
import { settle, type Trade } from '../views/trading';
import type { ViewEvent, ZEPView } from '../views/zep-view';

interface Act<A> extends Omit<Trade<A>, 'brings' | 'draw' | 'news'> {
  draw(answer: A): void;
  /** What a yes must bring. */
  brings?(answer: A): unknown;
}

/**
 * As `trade` of the views, for what a player does row by row, quickly: the row's own buttons wait for the answer, those
 * of the others don't.
 *
 *   act(this, tap, `do_accept_gift/${id}`, { draw: () => row.addClass('calm') });
 */
export async function act<P extends Path>(
  view: ZEPView,
  { currentTarget }: ViewEvent,
  path: P,
  { draw, brings, refused, renew, ...request }: Act<Answers[P]>,
): Promise<void> {
  const isPresent = view.presence();
  const buttons = $(currentTarget).closest('li').find('.button:not(.disabled)').addClass('disabled');
  const answer = await qSpend(path, { suppress_load_fn: true, ...request });
  buttons.removeClass('disabled');
  settle(answer, isPresent(), { brings, draw: (_brought, brought) => draw(brought), refused, renew });
}
