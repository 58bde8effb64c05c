import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { header } from '../application/navigation/screens';
import { ZEPLanguage } from '../plugins';
import { safeMarkup } from '../plugins/safe-markup';
import { messageIn } from '../views/refusals';
import { askInBackground, requestOrReject } from '../views/requests';
import type { ViewEvent, ZEPView } from '../views/zep-view';

/**
 * Sends the form whose button was tapped, and disables the button until the answer comes or gets lost. The fields keep
 * their text, and the form's element with the class `refusal` shows why it wasn't accepted:
 *
 *   const answer = await submitForm(tap, () => qPostForm(this, 'reset_email/', { email }), ({ txn }) => flagIn(txn));
 *   if (answer) this.thank();
 *
 * If the server gives no reason, the form shows the text that `accept` returns. Returns undefined after a refusal, or
 * if the player has left the form. Set `changesRecord` if the form changes the player's record: it is then reloaded
 * after a lost answer.
 */
export async function submitForm<A>(
  tap: ViewEvent,
  send: () => Promise<A>,
  accept: (answer: A) => boolean | string | undefined,
  { changesRecord = false } = {},
): Promise<A | undefined> {
  tap.preventDefault();
  const button = $(tap.currentTarget);
  const form = button.closest('form');
  // The form may have been drawn again meanwhile.
  const showReason = (reason: string) => button[0]?.isConnected && showFormError(form, reason);
  // The keyboard's "Go" key sends the form even while the button is disabled.
  if (button.hasClass('disabled')) return undefined;
  showFormError(form, '');
  button.addClass('disabled');
  try {
    const answer = await send();
    if ((answer as Envelope | null)?.invalid === true) return undefined;
    const result = accept(answer ?? ({} as A));
    if (result === true) return button[0]?.isConnected ? answer : undefined;
    showReason(messageIn(answer) || result || ZEPLanguage.fetch('panel.refused'));
  } catch {
    showReason(ZEPLanguage.fetch('panel.no_answer'));
    if (changesRecord) header().update({});
  } finally {
    button.removeClass('disabled');
  }
  return undefined;
}

/** Sends a form's request. No card opens if it fails, because it would cover what the player has typed. */
export const qPostForm = <P extends Path>(
  view: ZEPView,
  path: P,
  data?: object,
  options?: RequestOptions,
): Promise<Answers[P]> =>
  requestOrReject(path, { data, suppress_error_msg: true, req_id: `${view.view_name} :: ${path}`, ...options });

export type Found<P extends Path> = Answers[P] & { txn: true };

/**
 * Finds out whether a form has arrived although its answer got lost:
 *
 *   qPostForm(this, 'add_hoard/', data).catch((reason) => findSent('load_hoard/', ({ hoard }) => Boolean(hoard), reason))
 *
 * Returns the answer from `path` if `hasArrived` accepts it, and otherwise rejects with the `reason` why the form got no
 * answer. Without a connection, it waits until there is one.
 */
export async function findSent<P extends Path>(
  path: P,
  hasArrived: (answer: Answers[P]) => boolean,
  reason: unknown,
): Promise<Found<P>> {
  // A dropped request was never sent.
  const answer = reason !== 'dropped' && (await askInBackground(path, { repeats: true }));
  if (!answer || !hasArrived(answer)) throw reason;
  return { ...answer, txn: true };
}

/** Shows in the form's `refusal` element what is wrong. An empty reason hides it. */
export function showFormError(form: JQuery, reason: string): void {
  const line = form.find('.refusal').html(safeMarkup(reason)).toggleClass('hide', !reason);
  if (reason) line[0]?.scrollIntoView({ block: 'nearest' });
}

/**
 * Returns the form's values by field name, or undefined if a field isn't valid. Invalid fields get a red border, and
 * their label shows its element with the class `mark`, until the player changes them.
 */
export function readFields<Name extends string>(
  form: JQuery,
  isRight = (_name: string, value: string): boolean => value.trim() !== '',
): Record<Name, string> | undefined {
  const fields = form.find<HTMLInputElement>('[name]').toArray();
  const wrong = fields.filter(({ name, value }) => !isRight(name, value));
  for (const field of fields) markField(field, wrong.includes(field));
  wrong[0]?.scrollIntoView({ block: 'nearest' });
  if (wrong.length) return undefined;
  return Object.fromEntries(fields.map(({ name, value }) => [name, value])) as Record<Name, string>;
}

function markField(field: HTMLInputElement, isWrong: boolean): void {
  const element = $(field).toggleClass('wrong', isWrong);
  element.closest('label').find('.mark').toggleClass('hide', !isWrong);
  if (isWrong) element.one('input', () => markField(field, false));
}
