import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from '../../platform';
import { HOME, startGame } from '../../testing/game';
import { phone } from '../../testing/page';
import { fails, garbled, held, timesOut } from '../../testing/server';
import { ZEPLanguage } from '../plugins';
import { OrrinMobile } from './index';
import { reload } from './navigation/contexts';
import { goHome } from './navigation/router-requests';
import { inlineCard } from './navigation/screens';
import { player } from './session/player';

const paths = ({ requests }: Awaited<ReturnType<typeof startGame>>) => requests.map(({ path }) => path);
const stored = (...fields: string[]): unknown[] => fields.map((field) => player().get(field as 'user_id'));
/** The events sent to analytics. */
const events = () => vi.mocked(OrrinMobile.logAnalyticsEvent).mock.calls;

beforeEach(() => {
  vi.spyOn(OrrinMobile, 'logAnalyticsEvent').mockReturnValue();
  vi.spyOn(page, 'reload').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a returning player gets to the home screen without signing in', async () => {
  const server = await startGame({ device: { device: phone } });
  expect(paths(server)).toEqual([
    'load_user/',
    'load_home_new/',
    'get_carousel_data/',
    'get_goals_data/',
    'get_polled_data/0/0/1/1',
    'check_version/',
  ]);
  expect(server.requests[0]?.data).toMatchObject({ trackingEnabled: 'true', deviceUUID: 'device-7' });
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
  expect($('#home_content').length).toBe(1);
  expect(stored('user_id', 'is_valid', 'sex', 'in_faction')).toEqual([1001, true, 'U', false]);
});

test('a new player sees the login screen, and the events of the first start are sent once', async () => {
  await startGame({ network: false });
  expect(OrrinMobile.isCurrentContext('initial_login_view')).toBe(true);
  const reason = 'auth_check_false';
  expect(events()).toEqual([
    ['ftue_framework_initialized'],
    ['ftue_app_initialized'],
    ['ftue_login_prompt', { reason }],
    ['login_prompt', { reason, first: 1 }],
  ]);
  OrrinMobile.displayLoginView('failed_auth');
  expect(events().at(-1)).toEqual(['login_prompt', { reason: 'failed_auth' }]);
});

test.each([
  ['load_user_error', fails(500)],
  ['no_user_server_response', {}],
  ['no_user_server_response', { user: [] as never }],
  ['invalid_server_response', { invalid: true, user: { u_id: 1001 } }],
])("if the player can't be loaded, the login screen opens once: %s", async (reason, answer) => {
  const server = await startGame({ answers: { 'load_user/': answer } });
  expect(OrrinMobile.isCurrentContext('initial_login_view')).toBe(true);
  expect(stored('is_valid')).toEqual([false]);
  expect(events().filter(([name]) => name === 'login_prompt')).toEqual([
    ['login_prompt', expect.objectContaining({ reason })],
  ]);
  expect(paths(server)).toEqual(['load_user/']);
});

test('signing in after a session has ended opens the home screen once', async () => {
  const server = await startGame();
  const { framework } = OrrinMobile;
  const header = framework.fetchView('header');
  $('#bb_header_heal').trigger('click');
  inlineCard().render('modal', 'Over the game', true);
  const modal = framework.getPersistentView('modal_view', 'ModalView');
  if (modal) modal.render('Over the page');
  const template_vars = { text: 'The raid begins' };
  for (let i = 0; i < 2; i++) {
    framework.notify('add_to_queue', 'top_notif', { template_name: 'faction_raid_top_notif_template', template_vars });
  }
  const covers = () => $('#inline_card_container, #bb_bottom_panel_container, #modal_container, .swipe-away').length;
  expect(covers()).toBe(4);
  server.answers['load_home_new/'] = { invalid: true };
  await OrrinMobile.launchHomeScreen();
  expect(OrrinMobile.isCurrentContext('initial_login_view')).toBe(true);
  expect(covers()).toBe(0);
  server.requests.length = 0;
  OrrinMobile.catchBackButton();
  expect(paths(server)).toEqual([]);

  Object.assign(server.answers, HOME);
  server.requests.length = 0;
  framework.notify('user_authenticated', 'app');
  await server.idle();
  expect(paths(server).slice(0, 2)).toEqual(['load_user/', 'load_home_new/']);
  expect(paths(server).filter((path) => path === 'load_home_new/')).toHaveLength(1);
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
  expect(framework.fetchView('header')).toBe(header);
});

test('signing in works while another request is running', async () => {
  const slow = held({});
  const server = await startGame({ network: false, answers: { 'refresh_user/': slow } });
  const { framework } = OrrinMobile;
  framework.qAjaxRequest('refresh_user/');
  framework.notify('user_authenticated', 'app');
  await vi.waitFor(() => expect(paths(server)).toContain('load_user/'));
  slow.release();
  await server.idle();
});

