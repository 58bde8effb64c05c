import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { fails, type GameServer, held } from '../../../testing/server';
import { ZEPView } from '../../plugins';
import { OrrinMobile } from '../index';
import { enter, load } from './opening';

let server: GameServer;
let opened: string[];

beforeEach(async () => {
  server = await startGame();
  opened = [];
});

const open = (path: 'load_clan/' | 'load_land/') => load(path, () => opened.push(path));

test('the last tap wins: an answer that comes after the next one opens nothing', async () => {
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
  ['drawn the first screen anew', () => OrrinMobile.displayRoutedView()],
])('an answer is late when the player has %s', async (_, leave) => {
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

test('a screen that fails to come leaves the player where they are', async () => {
  server.answers = { ...server.answers, 'load_land/': fails(500) };
  await open('load_land/');
  expect([opened, OrrinMobile.getCurrentContext()]).toEqual([[], 'home_view']);
});

test('a screen closes when it is left, also when its context was entered before it was drawn', () => {
  const close = vi.fn();
  for (const early of [false, true]) {
    const screen = Object.assign(new ZEPView(), { close });
    if (early) OrrinMobile.setFullscreenContext('battle_arena_view');
    enter(screen, 'fullscreen', 'battle_arena_view', { revertable: false });
    OrrinMobile.setInlineContext('news_view');
    OrrinMobile.revertContext();
    expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  }
  expect(close).toHaveBeenCalledTimes(2);
});
