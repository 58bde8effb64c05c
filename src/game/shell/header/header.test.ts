import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame, type Visit } from '../../../testing/game';
import { text } from '../../../testing/player';
import { type GameServer, held } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import type { PlayerRecord } from '../../models/player-record';
import type { User } from '../../models/user';
import type { HeaderView } from './header-view';

// biome-ignore format: one row for each group
const PLAYER: Partial<PlayerRecord> = {
  u_id: 1001, char_sel: false, lvl: 12, lvl_xp: 3204, lvl_max: 5000, lvl_prog: 64, gen_friend: 1, gen_max_friend: 1,
  en: 15, en_max: 20, en_curr: 60, en_step: 180, en_cutoff: 5, st: 5, st_max: 5, hp: 100, hp_max: 100,
  offer_num: 20, formatted_cash: '1.25m',
};

let server: GameServer;
let user: User;
let header: HeaderView;
let sounds: ReturnType<typeof vi.spyOn>;

/** Starts the game with a clock that moves only in `wait`. */
async function start(record: Partial<PlayerRecord> = {}, { network, answers }: Visit = {}): Promise<void> {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  sounds = vi.spyOn(OrrinMobile, 'playSoundEffect');
  const all = { 'load_user/': { user: { ...PLAYER, ...record } }, 'get_polled_data/0/0/0/0': {}, ...answers };
  server = await startGame({ network, answers: all });
  user = player();
  header = OrrinMobile.framework.fetchView('header') as HeaderView;
}
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const wait = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);
const isShown = (selector: string) => $(selector).is(':visible');
const gains = () =>
  $('.bb_header_display_mod')
    .get()
    .map(({ id, textContent }) => `${id.slice(14)} ${textContent}`);

test("the header shows the player's numbers, once a character is chosen", async () => {
  await start({ en: 5, hp: 98765, hp_max: 123456 });
  const boxes = ['#hp_clock_container_alt', '#en_clock_container_alt', '#header_progress_container'].map(text);
  expect(boxes).toEqual(['98.8k/123k', '5/20', 'Lv: 12 3,204/5,000 XP']);
  expect($('#hp_max_value').attr('class')).toBe('font-size-7');
  expect($('#en_progress')[0]?.style.width).toBe('25%');
  expect(isShown('#header_content')).toBe(true);

  await start({ char_sel: 1 });
  expect($('#header_content').length).toBe(0);
});

test.each([
  ['1,234,567', '1,234,567'],
  ['4,444,444', '4,444,444'],
  ['12,345,678', '12.35m'],
  ['1.25b', '1.25b'],
  [null, '0'],
])('gold of %s is shown as %s, and fits into its box', async (formatted_cash, written) => {
  await start({ formatted_cash: formatted_cash as string });
  $('#game_header').css('width', 320);
  expect(text('#header_coin_container')).toBe(written);
  const box = document.querySelector('#header_cash_container') as HTMLElement;
  expect(box.scrollWidth).toBeLessThanOrEqual(box.clientWidth);
  expect($('.user-skill-action img')).toHaveLength(0);
});

