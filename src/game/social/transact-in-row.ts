import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import { sendPurchase } from '../views/purchases';
import { handleAnswer, type Transaction } from '../views/transactions';
import type { ViewEvent, ZEPView } from '../views/zep-view';

interface RowTransaction<A> extends Omit<Transaction<A>, 'expects' | 'draw' | 'toast'> {
  draw(answer: A): void;
  /** Returns whatever a successful answer must contain. */
  expects?(answer: A): unknown;
}

/**
 * Does the same as `transact` of the views for one row of a list. Only the buttons of that row wait for the answer, so
 * that the player can go on with the next one.
 *
 *   transactInRow(this, tap, `do_accept_gift/${id}`, { draw: () => row.addClass('done') });
 */
export async function transactInRow<P extends Path>(
  view: ZEPView,
  { currentTarget }: ViewEvent,
  path: P,
  { draw, expects, refused, refresh, ...request }: RowTransaction<Answers[P]>,
): Promise<void> {
  const isPresent = view.trackPresence();
  const buttons = $(currentTarget).closest('li').find('.button:not(.disabled)').addClass('disabled');
  const answer = await sendPurchase(path, { suppress_load_fn: true, ...request });
  buttons.removeClass('disabled');
  handleAnswer(answer, isPresent(), { expects, draw: (_content, content) => draw(content), refused, refresh });
}
