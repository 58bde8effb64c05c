import $ from 'jquery';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { minigames } from '../../application/navigation/screens';
import { openPanel } from '../../shell';
import { MinigameModel } from '../minigame-model';
import { openGame } from '../open-game';

const GAME = { id: 71, u_id: 1001, game_type: 'calendar', game_name: 'Nine Doors', num_shots: 3, offer: 20 };
const RULES = {
  clear_payout: { items: [{ src: 'a.png', name: 'Amber', atk: 5, def: 0, cash: 1500 }] },
  single_payout_title: 1,
  single_payout: [{ payout_percent: 20, xp: 2 }],
  help: { intro: { title: 'Doors', body: 'One&nbsp;key each.' } },
};

let server: GameServer;
const answer = (answers: Replies) => Object.assign(server.answers, answers);

async function play(more: object = {}): Promise<void> {
  openGame(new MinigameModel({ ...GAME, ...more }));
  await server.idle();
  server.requests.length = 0;
}

beforeEach(async () => {
  server = await startGame({
    answers: {
      'load_user/': { user: { u_id: 1001, char_sel: false, lvl: 10, offer_num: 5 } },
      'load_minigame_list/all': { minigames: [] },
      'load_minigame/71': { minigame: GAME },
      'get_calendar_doors/71': { doors: [{ door: 1 }], targets_left: 1, total_targets: 1 },
      'do_minigame_payoutlist/71': {},
      'do_minigame_payoutlist_help/71': RULES,
      'do_minigame_store/71': {
        items: [
          { payout: '1 Key', cost: 3 },
          { payout: '5 Keys', cost: '12' },
        ],
      },
    },
  });
  minigames().render();
  await server.idle();
});

test('the help opens automatically once for each game, and closes with the game', async () => {
  await play({ show_help: true });
  expect(text('#minigame_help_content')).toBe('Doors One key each.');
  expect(text('#minigame_rewards_content')).toContain('Amber 5 0 +1,500');
  expect(text('#single_payout_body')).toBe('20%: +2 XP');
  OrrinMobile.catchBackButton();
  expect([$('#minigame_modal_container').length, $('#minigame_overlay').length]).toEqual([0, 1]);
  await play({ show_help: true });
  expect($('#minigame_modal_container')).toHaveLength(0);
  await tap('#bb_minigame_rewards');
  minigames().render();
  await server.idle();
  expect($('#minigame_modal_container, #minigame_overlay')).toHaveLength(0);
});

test('payouts can be listed without a title and without a bonus', async () => {
  await play();
  const rules = { ...RULES, clear_payout: [], single_payout_title: 0, help: null };
  answer({ 'do_minigame_payoutlist_help/71': rules } as Replies);
  await tap('#bb_minigame_rewards');
  expect([text('#single_payout_body'), $('#minigame_rewards_content .fold').length]).toEqual(['20%: +2 XP', 0]);
});

test('the store sells keys in tiers, and other screens can open it', async () => {
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent');
  await play();
  OrrinMobile.framework.notify('render_shop', 'minigame');
  await server.idle();
  expect(text('#minigame_panel_contents')).toContain('1 Key Buy for 3 FP');
  $('#key_purchase_qty_plus').trigger('pointerdown').trigger('pointerup').trigger('click');
  expect(text('#minigame_panel_contents')).toContain('5 Keys Buy for 12 FP');
  const bought = { response: { txn: 1, message: 'Five keys.' }, minigame: { num_shots: 8, offer: 8 } };
  answer({ 'do_minigame_buyshots/71/2': bought });
  await tap('#minigame_buy_shots_action');
  expect([text('#minigame_key_value'), text('#minigame_offer_value')]).toEqual(['8', '8']);
  expect([$('#minigame_panel_contents').length, text('#inline_card_container')]).toEqual([0, 'Five keys.']);
  expect(log).toHaveBeenCalledWith('minigame', { action: 'purchase', id: 71, tier: 2 });
});

