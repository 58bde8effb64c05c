import '../../styles.css';
import $ from 'jquery';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startGame } from '../../../testing/game';

const tap = (id: string) => userEvent.click(document.getElementById(id) as HTMLElement);
const pause = () => new Promise((resolve) => setTimeout(resolve, 450));

test('what has just appeared under the finger hears no tap yet', async () => {
  await startGame();
  const taps: string[] = [];
  $('#game_content')
    .html('<p id="row"><button id="again">+1</button></p>')
    .on('click', 'button', ({ currentTarget }) => {
      taps.push(currentTarget.id);
      // The row is drawn anew with each tap, as a count is.
      $('#row').html('<button id="again">+1</button><button id="buy">Buy</button>');
    });
  await tap('again');
  await pause();
  await tap('again');
  await tap('again');
  await tap('buy');
  expect(taps).toEqual(['again', 'again']);
  await pause();
  await tap('buy');
  expect(taps).toEqual(['again', 'again', 'buy']);
});