test('points and maximums with four digits fit into their boxes', async () => {
  await start({ hp: 6000, hp_max: 6000, en: 6000, en_max: 6000, st: 6000, st_max: 6000 });
  await document.fonts.ready;
  const boxes = $('#hp_clock_container_alt, #en_clock_container_alt, #st_clock_container_alt').get();
  expect(boxes.map(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toEqual([0, 0, 0]);
});

test('gains and losses show for two seconds, and new ones replace them', async () => {
  await start();
  user.set({ en: 3, offer_num: 25 });
  wait(0.1);
  expect(gains()).toEqual(['en -12', 'fp +5']);
  user.set({ en: 20, st: 12345, st_max: 20000, offer_num: 1 });
  wait(0.1);
  expect(gains()).toEqual(['en FULL', 'st 12.3k', 'fp -24']);
  expect(sounds).toHaveBeenCalledExactlyOnceWith('attribute_refill');
  wait(2);
  expect(gains()).toEqual([]);
});

test('paused changes are added up and shown after thirty seconds at the latest', async () => {
  await start();
  header.pauseUpdates();
  user.set({ en: 12, offer_num: 25 });
  user.set({ en: 17, en_curr: 180, formatted_cash: '1.3m' });
  wait(29);
  const shown = () => ['#en_value', '#fp_value', '#header_coin_container'].map(text);
  expect([shown(), gains()]).toEqual([['15', '20', '1.25m'], []]);
  wait(1.1);
  expect([shown(), gains()]).toEqual([
    ['17', '25', '1.3m'],
    ['en +2', 'fp +5'],
  ]);
});

test("a new maximum is drawn, but isn't shown as a gain", async () => {
  await start();
  user.set({ en_max: 30 });
  wait(0.1);
  expect(text('#en_clock_container_alt')).toBe('15/30');
  expect($('#en_progress')[0]?.style.width).toBe('50%');
  expect(gains()).toEqual([]);
});

test('points that have returned stay when a record changes other fields, and can be spent', async () => {
  await start({ en: 19 });
  wait(60);
  expect(text('#en_value')).toBe('20');
  user.set({ formatted_cash: '1.3m' });
  header.render();
  expect([text('#en_value'), text('#header_coin_container')]).toEqual(['20', '1.3m']);
  user.set({ en: 19, en_curr: 180 });
  expect(text('#en_value')).toBe('19');
});

test('the numbers of the next player are not shown as gains or losses', async () => {
  await start();
  user.set({ ...PLAYER, u_id: 1002, en: 4, offer_num: 900 });
  wait(0.1);
  expect(gains()).toEqual([]);
});

test('the header is hidden from the end of a session until the next player has signed in', async () => {
  await start();
  header.setTitle('SHOP');
  const next = held({ user: { ...PLAYER, u_id: 1002, lvl: 3 } });
  const home = held({});
  Object.assign(server.answers, { 'load_user/': next, 'load_home_new/': home });
  OrrinMobile.framework.notify('user_authenticated', 'app');
  expect(isShown('#header_content')).toBe(false);
  next.release();
  await vi.waitFor(() => expect(text('#app_title')).toBe('HOME'));
  home.release();
  await server.idle();
  expect([isShown('#header_content'), text('#header_progress_container')]).toEqual([true, 'Lv: 3 3,204/5,000 XP']);
});

test('a box turns red below its cutoff, and when the header is drawn at the cutoff', async () => {
  await start({ en: 6 });
  const isRed = () => $('#header_en_container').hasClass('bg-header-red');
  const looks = [4, 5].map((en) => {
    user.set({ en });
    return isRed();
  });
  header.render();
  expect([...looks, isRed()]).toEqual([true, false, true]);
});

test('a box that refills switches every seven seconds between its points and the time until the next one', async () => {
  await start();
  const shown = () => [isShown('#en_clock') && text('#en_clock'), isShown('#st_clock') && text('#st_clock')];
  expect(shown()).toEqual([false, false]);
  wait(7);
  expect(shown()).toEqual(['0:53', false]);
  user.set({ en: 10 });
  expect(shown()).toEqual([false, false]);
  wait(7);
  expect(shown()).toEqual([false, false]);
  wait(7);
  expect(shown()).toEqual(['0:39', false]);
});

test.each([
  ['home_view', [true, true, 'top-117', ['en -1']]],
  ['chat_view', [true, true, 'top-117', []]],
  ['faction_view', [true, false, 'top-32', []]],
  ['battle_pass_view', [false, false, 'top-0', []]],
] as const)('the header has the right height for %s', async (context, expected) => {
  await start();
  OrrinMobile.setInlineContext(context);
  user.set({ en: 14 });
  wait(0.1);
  const page = $('#page_wrapper').attr('class')?.split(' ').at(-1);
  expect([isShown('#app_title'), isShown('#en_value'), page, gains()]).toEqual(expected);
});

test("a profile over the page doesn't change the header", async () => {
  await start();
  OrrinMobile.setInlineContext('faction_view');
  OrrinMobile.setModalContext('profile_modal_view');
  header.render();
  expect($('#page_wrapper').hasClass('top-32')).toBe(true);
});

test('every screen except the home screen has a back button, and full-screen pages hide the alerts', async () => {
  await start();
  const buttons = () => ['#header_back', '#header_alerts'].map(isShown);
  expect([text('#app_title'), ...buttons()]).toEqual(['HOME', false, true]);
  header.setTitle('Shop');
  expect([text('#app_title'), ...buttons()]).toEqual(['Shop', true, true]);
  header.render();
  expect([text('#app_title'), ...buttons()]).toEqual(['Shop', true, true]);
  header.setTitle('A title of many letters');
  header.render();
  expect($('#app_title').hasClass('long')).toBe(true);
  header.setTitle('Messages', true);
  expect(buttons()).toEqual([true, false]);
  expect($('#game_content').attr('class')).toContain('no-padding-left-overload');
  header.setTitle('HOME');
  expect(buttons()).toEqual([false, true]);
  expect($('#game_content').attr('class')).toBe('');
});

test.each<[string, Partial<PlayerRecord>, Visit['network']?]>([
  ['Upgrade Available!', { upgrade_pending: true, warning_message: 'Hello', render_nps: true }],
  ['Are you enjoying Skarnvald?', { render_nps: true, has_email: false }],
  ['Message from the Support Team', { warning_message: 'Hello', has_email: false }],
  ['Connect with Tessel Account', { has_email: false, tp_pending: true }],
  ['Verification link sent, please check your email.', { has_email: false, tp_pending: true }, 'fb'],
  ['', { has_email: false }, 'fb'],
  ['', { upgrade_pending: true, lvl: 10 }],
])('the header shows only the most important warning: %s', async (news, record, network) => {
  await start(record, { network });
  const shown = () => (isShown('#header_warning') ? text('#header_warning') : '');
  expect([shown(), header.warning_visible]).toEqual([news, news !== '']);
  header.setTitle('Shop');
  expect([shown(), header.warning_visible]).toEqual(['', false]);
});

test("the header reloads the player if an answer didn't contain them", async () => {
  await start({}, { answers: { 'refresh_user/': { user: { en: 7 } } } });
  header.update({ user: {} });
  header.update({});
  await server.idle();
  expect(server.requests.filter(({ path }) => path === 'refresh_user/')).toHaveLength(1);
  expect(text('#en_value')).toBe('7');
});

test('the header shows the number of skill points and alerts, also after it is drawn again', async () => {
  await start({ skl: 98 });
  const badges = OrrinMobile.framework.fetchObject('badges');
  if (badges) badges.updatePolledData({ notifications: { alliance_count: 3 } });
  header.render();
  const badge = (selector: string) => isShown(selector) && text(selector);
  expect([badge('#header_profile_skills_badge'), badge('#header_alert_badge')]).toEqual(['98', '3']);
  expect($('#header_bell').hasClass('header-icon-alert-yellow')).toBe(true);
  user.set({ skl: 99 });
  expect(badge('#header_profile_skills_badge')).toBe('99+');
  user.set({ skl: 0 });
  expect(badge('#header_profile_skills_badge')).toBe(false);
});