test('signing in during the game opens the home screen too', async () => {
  const server = await startGame();
  OrrinMobile.framework.notify('user_authenticated', 'app');
  expect($('#game_content').children()).toHaveLength(0);
  await server.idle();
  expect($('#home_content')).toHaveLength(1);
});

test('a sign-in leads to the home screen, even if the player taps "Refresh" meanwhile', async () => {
  const server = await startGame();
  const slow = held({ user: { u_id: 1002, char_sel: false } } as const);
  server.answers['load_user/'] = slow;
  OrrinMobile.framework.notify('user_authenticated', 'app');
  $('#bb_refresh_page').trigger('click');
  expect($('#login_content:visible')).toHaveLength(1);
  slow.release();
  await server.idle();
  expect([$('#home_content').length, $('#login_content:visible').length]).toEqual([1, 0]);
});

test("the next player has none of the previous player's data", async () => {
  const staff = { u_id: 1001, admin: true, ftue_key: 'quest_1', faction_id: 7 };
  const server = await startGame({ answers: { 'load_user/': { user: staff }, 'load_quest/': { quests: [] } } });
  server.answers['load_user/'] = { user: { u_id: 1002 } };
  OrrinMobile.framework.notify('user_authenticated', 'app');
  await server.idle();
  expect([...stored('user_id', 'admin', 'ftue_key', 'faction_id'), player().isInFtue()]).toEqual([
    1002,
    false,
    undefined,
    undefined,
    false,
  ]);
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
});

test('a home screen requested in the background opens when the player returns', async () => {
  const leave = () => {
    window.isAppBackgrounded = true;
    return { user: { u_id: 1001 } };
  };
  const server = await startGame({ answers: { 'load_user/': leave } });
  expect(paths(server)).toEqual(['load_user/']);
  window.isAppBackgrounded = false;
  await OrrinMobile.framework.qProcessRequestQueue();
  await server.idle();
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
});

test.each(['load_user/', 'load_home_new/'] as const)(
  'if the answer to %s gets lost in the background, the start continues when the player returns',
  async (path) => {
    const lose = () => {
      window.isAppBackgrounded = true;
      return timesOut;
    };
    const server = await startGame({ answers: { [path]: lose } });
    expect($('#home_content, #login_content')).toHaveLength(0);
    window.isAppBackgrounded = false;
    server.answers[path] = HOME[path] as never;
    await OrrinMobile.framework.qProcessRequestQueue();
    await server.idle();
    expect($('#home_content')).toHaveLength(1);
  },
);

test.each([
  ['load_home_new/', 'text/html'],
  ['load_home_new/', 'application/json'],
  ['load_user/', 'text/html'],
])('a web page instead of an answer to %s, sent as %s, shows an error', async (path, type) => {
  await startGame({ answers: { [path]: garbled('<h1>Sign in to this network</h1>', type) } });
  expect($('#card_container').text()).toContain(ZEPLanguage.fetch('card.internet_filter'));
});

test.each<[string, () => void]>([
  ['reloads it from the loading panel', () => $('#bb_refresh_page').trigger('click')],
  ['returns to it', () => reload('home_view')],
])('the background tasks start once, even if the player %s before the first home screen is there', async (_, again) => {
  const slow = held({});
  let asked = 0;
  const answers = { 'load_home_new/': () => (asked++ ? {} : slow()) };
  const started = startGame({ device: { device: phone }, answers });
  await vi.waitFor(() => expect(asked).toBe(1));
  again();
  slow.release();
  const server = await started;
  const begun = () => paths(server).filter((path) => path === 'check_version/');
  expect([begun(), window.hasBootedAppHome]).toEqual([['check_version/'], true]);
  await OrrinMobile.launchHomeScreen();
  await server.idle();
  expect(begun()).toHaveLength(1);
});

test('after a start in the tutorial, the background tasks start with the first home screen', async () => {
  const user = { u_id: 1001, ftue_key: 'quest_1' };
  const server = await startGame({
    device: { device: phone },
    answers: { 'load_user/': { user }, 'load_quest/': { quests: [] } },
  });
  expect(window.hasBootedAppHome).toBe(false);
  goHome();
  await server.idle();
  expect([window.hasBootedAppHome, paths(server)]).toEqual([true, expect.arrayContaining(['check_version/'])]);
});

test.each([null, false])('the home screen opens even if its answer is %s', async (answer) => {
  await startGame({ answers: { 'load_home_new/': () => answer as never } });
  expect($('#bb_home_quests')).toHaveLength(1);
});

