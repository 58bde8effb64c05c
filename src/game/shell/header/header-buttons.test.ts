import $ from 'jquery';
import { afterEach, expect, type MockInstance, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import type { ViewKey } from '../../../framework/names';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import type { GameServer } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import type { PlayerRecord } from '../../models/player-record';
import type { User } from '../../models/user';
import type { HeaderView } from './header-view';

let server: GameServer;
let user: User;
let header: HeaderView;
let views: MockInstance<Framework['getPersistentView']>;

async function start(record: Partial<PlayerRecord> = {}): Promise<void> {
  const newcomer = { u_id: 1001, char_sel: false, lvl: 12, offer_num: 348, gen_friend: 1, gen_max_friend: 1 } as const;
  const answers = {
    'load_user/': { user: { ...newcomer, ...record } },
    'get_goals_data/': {},
    'load_profile_view/profile': {},
  };
  server = await startGame({ answers });
  const { framework } = OrrinMobile;
  user = player();
  header = framework.fetchView('header') as HeaderView;
  views = vi.spyOn(framework, 'getPersistentView');
}
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Keys of the views that were opened since the start. */
const opened = () => views.mock.calls.map(([key]) => key);

test.each<[string, ViewKey]>([
  ['#bb_header_heal', 'health_panel_view'],
  ['#bb_header_energy', 'energy_panel_view'],
  ['#bb_header_stamina', 'stamina_panel_view'],
  ['#hoard_header_button', 'hoard_panel_view'],
  ['#header_alerts', 'game_alert_view'],
  ['.user-skill-action', 'footer'],
  ['#app_title', 'quick_menu_view'],
  ['#quick_menu_arrow', 'quick_menu_view'],
])('%s opens %s, except for beginners', async (button, screen) => {
  await start();
  const inTutorial = vi.spyOn(user, 'isInFtue').mockReturnValue(true);
  tap(button);
  expect(opened()).toEqual([]);
  inTutorial.mockReturnValue(false);
  tap(button);
  expect(opened()).toContain(screen);
  await server.idle();
});

test.each<[Partial<PlayerRecord>, ViewKey]>([
  [{ render_nps: true }, 'nps_view'],
  [{ warning_message: 'Hello' }, 'inline_card'],
  [{ has_email: false }, 'server_settings_view'],
  [{ tp_pending: true }, 'server_settings_view'],
])('the warning for %o opens %s', async (record, screen) => {
  await start(record);
  tap('#header_warning');
  expect(opened()).toContain(screen);
});

test('the warning for an upgrade opens the app store', async () => {
  await start({ upgrade_pending: true });
  const openWebPage = vi.spyOn(OrrinMobile.framework, 'openWebPage').mockReturnValue();
  tap('#header_warning');
  expect(openWebPage).toHaveBeenCalledExactlyOnceWith(OrrinMobile.framework.config('appstore_url').web);
});

test('a tap on the picture closes an open card, even if the profile is open already', async () => {
  await start();
  OrrinMobile.setInlineContext('profile_account_sub_view');
  inlineCard().render('modal', 'Hello');
  await tap('.user-skill-action');
  expect($('#inline_card_container')).toHaveLength(0);
});

test("the header's back button returns to the previous screen", async () => {
  await start();
  header.setTitle('Shop');
  OrrinMobile.setInlineContext('shop_view');
  tap('#header_back');
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('the icon of the goals shows their number, and opens them once the player can have goals', async () => {
  await start();
  const askedForGoals = () => server.requests.some(({ path }) => path === 'get_goals_data/');
  header.setGoalIconAccessActive(3);
  header.render();
  expect(text('#daily_goals_badge:not(.hide)')).toBe('3');
  tap('#daily_reward_icon');
  expect(askedForGoals()).toBe(true);
  await server.idle();

  header.setGoalIconAccessInactive();
  expect($('#daily_goals_badge').hasClass('hide')).toBe(true);
  vi.spyOn(user, 'isInFtue').mockReturnValue(true);
  header.setGoalIconAccess();
  expect($('.bb_daily_reward_icon').length).toBe(0);
  vi.spyOn(user, 'isOnFTUEStep').mockImplementation((step) => step === 'daily_rewards');
  header.setGoalIconAccess();
  expect($('.bb_daily_reward_icon').length).toBe(1);
});

test("a guild with the name of a main screen isn't mistaken for it", async () => {
  await start();
  const marked = () => {
    tap('#app_title');
    const name = text('#bb_quick_menu_active h3');
    $('#quick_view_menu_wrapper').remove();
    return name;
  };
  header.setTitle('BOSSES');
  expect(marked()).toBe('BATTLE BOSSES');
  header.setTitle('BOSSES', true);
  expect(marked()).toBe('');
  header.setTitle('HOME', true);
  expect([marked(), $('#header_back').hasClass('hide')]).toEqual(['', false]);
});

test('the piggy bank slides in for four seconds when it has grown', async () => {
  await start();
  vi.useFakeTimers();
  const isIn = () => $('#piggy_bank_slider_container').is('.translate-x-neg-70:visible');
  user.set({ piggy_bank: { amount: '1,240', icon_image: 'pig.png' } });
  expect([isIn(), text('#piggy_bank_slider_container')]).toEqual([true, '1,240 FP']);
  // A match shows its own buttons in the place of the piggy bank.
  OrrinMobile.setInlineContext('battle_royale_game_view');
  expect(isIn()).toBe(false);
  OrrinMobile.setInlineContext('home_view');
  tap('#piggy_bank_slider_container');
  expect(opened()).toContain('shop_sub_view');
  vi.advanceTimersByTime(4000);
  expect(isIn()).toBe(false);
  user.set({ piggy_bank: { amount: 0, icon_image: 'pig.png' } });
  expect(isIn()).toBe(false);
});

test("the support team's icon appears after the tutorial, and stays until the message is opened", async () => {
  await start({ pending_admin_message: true });
  const inTutorial = vi.spyOn(user, 'isInFtue').mockReturnValue(true);
  header.render();
  expect($('#support_pm_icon').is(':visible')).toBe(false);
  inTutorial.mockReturnValue(false);
  header.render();
  tap('#support_pm_icon:not(.hide)');
  expect(opened()).toContain('chat');
  expect(OrrinMobile.getCurrentContext()).toBe('msg_view');
  header.render();
  expect($('#support_pm_icon').is(':visible')).toBe(false);
});

test('a card can explain how favor points refill energy', async () => {
  await start();
  $('#game_container').append('<div id="inline_card_container"><p>Out of Energy</p></div>');
  header.renderFPTutorialModal('en');
  expect(text('#inline_card_container')).toMatch(/^348 ?Out of Energy You Have 348 FP .* Use 10 FP to refill Energy$/);
  expect(OrrinMobile.framework.isFlagSet('ftue_fp_tutorial')).toBe(true);

  $('#inline_card_container').html('').before('<div class="cover"></div>');
  header.renderFPTutorialModal('en');
  expect(text('#inline_card_container')).toMatch(/^You Have 348 FP/);
});
