import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { ViewEvent } from '../../views/zep-view';
import type { FooterView } from './footer-view';

let server: GameServer;
let footer: FooterView;

async function start(answers: Replies = {}): Promise<void> {
  server = await startGame({ answers: { clear_news_count: {}, ...answers } });
  footer = OrrinMobile.framework.fetchView('footer') as FooterView;
  server.requests.length = 0;
}
afterEach(() => {
  vi.restoreAllMocks();
});

const lit = () => [$('.footer-nav-selected-two').attr('id'), $('.footer-nav-pressed').attr('id')];

test('a tap highlights its button at once, and the button looks pressed when the new screen is there', async () => {
  const social = held({ social: [] });
  await start({ 'load_social_new/': social, 'load_offers_new/': { offers: {} }, 'load_clan/': { clan: [] } });
  expect(lit()).toEqual(['nav_home', 'nav_home_wrap']);
  tap('#nav_news');
  expect(lit()).toEqual(['nav_news', 'nav_home_wrap']);
  social.release();
  await server.idle();
  expect(lit()).toEqual(['nav_news', 'nav_news_wrap']);

  for (const name of ['shop', 'clan', 'home']) {
    tap(`#nav_${name}`);
    await server.idle();
    expect(lit()).toEqual([`nav_${name}`, `nav_${name}_wrap`]);
  }
  const screens = requestedPaths().filter((path) => path.startsWith('load_'));
  expect(screens.slice(0, 4)).toEqual(['load_social_new/', 'load_offers_new/', 'load_clan/', 'load_home_new/']);
});

test('while a request runs, taps only scroll the page to the top', async () => {
  const social = held({ social: [] });
  await start({ 'load_social_new/': social });
  tap('#nav_news');
  $('#game_content').height(2000);
  for (const button of ['#nav_clan', '#nav_more']) {
    $('#page_wrapper').scrollTop(500);
    tap(button);
    expect($('#page_wrapper').scrollTop()).toBe(0);
  }
  expect(lit()).toEqual(['nav_news', 'nav_home_wrap']);
  expect(requestedPaths()).toEqual(['load_social_new/']);

  social.release();
  await server.idle();
  tap('#nav_more');
  expect(lit()).toEqual(['nav_more', 'nav_more_wrap']);
  expect($('#menu_panel')).toHaveLength(1);
});

test('after a failed request the button of the current screen is highlighted again', async () => {
  await start({ 'load_clan/': fails(500) });
  tap('#nav_clan');
  await server.idle();
  expect(lit()).toEqual(['nav_home', 'nav_home_wrap']);
});

test('the screen of a tap without a connection opens once the connection returns', async () => {
  await start({ 'load_clan/': { clan: [] }, 'load_social_new/': { social: [] } });
  const connected = vi.spyOn(OrrinMobile.framework, 'isConnected').mockReturnValue(false);
  tap('#nav_news');
  tap('#nav_clan');
  await server.idle();
  expect([requestedPaths(), lit()]).toEqual([[], ['nav_clan', 'nav_home_wrap']]);
  connected.mockRestore();
  OrrinMobile.toggleConnectionCard(true);
  await server.idle();
  expect([lit(), OrrinMobile.getCurrentContext()]).toEqual([['nav_clan', 'nav_clan_wrap'], 'squad_view']);
});

test('a button of another screen can open the shop', async () => {
  await start({ 'load_offers_new/': { offers: {} } });
  const button = $('<a></a>')[0] as HTMLElement;
  footer.navShop({ currentTarget: button } as ViewEvent);
  expect([button.className, ...lit()]).toEqual(['footer-nav-selected-two', undefined, 'nav_home_wrap']);
});

test("a hidden footer isn't redrawn until it is shown again", async () => {
  await start();
  const isSeen = () => $('#game_footer').is(':visible');
  OrrinMobile.setFullscreenContext('chat_view');
  expect(isSeen()).toBe(false);
  $('#nav_home').text('old');
  footer.render();
  expect([isSeen(), $('#nav_home').text()]).toEqual([false, 'old']);
  OrrinMobile.setFullscreenContext('game_alerts_view');
  expect([isSeen(), $('#game_footer').css('z-index')]).toEqual([true, '1500']);

  const played = vi.spyOn(OrrinMobile, 'playSoundEffect').mockReturnValue();
  $('#game_footer, #game_content').hide();
  footer.cleanUp(false);
  expect([isSeen(), $('#game_content').is(':visible'), played.mock.calls.length]).toEqual([true, true, 0]);
  footer.setZIndex(false);
  expect([$('#game_footer').attr('style'), played.mock.calls]).toEqual(['z-index: 1500;', [['button_main_menu']]]);
});

test.each([1, undefined])('players without a character see no footer (%s)', async (char_sel) => {
  await start({ 'load_user/': { user: { u_id: 1001, char_sel: char_sel as 1 } } });
  expect($('#footer_contents')).toHaveLength(0);
});

test('the buttons are locked until the tutorial ends', async () => {
  await start();
  const { framework } = OrrinMobile;
  const isInFtue = vi.spyOn(footer.model, 'isInFtue').mockReturnValue(true);
  const locked = () => $('#footer_contents').find('[class*="-locked"], .ftue-shop-button').length;
  framework.notify('ftue_disable_header_footer', 'app');
  expect(locked()).toBe(6);
  isInFtue.mockReturnValue(false);
  framework.notify('ftue_completed', 'app');
  expect(locked()).toBe(0);
});

test('the buff tab shows the buffs and their remaining time', async () => {
  await start();
  const tab = () => text('#buff_footer_toggle');
  footer.renderBuffTab({ buff_enabled: true });
  expect(tab()).toBe('Buff Up!');
  footer.renderBuffTab({ buff_enabled: true, active: [{ type: 'pvp', time_left: 65 }] });
  expect(tab()).toBe('Buff Up! 1:05');
  const active = [
    { type: 'quest', time_left: 3600 },
    { type: 'pvp', time_left: 65 },
  ] as const;
  footer.renderBuffTab({ buff_enabled: true, active: [...active] });
  expect(tab()).toBe('1:00:00 1:05');
});