test('failed background requests stay silent', async () => {
  const gated_features = { tier: 1, locked_features: [], feature_unlock_lvls: {}, has_seen_feature_unlocked: {} };
  const asides = [
    'get_carousel_data/',
    'check_version/',
    'mobile_network_updates',
    'save_gated_unlocked_state/',
    'get_polled_data/0/0/1/1',
  ] as const;
  const server = await startGame({
    device: { device: phone },
    answers: {
      'load_user/': { user: { u_id: 1001, lvl: 10, char_sel: false, gated_features } },
      'load_home_new/': { network_updates: true },
      ...Object.fromEntries(asides.map((path) => [path, fails(500)])),
    },
  });
  expect(paths(server)).toEqual(expect.arrayContaining([...asides]));
  expect($('#card_container')).toHaveLength(0);
});

test('a player in the tutorial starts on the screen of their stage', async () => {
  const user = { u_id: 1001, ftue_key: 'quest_1' };
  const server = await startGame({ answers: { 'load_user/': { user }, 'load_quest/': { quests: [] } } });
  expect(paths(server)).toEqual(['load_user/', 'load_quest/']);
});

test('locked features are reset for the next player', async () => {
  const gated_features = { tier: 1, locked_features: [], feature_unlock_lvls: {}, has_seen_feature_unlocked: {} };
  const user = { u_id: 1001, gated_features: false as const };
  await startGame({ answers: { 'load_user/': { user }, 'save_gated_unlocked_state/': {} } });
  const { framework } = OrrinMobile;
  expect(framework.fetchView('gated_features_view')).toBe(false);
  OrrinMobile.setUser({ user: { u_id: 1002, gated_features } });
  const gates = framework.fetchView('gated_features_view') || undefined;
  const reset = gates && vi.spyOn(gates, 'reset');
  OrrinMobile.setUser({ user: { u_id: 1003 } });
  expect(reset).toHaveBeenCalledOnce();
});

test.each([
  [true, 'success', false],
  [false, 'failed', true],
])('an expired session of the social network can be renewed: %s', async (signedIn, result, loginScreen) => {
  const alert = vi.fn();
  await startGame({ device: { dialogs: { alert, confirm: () => true } }, network: 'fb' });
  vi.spyOn(OrrinMobile.framework, 'qAuthFB').mockResolvedValue(signedIn);
  await OrrinMobile.displayFacebookReloginPrompt();
  expect(alert).toHaveBeenCalledWith('Facebook session has expired, please continue to login.');
  expect(events()).toContainEqual(['fb_expiry_relogin', { result }]);
  expect(OrrinMobile.isCurrentContext('initial_login_view')).toBe(loginScreen);
});

test("the page reloads if the header can't be drawn", async () => {
  const server = await startGame();
  const header = OrrinMobile.framework.fetchView('header');
  if (header)
    vi.spyOn(header, 'render').mockImplementation(() => {
      throw new Error('broken');
    });
  server.requests.length = 0;
  OrrinMobile.displayRoutedView();
  expect(page.reload).toHaveBeenCalledOnce();
  expect(server.requests).toEqual([]);
});

test('the server is told when a different account signs in on the same network', async () => {
  const server = await startGame({ answers: { 'log_notice/': {} } });
  const notices = () => server.requests.filter(({ path }) => path === 'log_notice/');
  OrrinMobile.setUser({ user: { u_id: 1001, lvl: 12 } });
  await server.idle();
  expect(notices()).toEqual([]);
  OrrinMobile.setUser({ user: { u_id: 1002 } });
  await server.idle();
  expect(
    notices().map(({ data }) => [data['log_data[old_data][user_id]'], data['log_data[new_data][user_id]']]),
  ).toEqual([['1001', '1002']]);
});

test.each([
  ['<button class="alert-close"></button>', 'button_close_back'],
  ['<a class="button grey"></a>', 'button_close_back'],
  ['<p class="sunk"><i class="icon-lock"></i></p>', 'button_locked'],
  ['<p class="sunk"><i class="icon-check"></i></p>', undefined],
  ['<a class="button"></a>', 'button_regular'],
  ['<a class="button nosound"></a>', undefined],
])('a tap on %s plays %s', async (markup, sound) => {
  await startGame();
  const played = vi.spyOn(OrrinMobile, 'playSoundEffect').mockReturnValue();
  const button = $(markup).appendTo('#game_content');
  button.trigger('touchstart');
  expect(button.hasClass('button-shrink')).toBe(button.hasClass('button'));
  button.trigger('touchend');
  expect(button.hasClass('button-shrink')).toBe(false);
  expect(played.mock.calls).toEqual(sound ? [[sound]] : []);

  button.trigger('touchstart');
  $('#page_wrapper')[0]?.dispatchEvent(new Event('scroll'));
  button.trigger('touchend');
  expect(played).toHaveBeenCalledTimes(sound ? 1 : 0);
});

test('a select list opens on iOS, because the browser gets the whole tap', async () => {
  await startGame({ device: { device: { ...phone, platform: 'iOS' } } });
  const end = new TouchEvent('touchend', { bubbles: true, cancelable: true });
  $('<select></select>').appendTo('#game_content')[0]?.dispatchEvent(end);
  expect(end.defaultPrevented).toBe(false);
});
