import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { chat } from '../application/navigation/screens';

test('what is smaller than a screen leaves the player where they are', async () => {
  await startGame();
  const before = $('#game_content').html();
  chat().renderPrivateMessageComposer({ u_id: 1002, name: 'Old Tove' });
  expect($('#mobile_wrapper').text()).toContain('still to come');
  expect($('#game_content').html()).toBe(before);
});
