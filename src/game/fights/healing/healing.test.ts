import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { OrrinMobile, player } from '../../application';

test('the player can heal once the server has sent a code, and sees the new health at once', async () => {
  const server = await startGame({
    answers: { 'do_heal_user/a7': { response: { txn: true }, user: { u_id: 1001, hp: 100 } } },
  });
  const { framework } = OrrinMobile;
  const model = player();
  model.set({ hp: 40, hp_max: 100 });
  $('#game_content').html('<div id="fight_heal"></div>');
  const widget = framework.newView('BattleHealView', { model });
  if (widget) widget.render();
  expect($('#fight_heal .button').hasClass('disabled')).toBe(true);
  model.set({ hp_code: 'a7' });
  $('.battle-heal-action').trigger('click');
  await server.idle();
  expect($('#fight_heal p').text()).toBe('100 of 100');
});
