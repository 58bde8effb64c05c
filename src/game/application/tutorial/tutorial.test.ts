import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import type { User } from '../../models';
import { painting } from '../../views/row-batches';
import { load, OrrinMobile, Router } from '../index';
import { arming } from '../navigation/screens';
import { player } from '../session/player';
import { applyBlackOverlay } from './highlight';

let server: GameServer;
let user: User;
/** The events sent to analytics after the start. */
let marks: unknown[];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Empty answers for the screens of the tutorial. */
const SCREENS: Replies = {
  'load_quest/': { quests: [] },
  'load_battle_list/': { battle: [] },
  'load_arming/': {},
  'toggle_loadout_and_get_arming_data/0/loadout': {
    arming_array: { arm: { att: 0, def: 0, t_att: 0, t_def: 0, data: [] } },
  },
};

async function startIn(ftue_key: string, answers: Replies = {}): Promise<void> {
  server = await startGame({ answers: { ...SCREENS, ...answers, 'load_user/': { user: { u_id: 1001, ftue_key } } } });
  user = player();
  marks = [];
  vi.spyOn(OrrinMobile.framework, 'plugin').mockImplementation((_name, operation, args) => {
    if (operation === 'logEvent') marks.push(args);
    return false;
  });
}
const mark = (name: string) => ['ftue_step', { action: `ftue_step.${name}` }];
const paths = () => requestedPaths().filter((path) => !path.startsWith('get_polled_data/'));
const bubble = () => $('#speech_bubble_text').text();
async function tapHost(): Promise<void> {
  $('.bb_close_panel').trigger('click');
  await server.idle();
}
/** Draws a small home screen and a footer, since the answers of these tests are empty. */
function drawHome(): void {
  $('#game_footer').html('<div id="footer_contents"></div>');
  $('#game_content').html('<div id="home_content"><a id="home_quests_wrapper"></a><a id="other"></a></div>');
}

test('the host shows the texts one by one, then one row of the home screen is highlighted', async () => {
  await startIn('quest_intro');
  drawHome();
  const first = bubble();
  expect($('#ftue_host_next').hasClass('hide')).toBe(true);
  vi.advanceTimersByTime(1000);
  expect($('#ftue_host_next').hasClass('hide')).toBe(false);
  await tapHost();
  expect(bubble()).not.toBe(first);
  expect($('#ftue_host_next').hasClass('hide')).toBe(true);
  expect($('.ftue-yellow-glow-highlight')).toHaveLength(0);

  await tapHost();
  expect($('#host_char_contents')).toHaveLength(0);
  expect($('.ftue-yellow-glow-highlight').attr('id')).toBe('home_quests_wrapper');
  expect(
    $('.ftue-black-overlay')
      .parent()
      .get()
      .map(({ id }) => id),
  ).toEqual(['game_header', 'home_content', 'footer_contents']);
  expect(marks).toEqual([mark('quest_host')]);
});

test('the host points at a row that would be below the screen', async () => {
  await startIn('fight_intro');
  // On phones, the offer to secure the account moves this row down.
  $('#game_content').html(
    '<div id="home_content"><div style="height: 999px"></div><a id="home_battles_wrapper">Battle</a></div>',
  );
  await tapHost();
  const row = $('.ftue-yellow-glow-highlight').get(0)?.getBoundingClientRect();
  expect(row?.bottom).toBeLessThan(window.innerHeight);
});

test('taps on darkened elements are blocked, even for the container itself', async () => {
  await startIn('inventory_gift');
  const heard = vi.fn();
  $('#game_content').html('<a id="callout">0 / 100</a>').on('click', '#callout', heard);
  applyBlackOverlay(['#callout']);
  $('#callout > .ftue-black-overlay').trigger('click');
  expect(heard).not.toHaveBeenCalled();
});

test.each([
  ['quest_2', 'load_quest/'],
  ['fight_list_1', 'load_battle_list/'],
  ['inventory_arm', 'load_arming/'],
  ['fight_intro', 'load_home_new/'],
  // These stages name no screen.
  ['hired_generals_buy', 'load_home_new/'],
  ['post_inventory_arm', 'load_home_new/'],
  ['a_stage_of_tomorrow', 'load_home_new/'],
])('a game that starts in the stage %s asks for %s', async (stage, path) => {
  await startIn(stage);
  expect(paths().slice(0, 2)).toEqual(['load_user/', path]);
  expect($('#game_content').children()).not.toHaveLength(0);
});

