import '../../styles.css';
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { chooseAmount } from './index';

beforeEach(async () => {
  vi.useRealTimers();
  await startGame();
  vi.useFakeTimers();
});

const shown = () => $('#game_content output').text();
const buttons = () => $('#game_content .amount-chooser > .button').get();
const press = (button = buttons()[1]) =>
  button?.firstElementChild?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));

test('a held button repeats faster and faster, and stops at the maximum', () => {
  const changed = vi.fn();
  const amount = chooseAmount($('#game_content'), { value: 5, min: 5, max: 57, step: 5, onChange: changed });
  expect(buttons().map((button) => button.classList.contains('disabled'))).toEqual([true, false]);
  press();
  expect(amount()).toBe(10);
  vi.advanceTimersByTime(750);
  expect(amount()).toBe(25);
  vi.advanceTimersByTime(400);
  expect(amount()).toBe(45);
  vi.advanceTimersByTime(5000);
  expect([amount(), shown(), changed.mock.calls.length]).toEqual([57, '57', 11]);
  expect(buttons().map((button) => button.classList.contains('disabled'))).toEqual([false, true]);
});

test.each([
  ['releasing the button', () => window.dispatchEvent(new PointerEvent('pointerup'))],
  ['leaving the button', () => buttons()[1]?.dispatchEvent(new PointerEvent('pointerleave'))],
  ['an incoming call', () => document.dispatchEvent(new Event('visibilitychange'))],
  ['hiding the button', () => $('#game_content').addClass('hide')],
])('%s stops the repetition', (_how, end) => {
  const amount = chooseAmount($('#game_content'), { value: 0, min: 0, max: 99 });
  press();
  end();
  vi.advanceTimersByTime(5000);
  expect(amount()).toBe(1);
  $('#game_content').removeClass('hide');
  press();
  expect(amount()).toBe(2);
});

test("moving the finger within the button doesn't stop the repetition", () => {
  const amount = chooseAmount($('#game_content'), { value: 0, min: 0, max: 99 });
  press();
  buttons()[1]?.firstElementChild?.dispatchEvent(new PointerEvent('pointerleave'));
  buttons()[0]?.dispatchEvent(new FocusEvent('blur'));
  vi.advanceTimersByTime(750);
  expect(amount()).toBe(4);
});

test('the value can be an index into a list, and clicks of a script work too', () => {
  const days = [7, 14, 21, 30, 60];
  const text = (index: number) => days[index] ?? '';
  const index = chooseAmount($('#game_content'), { value: 3, min: 0, max: 4, text, ids: { more: 'more_days' } });
  $('#more_days')[0]?.click();
  expect([index(), shown()]).toEqual([4, '60']);
});
