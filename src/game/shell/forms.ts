import $ from 'jquery';
import type { Answers, Path } from '../../framework/names';
import type { RequestOptions } from '../../framework/network';
import type { Envelope } from '../application/answers';
import { ZEPLanguage } from '../plugins';
import { safeMarkup } from '../plugins/formatted';
import { messageIn } from '../views/refusals';
import { requestOrReject } from '../views/requests';
import type { ViewEvent, ZEPView } from '../views/zep-view';

/**
 * Sends the form whose button was tapped. The button is grey until the answer, or its loss. What was typed stays,
 * and the form's line with the class `refusal` says why it wasn't accepted:
 *
 *   const answer = await submitForm(tap, () => qPostForm(this, 'reset_email/', { email }), ({ txn }) => flagIn(txn));
 *   if (answer) this.thank();
 *
 * Where the server has no words for it, those that `accept` gives are said. Whoever has left the form by then hears no more of it.
 */
export async function submitForm<A>(
  tap: ViewEvent,
  send: () => Promise<A>,
  accept: (answer: A) => boolean | string | undefined,
): Promise<A | undefined> {
  tap.preventDefault();
  const button = $(tap.currentTarget);
  const form = button.closest('form');
  // The element may hold another form by then.
  const tell = (reason: string) => button[0]?.isConnected && showFormError(form, reason);
  // The keyboard sends it too.
  if (button.hasClass('disabled')) return undefined;
  showFormError(form, '');
  button.addClass('disabled');
  try {
    const answer = await send();
    if ((answer as Envelope | null)?.invalid === true) return undefined;
    const verdict = accept(answer ?? ({} as A));
    if (verdict === true) return button[0]?.isConnected ? answer : undefined;
    tell(messageIn(answer) || verdict || ZEPLanguage.fetch('panel.refused'));
  } catch {
    tell(ZEPLanguage.fetch('panel.no_answer'));
  } finally {
    button.removeClass('disabled');
  }
  return undefined;
}

/** The request of a form. The card for a failed one would lead away from what was typed. */
export const qPostForm = <P extends Path>(
  view: ZEPView,
  path: P,
  data?: object,
  options?: RequestOptions,
): Promise<Answers[P]> =>
  requestOrReject(path, { data, suppress_error_msg: true, req_id: `${view.view_name} :: ${path}`, ...options });

/** Says in the form's own line what is wrong. */
export function showFormError(form: JQuery, reason: string): void {
  const line = form.find('.refusal').html(safeMarkup(reason)).toggleClass('hide', !reason);
  if (reason) line[0]?.scrollIntoView({ block: 'nearest' });
}

/**
 * What stands in the form, by the names of its fields; nothing while one is wrong. Those are ringed, and the `mark` in
 * their label shows, until the player goes on typing there.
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