test('players who closed the game at the result of a lesson continue with the next one', async () => {
  await startIn('fight_1', { 'ftue_stage_update_trigger/fight_1': { user: { ftue_key: 'skill_1' } } });
  expect($('#host_char_contents')).toHaveLength(1);
});

test.each([
  ['inventory_gift', 'inventory_go_to_arm', 'load_inventory_new/1'],
  ['inventory_go_to_arm', 'inventory_arm', 'load_arming/'],
])('players who reloaded the page at the end of %s are led to the next step', async (stage, ftue_key, path) => {
  // The server has handled the old page's last request after the new page has loaded the player.
  await startIn(stage, { 'load_inventory_new/1': { inventory: { items: [] }, user: { ftue_key } } });
  server.requests.length = 0;
  await tapHost();
  vi.advanceTimersByTime(1000);
  await server.idle();
  expect(paths()).toContain(path);
});

test('a slow loadout opens only once', async () => {
  const loadout = held({ arming_array: { arm: { att: 0, def: 0, t_att: 0, t_def: 0, data: [] } } });
  await startIn('inventory_go_to_arm', {
    'load_arming/': { loadout_in_use: '0', user: { ftue_key: 'inventory_arm' } },
    'toggle_loadout_and_get_arming_data/0/loadout': loadout,
  });
  load('load_arming/', (answer) => arming().render(answer));
  await vi.waitFor(() => expect(paths()).toContain('toggle_loadout_and_get_arming_data/0/loadout'));
  await vi.advanceTimersByTimeAsync(5000);
  loadout.release();
  await server.idle();
  await vi.advanceTimersByTimeAsync(1000);
  expect(paths().filter((path) => path === 'load_arming/')).toHaveLength(1);
  expect($('#bb_autofill_loadout')).toHaveLength(1);
});

test("beginners can't close the skill card while it loads", async () => {
  const balance = held({});
  await startIn('fight_1', {
    'ftue_stage_update_trigger/fight_1': { user: { ftue_key: 'skill_1' } },
    'check_skill_balance/': balance,
  });
  $('.bb_close_panel').trigger('click');
  await vi.waitFor(() => expect($('#inline_card_loading')).toHaveLength(1));
  expect($('#inline_card_loading .alert-close').css('pointer-events')).toBe('none');
  balance.release();
  await server.idle();
});

test("players who closed the game before collecting today's reward see it again", async () => {
  await startIn('daily_rewards_collect', { 'get_daily_reward_data/': { has_collected_today: 0 } });
  expect($('#collect_daily_reward')).toHaveLength(1);
});

test("beginners can't go elsewhere while today's reward is loading", async () => {
  const reward = held({ has_collected_today: 0 });
  const load_reward = vi.fn(reward);
  const started = startIn('daily_rewards_collect', { 'get_daily_reward_data/': load_reward });
  await vi.waitFor(() => expect(load_reward).toHaveBeenCalled());
  const isCovered = !$('#loading_panel').hasClass('hide');
  reward.release();
  await started;
  expect([isCovered, $('#collect_daily_reward').length]).toEqual([true, 1]);
});

test.each([
  ['is there to be tapped', '<a id="bb_advance_ftue"></a>', []],
  ['got lost with its answer', '', ['ftue_stage_update_trigger/fight_3']],
])('the next stage waits only for a result that %s', async (_what, result, expected) => {
  await startIn('fight_list_3', { 'ftue_stage_update_trigger/fight_3': {} });
  server.requests.length = 0;
  user.set({ ftue_key: 'fight_3' });
  $('#game_content').html(result);
  vi.advanceTimersByTime(1000);
  await server.idle();
  expect(paths()).toEqual(expected);
});

test('an answer starts the next stage once, before its screen is drawn', async () => {
  await startIn('quest_intro');
  server.answers['load_quest/'] = { quests: [], user: { ftue_key: 'quest_1' } };
  server.requests.length = 0;
  for (const turn of [1, 2]) {
    await OrrinMobile.framework.qAjaxRequest('load_quest/');
    $('#game_content').html(`<ul id="quest_collection"><li id="quest_${turn}"></li></ul>`);
    user.ftue_router?.highlightNextStep(`#quest_${turn}`);
    expect($('#quest_collection > .ftue-black-overlay')).toHaveLength(1);
    expect($('.ftue-yellow-glow-highlight').attr('id')).toBe(`quest_${turn}`);
  }
  expect(paths()).toEqual(['load_quest/', 'load_quest/']);
  expect(marks).toEqual([mark('quest_intro')]);
  expect(user.isOnFTUEStep('quest_1')).toBe(true);
});

