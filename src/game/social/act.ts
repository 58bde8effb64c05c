import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import { sendPurchase } from '../views/purchases';
import { handleAnswer, type Transaction } from '../views/transactions';
import type { ViewEvent, ZEPView } from '../views/zep-view';

interface Act<A> extends Omit<Transaction<A>, 'expects' | 'draw' | 'toast'> {
  draw(answer: A): void;
  /** What a yes must bring. */
  expects?(answer: A): unknown;
}

/**
 * As `transact` of the views, for what a player does row by row, quickly: the row's own buttons wait for the answer, those
 * of the others don't.
 *
 *   act(this, tap, `do_accept_gift/${id}`, { draw: () => row.addClass('calm') });
 */
export async function act<P extends Path>(
  view: ZEPView,
  { currentTarget }: ViewEvent,
  path: P,
  { draw, expects, refused, refresh, ...request }: Act<Answers[P]>,
): Promise<void> {
  const isPresent = view.trackPresence();
  const buttons = $(currentTarget).closest('li').find('.button:not(.disabled)').addClass('disabled');
  const answer = await sendPurchase(path, { suppress_load_fn: true, ...request });
  buttons.removeClass('disabled');
  handleAnswer(answer, isPresent(), { expects, draw: (_brought, brought) => draw(brought), refused, refresh });
}
