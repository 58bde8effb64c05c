import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import type { GameServer } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { QuickMenuView } from './quick-menu-view';

let server: GameServer;
let menu: QuickMenuView;

async function start(): Promise<void> {
  const answers = {
    'load_quest/': { quests: [] },
    'load_battle_list/': { battle: [] },
    'load_bosses_new/coop': { bosses: [] },
    'load_bosses_new/raid': { bosses: [] },
  };
  server = await startGame({ answers });
  menu = OrrinMobile.framework.getPersistentView('quick_menu_view', 'QuickMenuView') as QuickMenuView;
}
afterEach(() => {
  vi.useRealTimers();
});

const menus = () => $('#quick_view_menu_wrapper').length;
const isOpen = () => $('#quick_view_menu_wrapper').hasClass('open');

test.each([
  ['quest', 'load_quest/', 'quest_list_view'],
  ['battles', 'load_battle_list/', 'fight_list_view'],
  ['bosses', 'load_bosses_new/coop', 'boss_list_view'],
])('the entry for %s loads %s', async (entry, path, context) => {
  await start();
  menu.render();
  tap(`#bb_quick_menu_${entry}`);
  await server.idle();
  expect(server.requests.at(-1)?.path).toBe(path);
  expect(OrrinMobile.getCurrentContext()).toBe(context);
  expect(isOpen()).toBe(false);
});

test('the entry for bosses opens the list that the player saw last', async () => {
  await start();
  OrrinMobile.framework.writeString('last_boss_type', 'raid');
  menu.openBosses();
  await server.idle();
  expect(server.requests.at(-1)?.path).toBe('load_bosses_new/raid');
});

test('the entry of the current screen only closes the menu', async () => {
  await start();
  const header = OrrinMobile.framework.fetchView('header');
  if (header) header.setTitle('BOSSES');
  server.requests.length = 0;
  menu.render();
  expect($('#bb_quick_menu_active').text()).toContain('BATTLE BOSSES');
  tap('#bb_quick_menu_active');
  expect(isOpen()).toBe(false);
  expect(server.requests).toEqual([]);
});

test("a menu that closes doesn't remove a new one", async () => {
  await start();
  vi.useFakeTimers();
  menu.render();
  tap('#alert_shade');
  // A change of screen removes it at once.
  OrrinMobile.cleanupDOM();
  menu.render();
  vi.advanceTimersByTime(400);
  expect(menus()).toBe(1);
  menu.tearDown();
  menu.tearDown();
  vi.advanceTimersByTime(400);
  expect(menus()).toBe(0);
});