test('screens without a highlight can be drawn in any stage', async () => {
  await startIn('quest_1', { 'load_clan/': { clan: true } });
  await load('load_clan/', Router.redirect);
  expect([OrrinMobile.getCurrentContext(), $('#connection_card_container').length]).toEqual(['squad_view', 0]);
});

test('the refresh link loads the screen of the stage again', async () => {
  await startIn('quest_1', { 'load_quest/': fails(500) });
  server.requests.length = 0;
  $('#bb_refresh_page').trigger('click');
  expect(paths()).toEqual(['load_quest/']);
  expect(marks).toEqual([]);
});

const NEXT = { user: { ftue_key: 'quest_1' } };
test.each([
  ['the cancelled answer', NEXT, {}],
  ['the home screen', {}, NEXT],
])('after refreshing a slow screen, the player continues with the lesson that %s names', async (_what, late, home) => {
  await startIn('quest_intro');
  const slow = held({ quests: [], ...late });
  Object.assign(server.answers, { 'load_quest/': slow, 'load_home_new/': home });
  server.requests.length = 0;
  load('load_quest/', Router.redirect);
  $('#bb_refresh_page').trigger('click');
  slow.release();
  await server.idle();
  expect(paths()).toEqual(['load_quest/', 'load_home_new/', 'load_quest/']);
  expect([$('#host_char_contents').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'quest_list_view']);
});

test("a cancelled answer doesn't lead back to a finished lesson", async () => {
  await startIn('quest_intro');
  const slow = held({ quests: [], ...NEXT });
  Object.assign(server.answers, { 'load_quest/': slow, 'load_home_new/': { user: { ftue_key: 'quest_2' } } });
  load('load_quest/', Router.redirect);
  server.answers['load_quest/'] = { quests: [] };
  $('#bb_refresh_page').trigger('click');
  await vi.waitFor(() => expect(user.getCurrentFtueStep()).toBe('quest_2'));
  $('#bb_refresh_page').trigger('click');
  slow.release();
  await server.idle();
  expect([user.getCurrentFtueStep(), user.get('ftue_key')]).toEqual(['quest_2', 'quest_2']);
});

test('the server can send beginners back to an earlier lesson', async () => {
  await startIn('human_generals', { 'load_battle_list/': { battle: [], user: { ftue_key: 'hired_generals_buy' } } });
  await OrrinMobile.framework.qAjaxRequest('load_battle_list/');
  expect([user.getCurrentFtueStep(), user.get('ftue_key')]).toEqual(['hired_generals_buy', 'hired_generals_buy']);
});

test('the loading panel stays until the screen of the next lesson is drawn, even if older requests end', async () => {
  await startIn('quest_intro');
  const [slow, home, next] = [held({ quests: [], ...NEXT }), held({}), held({ quests: [] })];
  Object.assign(server.answers, { 'load_quest/': slow, 'load_home_new/': home });
  load('load_quest/', Router.redirect);
  $('#bb_refresh_page').trigger('click');
  server.answers['load_quest/'] = next;
  server.requests.length = 0;
  slow.release();
  await vi.waitFor(() => expect(paths()).toEqual(['load_quest/']));
  home.release();
  await new Promise((resolve) => requestAnimationFrame(resolve));
  expect($('#loading_panel').hasClass('hide')).toBe(false);
  next.release();
  await server.idle();
  expect($('#loading_panel').hasClass('hide')).toBe(true);
});

test.each([
  ['is drawn', {}],
  ['fails to load', fails(500)],
  ['ends the session', { invalid: true }],
])('the loading panel disappears when the home screen %s', async (_how, home) => {
  await startIn('quest_intro', { 'load_home_new/': home });
  expect($('#loading_panel').hasClass('hide')).toBe(true);
});

test('a finished stage shows no texts and sends no requests', async () => {
  await startIn('post_inventory_arm');
  user.set({ ftue_key: 'daily_rewards_collect' });
  server.requests.length = 0;
  vi.advanceTimersByTime(1000);
  await server.idle();
  expect($('#host_char_contents')).toHaveLength(0);
  expect(paths()).toEqual([]);
});

test('if a stage fails, the rest of the answer is still stored', async () => {
  await startIn('login');
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(OrrinMobile, 'displayCharacterSelector').mockImplementation(() => {
    throw new Error('broken');
  });
  user.set({ ftue_key: 'char_select', lvl: 2 });
  expect(user.get('lvl')).toBe(2);
});

