import { expect, test } from 'vitest';
import { HOME, startGame } from '../../../testing/game';
import { text } from '../../../testing/player';
import { fails } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { ZEPView } from '../../views/zep-view';
import { heal, loadHealOffer } from './index';

const QUOTE = { cost: 40, formatted_cost: '1,040', formatted_p_cost: '3,120', raw_p_cost: 3120, raw_cash_flow: 9 };

async function open(answers: object) {
  const user = { ...(HOME['load_user/'] as { user: object }).user, hp_code: 'a7' };
  const server = await startGame({ answers: { 'load_user/': { user }, 'refresh_user/': {}, ...answers } });
  const view = new ZEPView();
  view.framework = OrrinMobile.framework;
  view.$el.appendTo('#game_content');
  const heard: string[] = [];
  view.framework.subscribe({ handleEvent: (...[event]) => void heard.push(event) }, 'app_user');
  return { server, view, heard };
}

test.each([
  ['a beginner', { canPHeal: false, medic_enabled: false }, ['fight_panel_heal', 'fight_settings_button']],
  ['others', { canPHeal: true, medic_enabled: true }, ['fight_panel_heal', 'fight_panel_power_heal']],
])('the offer shows the price and the right buttons for %s', async (_who, quote, buttons) => {
  const { server, view } = await open({ 'do_get_heal_cost/': { ...QUOTE, ...quote } });
  loadHealOffer(view, (offer) => view.$el.html(offer));
  await server.idle();
  const found = view.$('button');
  expect(found.get().map(({ id }) => id)).toEqual(buttons);
  expect(text(found.first())).toBe('Heal for 1,040');
});

test.each([
  ['the server says so', { response: { txn: true }, user: { hp: 150 } }, {}],
  ["the answer holds only the player's record", { user: { hp: 150 } }, {}],
  ['the answer got lost, but their health is full', fails(500), { user: { hp: 100, hp_max: 100 } }],
])('the player counts as healed if %s', async (_title, answer, refreshed) => {
  const { view, heard } = await open({ 'do_heal_user/a7/1': answer, 'refresh_user/': refreshed });
  expect(await heal(view, undefined, 'power')).toBe(true);
  expect(heard.slice(-2)).toEqual(['health_earned', 'health_purchased']);
});

test.each([
  ['missing coins', { response: { txn: false, diff: 12, msg: 'No' } }, 'NOT ENOUGH GOLD! You need 12 more.'],
  ["the server's reason", { response: { txn: false, msg: 'You are healthy.' } }, 'You are healthy.'],
  ['a lost answer', fails(500), 'We lost the connection'],
  ['an unclear answer', { response: { txn: true } }, "You can't do that right now."],
])('a failed heal shows the reason: %s', async (_what, answer, told) => {
  const { view, heard } = await open({ 'do_heal_user/a7': answer });
  expect(await heal(view, undefined)).toBe(false);
  expect(text('#attribute_response_panel_contents')).toContain(told);
  expect(heard).not.toContain('health_purchased');
});