test.each([
  ['for lack of favor points', { txn: 0, message: 'Insufficient points.', cost: 12 }, /NOT ENOUGH FP!.*7/],
  ['for another reason', { txn: false, message: 'The locksmith sleeps.' }, /The locksmith sleeps\./],
  ['without a reason', undefined, /You can't do that right now\./],
])('a purchase that is refused %s closes the store and shows the reason', async (_why, response, notice) => {
  await play();
  const log = vi.spyOn(OrrinMobile, 'logAnalyticsEvent').mockClear();
  answer({ 'do_minigame_buyshots/71/1': { response } });
  await tap('#bb_minigame_store');
  await tap('#minigame_buy_shots_action');
  expect($('#minigame_panel_contents')).toHaveLength(0);
  expect(text('#game_container')).toMatch(notice);
  expect(log).not.toHaveBeenCalled();
});

test('players who close the store during a purchase still get their keys', async () => {
  await play();
  const slow = held({ response: { txn: 1, message: 'A key.' }, minigame: { num_shots: 4 } });
  answer({ 'do_minigame_buyshots/71/1': slow });
  await tap('#bb_minigame_store');
  const bought = tap('#minigame_buy_shots_action');
  await expect.poll(() => requestedPaths()).toContain('do_minigame_buyshots/71/1');
  OrrinMobile.catchBackButton();
  slow.release();
  await bought;
  expect([text('#minigame_key_value'), text('.toast')]).toEqual(['4', 'A key.']);
});

test.each([
  ['lost', fails(500)],
  ['empty', {}],
])('the store closes if its answer is %s', async (_how, store) => {
  await play();
  answer({ 'do_minigame_store/71': store });
  await tap('#bb_minigame_store');
  expect($('#bb_bottom_panel_container')).toHaveLength(0);
});

test('players can ask friends for help, and the shared link contains the game, the player and the time', async () => {
  await play({ friends_helping: 1, friends_required: 3 });
  answer({
    'load_minigame_help_data/71': { help: { helping: '2' } },
    'do_minigame_request_help/71': { response: { txn: 1, msg: 'They come.' } },
  });
  await tap('#minigame_share');
  expect(text('#minigame_panel_contents')).toContain('2 of 3 friends helping');
  await tap('#minigame_share_action');
  expect(text('#inline_card_container')).toBe('They come.');
  await tap('#minigame_share');
  const share = vi.spyOn(OrrinMobile.framework, 'plugin');
  await tap('#minigame_share_link');
  const [, , [{ url }]] = share.mock.calls.find(([name]) => name === 'ZEPShare') as never as [0, 0, [{ url: string }]];
  expect(url).toMatch(/minigame\/help_friend\/71\/1001\/\d{10}\?/);
  expect(requestedPaths()).toContain('do_minigame_request_help/71');
});

test.each([
  ['with only a message', { response: { msg: 'They come.' } }, 'They come.', ''],
  ['with a refusal', { response: { txn: 0, msg: 'Not again.' } }, '', 'Not again. Continue'],
  ['with a refusal at the top level', { msg: 'Not again.' }, '', 'Not again. Continue'],
])('a request for help that is answered %s shows the message', async (_how, reply, card, notice) => {
  await play();
  answer({ 'load_minigame_help_data/71': {}, 'do_minigame_request_help/71': reply } as Replies);
  await tap('#minigame_share');
  await tap('#minigame_share_action');
  expect([text('#inline_card_container'), text('#attribute_response_panel_contents')]).toEqual([card, notice]);
});

test.each([
  ['calendar', 'the store', ['#bb_minigame_store']],
  ['high_roller', 'the store', ['#bb_minigame_store']],
  ['high_roller', 'a purchase', ['#bb_minigame_store', '#minigame_buy_shots_action']],
  ['high_roller', 'a request for help', ['#minigame_share', '#minigame_share_action']],
])('in a %s that has ended, a refusal of %s leads back to the list', async (game_type, _what, taps) => {
  await play({ game_type });
  const refusal = { msg: 'This game is over.' };
  if (taps.length === 1) answer({ 'do_minigame_store/71': refusal } as Replies);
  answer({
    'do_minigame_buyshots/71/1': refusal,
    'load_minigame_help_data/71': {},
    'do_minigame_request_help/71': refusal,
    'load_minigame/71': refusal,
    'get_calendar_doors/71': refusal,
  } as Replies);
  for (const each of taps) await tap(each);
  await server.idle();
  expect([$('#minigame_overlay').length, text('#attribute_response_panel_contents')]).toEqual([
    0,
    'This game is over. Continue',
  ]);
});

test('without tiers from the server, every key has the same price', async () => {
  await play();
  const { framework } = OrrinMobile;
  const game = framework.getPersistentView('minigame_play_view', 'MinigamePlayView');
  const options = { options: { game } } as never;
  const settings = framework.config('minigame_settings');
  onTestFinished(() => framework.setConfig('minigame_settings', settings));
  framework.setConfig('minigame_settings', { calendar: { max_tokens: 2 } });
  openPanel('minigame_panel_view', 'MiniGamePanelView', (panel) => panel.render(), options);
  expect(text('#minigame_panel_contents')).toContain('1 Key Buy for 3 FP');
  $('#key_purchase_qty_plus').trigger('pointerdown').trigger('pointerup').trigger('click');
  expect(text('#minigame_panel_contents')).toContain('2 Keys Buy for 6 FP');
});

test('a game starts over after a confirmation', async () => {
  const resetMinigame = vi.fn();
  const options = { options: { game_view: { resetMinigame } } };
  openPanel('minigame_reset_panel_view', 'MinigameResetPanelView', (panel) => panel.render({ msg: 'Sure?' }), options);
  expect(text('#minigame_reset_panel')).toBe('Sure? Reset Challenge Cancel');
  await tap('#minigame_reset');
  expect([resetMinigame.mock.calls.length, $('#bb_bottom_panel_container').length]).toEqual([1, 0]);
});
