import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { standIn, tells } from './stand-in';

test('what is smaller than a screen leaves the player where they are', async () => {
  await startGame();
  const before = $('#game_content').html();
  const Song = standIn('Song', { sing: tells() });
  new Song().sing();
  expect($('#mobile_wrapper').text()).toContain('still to come');
  expect($('#game_content').html()).toBe(before);
});
