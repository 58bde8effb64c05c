import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { fails, type GameServer, held } from '../../../testing/server';
import { ZEPView } from '../../views/zep-view';
import { OrrinMobile } from '../index';
import { enterContext, load } from './opening';
import { Router } from './router';
import { header, inlineCard } from './screens';

let server: GameServer;
let opened: string[];

beforeEach(async () => {
  server = await startGame();
  opened = [];
});

const open = (path: 'load_clan/' | 'load_land/') => load(path, () => opened.push(path));

test('only the screen of the last tap opens, even if an earlier answer arrives later', async () => {
  const slow = held({});
  server.answers = { ...server.answers, 'load_clan/': slow, 'load_land/': {} };
  const first = open('load_clan/');
  await open('load_land/');
  slow.release();
  await first;
  expect(opened).toEqual(['load_land/']);
});

test.each([
  ['gone elsewhere', () => OrrinMobile.setInlineContext('news_view')],
  ['gone back', () => OrrinMobile.revertContext()],
  ['reloaded the first screen', () => OrrinMobile.displayRoutedView()],
])("a screen doesn't open if the player has %s", async (_, leave) => {
  OrrinMobile.setInlineContext('squad_view');
  const slow = held({});
  server.answers = { ...server.answers, 'load_land/': slow };
  const asked = open('load_land/');
  leave();
  slow.release();
  await asked;
  await server.idle();
  expect(opened).toEqual([]);
});

test.each([
  [fails(500), 'difficulty accessing'],
  [() => null as never, "You can't do that right now."],
  [{ response: { txn: false, msg: 'The road is closed.' } } as never, 'The road is closed.'],
  [{ msg: 'The road is closed.' }, 'The road is closed.'],
])('if a screen fails to load, the player stays where they are and sees the reason', async (answer, message) => {
  server.answers = { ...server.answers, 'load_land/': answer };
  await open('load_land/');
  expect([opened, OrrinMobile.getCurrentContext()]).toEqual([[], 'home_view']);
  expect($('#card_container, #attribute_response_panel_contents').text()).toContain(message);
});

test('inline screens start at the top', () => {
  $('#game_content').html('<div style="height: 3000px"></div>');
  $('#page_wrapper').scrollTop(500);
  enterContext(new ZEPView(), 'inline', 'menu_view');
  expect($('#page_wrapper').scrollTop()).toBe(0);
});

test('a screen closes when it is left, even if its context was entered before it was drawn', () => {
  const close = vi.fn();
  for (const early of [false, true]) {
    const screen = Object.assign(new ZEPView(), { close });
    if (early) OrrinMobile.setFullscreenContext('battle_arena_view');
    enterContext(screen, 'fullscreen', 'battle_arena_view', { revertable: false });
    OrrinMobile.setInlineContext('news_view');
    OrrinMobile.revertContext();
    expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  }
  expect(close).toHaveBeenCalledTimes(2);
});

test('a link closes the panels and cards over the screen', async () => {
  header().spawnHoardPanel();
  inlineCard().render('modal', 'Hello');
  expect($('#bb_bottom_panel_container, #inline_card_container')).toHaveLength(2);
  Router.redirectFromStub('/home');
  await server.idle();
  expect($('#bb_bottom_panel_container, #inline_card_container')).toHaveLength(0);
});
