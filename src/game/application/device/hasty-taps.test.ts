import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startGame } from '../../../testing/game';

const tap = (id: string) => userEvent.click(document.getElementById(id) as HTMLElement);
/** The taps take as long as the machine is busy, so the clock stands still between them. */
let now = performance.now();
const pause = () => {
  now += 450;
};
beforeEach(() => vi.spyOn(performance, 'now').mockImplementation(() => now));
afterEach(() => vi.restoreAllMocks());

test('what has just appeared under the finger hears no tap yet', async () => {
  await startGame();
  const taps: string[] = [];
  // Beside the game, which may draw its own screen anew meanwhile.
  const screen = $('<div><p id="row"><button id="again">+1</button></p></div>')
    .appendTo(document.body)
    .on('click', 'button', ({ currentTarget }) => {
      taps.push(currentTarget.id);
      // The row is drawn anew with each tap, as a count is.
      $('#row').html('<button id="again">+1</button><button id="buy">Buy</button>');
    });
  await tap('again');
  pause();
  await tap('again');
  await tap('again');
  await tap('buy');
  expect(taps).toEqual(['again', 'again']);
  pause();
  await tap('buy');
  // Both were there before, too, and have only been drawn anew.
  await tap('again');
  await tap('buy');
  expect(taps).toEqual(['again', 'again', 'buy', 'again', 'buy']);

  // A card goes with its tap, and leaves what lay below under the finger.
  screen.append('<div class="shade"></div>');
  pause();
  $('.shade').remove();
  await tap('again');
  expect(taps).toHaveLength(5);
  pause();
  await tap('again');
  expect(taps).toHaveLength(6);
});

test('the strip of chat opens it also while somebody is speaking', async () => {
  await startGame();
  const opened = vi.fn();
  const strip = $('<div id="strip" class="chat-strip"><p>Who has my kettle?</p></div>').on('click', opened);
  strip.appendTo(document.body);
  await Promise.resolve();
  pause();
  strip.html('<p>The one with the soup?</p>');
  await tap('strip');
  expect(opened).toHaveBeenCalledOnce();
});