test('a screen can finish a stage, and the last stage ends the tutorial', async () => {
  const heard: unknown[] = [];
  await startIn('conclusion', {
    'ftue_stage_update_trigger/conclusion': { user: { ftue_key: 'ftue_complete' } },
    'ftue_stage_update_trigger/ftue_complete': { user: { ftue_key: '' } },
    get_npp_rewards: {},
  });
  const { framework } = OrrinMobile;
  framework.subscribe({ handleEvent: (...[event]) => void heard.push(event, user.isInFtue()) }, 'home');
  server.requests.length = 0;
  framework.notify('updateFTUEStage', 'app');
  await server.idle();
  const stages = ['ftue_stage_update_trigger/conclusion', 'ftue_stage_update_trigger/ftue_complete'];
  expect(paths()).toEqual([...stages, 'get_npp_rewards']);
  expect(heard).toEqual(['ftue_completed', false]);
  expect(user.isInFtue()).toBe(false);
  framework.notify('updateFTUEStage', 'app');
  expect(server.requests).toHaveLength(3);
});

test('the loading panel covers the last lesson until the first items arrive', async () => {
  const slow = held({});
  await startIn('conclusion', {
    'ftue_stage_update_trigger/conclusion': { user: { ftue_key: 'ftue_complete' } },
    'ftue_stage_update_trigger/ftue_complete': { user: { ftue_key: '' } },
    get_npp_rewards: slow,
  });
  OrrinMobile.framework.notify('updateFTUEStage', 'app');
  await vi.waitFor(() => expect(user.get('ftue_key')).toBe(''));
  expect($('#loading_panel').hasClass('hide')).toBe(false);
  slow.release();
  await server.idle();
  expect($('#loading_panel').hasClass('hide')).toBe(true);
});

test('new players who close the game after the last words of the host still get their first items', async () => {
  let paint = () => {};
  vi.spyOn(painting, 'waitForNext').mockReturnValue(new Promise((resolve) => (paint = resolve)));
  const items = held({ npp_rewards: [{ src: 'axe.png', name: 'Axe', att: 2, def: 1 }] });
  const started = startIn('ftue_complete', {
    'ftue_stage_update_trigger/ftue_complete': { user: { ftue_key: '' } },
    get_npp_rewards: items,
  });
  await vi.waitFor(() => expect(requestedPaths()).toContain('get_npp_rewards'));
  // The first screen is painted only now. A second request for the items would discard the first one's answer.
  paint();
  await Promise.resolve();
  items.release();
  await started;
  expect($('#inline_card_container').text()).toContain('Axe');
  expect(user.isInFtue()).toBe(false);
});

test('a late answer that names a lesson never starts the tutorial again', async () => {
  await startIn('conclusion', {
    'ftue_stage_update_trigger/conclusion': { user: { ftue_key: 'ftue_complete' } },
    'ftue_stage_update_trigger/ftue_complete': { user: { ftue_key: '' } },
    get_npp_rewards: {},
  });
  const late = held({ quests: [], ...NEXT });
  server.answers['load_quest/'] = late;
  OrrinMobile.framework.qAjaxRequest('load_quest/');
  OrrinMobile.framework.notify('updateFTUEStage', 'app');
  await vi.waitFor(() => expect(paths()).toContain('get_npp_rewards'));
  late.release();
  await server.idle();
  $('#bb_refresh_page').trigger('click');
  await server.idle();
  expect([user.isInFtue(), user.get('ftue_key'), OrrinMobile.getCurrentContext()]).toEqual([false, '', 'home_view']);
});

test('a stage finished offline is sent once the connection is back', async () => {
  await startIn('daily_rewards_collect', {
    'get_daily_reward_data/': {},
    'ftue_stage_update_trigger/daily_rewards_collect': {},
  });
  const { framework } = OrrinMobile;
  server.requests.length = 0;
  const offline = vi.spyOn(framework, 'isConnected').mockReturnValue(false);
  framework.notify('updateFTUEStage', 'app');
  offline.mockRestore();
  OrrinMobile.toggleConnectionCard(true);
  expect(paths()).toEqual(['ftue_stage_update_trigger/daily_rewards_collect']);
});

test('the host disappears when the session ends', async () => {
  await startIn('quest_intro');
  expect($('#host_char_contents')).toHaveLength(1);
  OrrinMobile.resetUser();
  expect($('#host_char_contents')).toHaveLength(0);
});

test('a stage in an answer is ignored for players outside the tutorial', async () => {
  server = await startGame();
  user = player();
  user.set({ ftue_key: 'quest_intro' });
  expect(user.isInFtue()).toBe(false);
  expect($('#host_char_contents')).toHaveLength(0);
});
