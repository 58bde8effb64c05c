import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { recordScreens } from '../../../testing/screens';
import { asked, held } from '../../../testing/server';
import { OrrinMobile } from '../index';
import { player } from '../session/player';
import * as screens from './screens';

test('the back button closes what is open, goes back, and at home asks whether to leave', async () => {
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

  // The tutorial leads the way.
  vi.spyOn(player(), 'isInFtue').mockReturnValue(true);
  press();
  expect(cards()).toHaveLength(1);
});

test('the back button answers a system card first', async () => {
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

test('who wanted to leave the game is not asked about it on the next screen', async () => {
  const server = await startGame({ answers: { 'load_offers_new/': { offers: {} } } });
  OrrinMobile.catchBackButton();
  expect($('#bb_confirm_exit')).toHaveLength(1);
  screens.footer().navShop();
  await server.idle();
  expect([$('#card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'shop_view']);
});

test('the back button calls off a screen that takes its time, and the next tap is heard', async () => {
  const slow = held({ offers: {} });
  const server = await startGame({ answers: { 'load_offers_new/': slow } });
  OrrinMobile.setInlineContext('quest_list_view');
  screens.footer().navShop();
  OrrinMobile.catchBackButton();
  expect($('#loading_panel').hasClass('hide')).toBe(true);
  screens.footer().navShop();
  expect(asked().filter((path) => path === 'load_offers_new/')).toHaveLength(2);
  OrrinMobile.catchBackButton();
  slow.release();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
  OrrinMobile.catchBackButton();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('who has the page refreshed while a screen takes its time can ask for it again', async () => {
  const slow = held({ offers: {} });
  let times = 0;
  const server = await startGame({
    answers: { 'load_offers_new/': () => (times++ ? { offers: {} } : slow()) } as never,
  });
  screens.footer().navShop();
  $('#bb_refresh_page').trigger('click');
  await vi.waitFor(() => expect($('#loading_panel').hasClass('hide')).toBe(true));
  screens.footer().navShop();
  await vi.waitFor(() => expect(OrrinMobile.getCurrentContext()).toBe('shop_view'));
  slow.release();
  await server.idle();
});
