import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { openPage } from '../../testing/page';
import { OrrinMobile } from '../application';
import type { ViewEvent } from '../views/zep-view';
import { submitForm } from './forms';

beforeEach(async () => {
  OrrinMobile.framework = await openPage();
  $('body').append('<form><p class="refusal hide"></p><input /><button type="submit">Send</button></form>');
});

function sending() {
  let answer = (_accepted: boolean) => {};
  const send = vi.fn(() => new Promise<boolean>((resolve) => (answer = resolve)));
  const tap = { preventDefault() {}, currentTarget: $('button')[0] } as ViewEvent;
  const press = () => submitForm(tap, send, (accepted) => accepted || 'Too late');
  return { send, press, answer: (accepted: boolean) => answer(accepted) };
}

test('a form is sent once for two taps, and again after a refusal', async () => {
  const { send, press, answer } = sending();
  const first = press();
  expect([await press(), $('button').hasClass('disabled')]).toEqual([undefined, true]);
  answer(false);
  expect([await first, $('.refusal:visible').text()]).toEqual([undefined, 'Too late']);
  const second = press();
  expect($('.refusal').text()).toBe('');
  answer(true);
  expect([await second, send.mock.calls.length]).toEqual([true, 2]);
});

test('players who have left the form get no answer to it', async () => {
  const { press, answer } = sending();
  const sent = press();
  $('form').remove();
  answer(true);
  expect(await sent).toBeUndefined();
});

test("a form that was drawn again doesn't show a refusal of the previous one", async () => {
  const { press, answer } = sending();
  const sent = press();
  $('form').html('<p class="refusal"></p>');
  answer(false);
  expect([await sent, $('.refusal').text()]).toEqual([undefined, '']);
});
