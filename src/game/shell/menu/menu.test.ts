import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { type Call, recordScreens } from '../../../testing/screens';
import { fails, type GameServer, type Replies } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import type { PlayerRecord } from '../../models/player-record';

const SCREENS: Replies = {
  'do_load_mobile_chat/': { room: 'job' },
  get_discord_modal_info: {},
  'get_mobile_settings/': {},
  'load_kayako_faq/general': {},
  load_kayako_help: {},
  load_bank_info: {},
  load_tutorial: { videos: [] },
  'get_leaderboard/': {},
  get_discourse_account: { discourse_account: false },
  show_forum: {},
  'load_profile_view/profile': { profile: {} },
};

let server: GameServer;

async function openMenu(record: Partial<PlayerRecord> = {}, answers: Replies = {}): Promise<void> {
  const user = { u_id: 1001, char_sel: false, gen_friend: 1, gen_max_friend: 1, ...record } as const;
  server = await startGame({ answers: { ...SCREENS, 'load_user/': { user }, ...answers } });
  OrrinMobile.framework.setConfig('tutorial_vids_enabled', true);
  Router.redirect({ menu: true });
  await server.idle();
}
afterEach(() => {
  vi.restoreAllMocks();
});

/** Taps an entry, and returns the calls to other screens. */
async function asksFor(entry: string): Promise<Call[]> {
  const asked = recordScreens(OrrinMobile.framework);
  tap(entry);
  await server.idle();
  return asked;
}

test.each([
  ['#menu_profile', 'profile_account_sub_view'],
  ['#menu_bank', 'bank_modal_view'],
  ['#menu_messages', 'msg_view'],
  ['#menu_chat', 'chat_view'],
  ['#menu_leaderboard', 'leaderboard_view'],
  ['#menu_server', 'server_settings_view'],
  ['#menu_support', 'support_view'],
  ['#menu_tutorial', 'tutorial_view'],
  ['#menu_help', 'help_view'],
  ['#menu_feedback', 'feedback_view'],
  ['#menu_discourse', 'discourse_view'],
  ['#menu_forum', 'forum_view'],
  ['#menu_settings', 'settings_view'],
  ['#menu_cross_platform', 'cross_platform_view'],
])('%s opens %s, and the back button returns to the menu', async (entry, context) => {
  await openMenu({ admin: true, show_discourse: true });
  tap(entry);
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe(context);
  OrrinMobile.catchBackButton();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), $('#app_title').text()]).toEqual(['menu_view', 'MORE']);
  expect($('#menu_panel, #inline_card_container')).toHaveLength(1);
});

test.each([undefined, 0, '0', ''])('a player with the guild id %o has no guild', async (faction_id) => {
  await openMenu({ faction_id });
  expect($('#menu_faction_alerts h3').text()).toBe('Guilds');
  expect(await asksFor('#menu_faction_alerts')).toContainEqual(['faction_list_view.showFactionList']);
});

test('members of a guild open its board', async () => {
  await openMenu({ faction_id: '77' });
  expect($('#menu_faction_alerts h3').text()).toBe('Guild Messages');
  expect(await asksFor('#menu_faction_alerts')).toContainEqual([
    'faction_view.renderFactionExternal',
    '77',
    true,
    true,
    false,
  ]);
});

test('entries for some players only are hidden from others', async () => {
  await openMenu();
  expect($('#menu_discord, #menu_discourse, #menu_forum')).toHaveLength(0);
});

test('the badge of the community disappears after the first visit', async () => {
  await openMenu({ show_discord: true });
  expect($('#menu_discord_badge').text()).toBe('!');
  await asksFor('#menu_discord');
  vi.restoreAllMocks();
  Router.redirect({ menu: true });
  expect([$('#menu_discord').length, $('#menu_discord_badge').length]).toEqual([1, 0]);
});

test('a failed request leaves the player in the menu', async () => {
  await openMenu({}, { load_kayako_help: fails(500) });
  const asked = await asksFor('#menu_help');
  expect(asked.filter(([operation]) => operation.startsWith('help_view'))).toEqual([]);
  expect(OrrinMobile.getCurrentContext()).toBe('menu_view');
});

test.each([
  ['menuTerms', 'https://tesselplay.example.com/terms'],
  ['menuPrivacy', 'https://tesselplay.example.com/privacy'],
  ['menuForum', 'https://forum.tesselplay.example.com/skarnvald'],
] as const)('%s leaves the game only if the player wants to', async (operation, address) => {
  await openMenu();
  const menu = OrrinMobile.framework.fetchView('menu');
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  if (menu) menu[operation]();
  expect([confirm.mock.calls.length, opened.mock.calls.length]).toEqual([1, 0]);
  confirm.mockReturnValue(true);
  if (menu) menu[operation]();
  expect(opened.mock.calls.map(([url]) => url)).toEqual([address]);
});
