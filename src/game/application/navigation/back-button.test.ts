import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { recordScreens } from '../../../testing/screens';
import { garbled, held, idle, requestedPaths, timesOut } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { player } from '../session/player';
import * as screens from './screens';

test('the back button closes layers first, then goes back, and asks before leaving the game', async () => {
  let press = () => {};
  const onPress = (handler: () => void) => {
    press = handler;
  };
  await startGame({ device: { device: phone, backButton: { onPress } } });
  const { framework } = OrrinMobile;

  OrrinMobile.setInlineContext('quest_list_view');
  screens.inlineCard().render('modal', 'Hello');
  press();
  expect($('#inline_card_container').length).toBe(0);
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');

  const asked = recordScreens(framework);
  const cards = () => asked.filter(([operation]) => operation === 'card.render').map(([, key]) => key);

  const close = vi.fn();
  OrrinMobile.setSoftContext('filter', framework.newCallback({ fn: close, scope: {}, args: [] }));
  press();
  expect(close).toHaveBeenCalledOnce();
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
  press();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  OrrinMobile.setSoftContext('filter');
  press();
  expect(cards()).toEqual([]);
  press();
  expect(cards()).toEqual(['confirm_app_exit']);

  // The back button does nothing during the tutorial.
  vi.spyOn(player(), 'isInFtue').mockReturnValue(true);
  press();
  expect(cards()).toHaveLength(1);
});

test('the back button first handles an open system card', async () => {
  await startGame({ answers: { 'load_offers_new/': { offers: {} } } });
  const card = screens.card();
  const words = () => $('#card_container').text();
  OrrinMobile.setInlineContext('quest_list_view');
  card.render('connection_404');
  OrrinMobile.catchBackButton();
  expect(words()).toContain('difficulty accessing the game servers');
  card.render('ftue_unlock', { entries: [] });
  OrrinMobile.catchBackButton();
  expect([words(), OrrinMobile.getCurrentContext()]).toEqual(['', 'quest_list_view']);

  OrrinMobile.setInlineContext('home_view');
  OrrinMobile.catchBackButton();
  expect(words()).toContain('Confirm Exit');
  OrrinMobile.catchBackButton();
  expect([words(), OrrinMobile.getCurrentContext()]).toEqual(['', 'home_view']);
});

test.each([
  ['the game starts', false],
  ['they switch to another account', true],
])('new players see the welcome card even if they press back while %s', async (_when, isPlaying) => {
  const slow = held({ user: { u_id: 1002, ftue_key: 'char_select', login_ab_rewards: { items: [] } } });
  const home = held({});
  const answers = { 'load_user/': slow, 'load_home_new/': home };
  if (isPlaying) {
    const server = await startGame();
    OrrinMobile.setInlineContext('quest_list_view');
    Object.assign(server.answers, answers);
    OrrinMobile.startSession();
  } else {
    startGame({ answers });
  }
  await vi.waitFor(() => expect(requestedPaths().at(-1)).toBe('load_user/'));
  OrrinMobile.catchBackButton();
  slow.release();
  home.release();
  await idle();
  expect($('#inline_card_container')).toHaveLength(1);
});

test('the question about leaving the game disappears with the next screen', async () => {
  const server = await startGame({ answers: { 'load_offers_new/': { offers: {} } } });
  OrrinMobile.catchBackButton();
  expect($('#bb_confirm_exit')).toHaveLength(1);
  screens.footer().navShop();
  await server.idle();
  expect([$('#card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'shop_view']);
});

const LEAVE = [
  ['back', () => OrrinMobile.catchBackButton()],
  ['by the link of the loading panel', () => void $('#bb_refresh_page').trigger('click')],
] as const;
test.each(LEAVE)('players can leave a slow screen %s, and its late error stays silent', async (_how, leave) => {
  const [slow, next] = [held(timesOut), held({ offers: {} })];
  let times = 0;
  const server = await startGame({ answers: { 'load_offers_new/': () => (times++ ? next() : slow()) } });
  const isLoading = () => !$('#loading_panel').hasClass('hide');
  screens.footer().navShop();
  leave();
  await vi.waitFor(() => expect(isLoading()).toBe(false));
  expect($('.footer-nav-selected-two').attr('id')).toBe('nav_home');
  screens.footer().navShop();
  expect(isLoading()).toBe(true);
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  slow.release();
  await vi.waitFor(() => expect(log).toHaveBeenCalledWith('request_error', expect.anything()));
  expect([isLoading(), $('#card_container').length]).toEqual([true, 0]);
  next.release();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('shop_view');
});

test.each([
  ['is there', { offers: {} }],
  ["can't be read", garbled('<h1>Sign in to this network</h1>')],
])('a cancelled screen neither opens nor shows an error when its answer %s', async (_how, answer) => {
  const slow = held(answer);
  const server = await startGame({ answers: { 'load_offers_new/': slow } });
  OrrinMobile.setInlineContext('quest_list_view');
  screens.footer().navShop();
  OrrinMobile.catchBackButton();
  slow.release();
  await server.idle();
  expect([$('#card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'quest_list_view']);
  OrrinMobile.catchBackButton();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});
