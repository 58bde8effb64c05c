import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { openPanel } from '../../shell';

const AMBUSH = 'do_ambush_target/7';
const TRAP = 'do_bounty_trap_target/7';
const PRICE = { response: { txn: true, msg: 'It costs <b>1,000</b>.', action: 'ask', cost: '1,234,567' } };
const DONE = { response: { txn: true, msg: 'It is set.' } };

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
});

async function open(answers: Replies, marks = {}, u_id = 7): Promise<void> {
  Object.assign(server.answers, answers);
  openPanel(
    'profile_defense_panel_view',
    'ProfileDefensePanelView',
    (panel) => panel.render({ blacklist_enabled: true, ...marks }),
    { options: { modal_view: { model: { get: () => u_id } } } },
  );
  server.requests.length = 0;
}

test('a counter attack shows its price, and after it is set, another one is offered', async () => {
  await open({ [`${AMBUSH}/0`]: PRICE, [`${AMBUSH}/1`]: DONE });
  await tap('#bb_counter_attack');
  expect(text('#profile_defense_panel_contents')).toBe('Defend It costs 1,000. Confirm Cancel');
  $('#bb_ambush_confirm').trigger('click').trigger('click');
  await server.idle();
  expect(text('#profile_defense_panel_contents')).toBe('Defend It is set. Counter Attack Again 1.23m Continue');
  server.answers[`${AMBUSH}/0`] = DONE;
  await tap('#bb_ambush_confirm');
  expect(text('#profile_defense_panel_contents')).toBe('Defend It is set. Counter Attack Again Continue');
  expect(
    requestedPaths()
      .map((path) => path.at(-1))
      .join(''),
  ).toBe('01010');
});

test('only one trap can be set', async () => {
  await open({ [`${TRAP}/0`]: PRICE, [`${TRAP}/1`]: DONE });
  await tap('#bb_bounty_trap');
  await tap('#bb_bounty_confirm');
  expect(text('#profile_defense_panel_contents')).toBe('Defend It is set. Continue');
});

test('after blacklisting a player, the panel leads to the blacklist', async () => {
  const terms = { blacklist_help_text: 'For a week.', button_text: { blacklist_for: 'Blacklist', cost: 5 } };
  await open({
    'get_blacklist_modal_info/1001/7': { response: { txn: true, can_attempt_blacklist: '1', ...terms } },
    'add_player_to_blacklist/1001/7': {
      response: {
        txn: true,
        add_to_bl_results: { can_blacklist_user: true, message: 'Gone.' },
        view_blacklist: 'View',
      },
    },
    'load_rivals/blacklist': {
      blacklist: { info_title: '', info_text: '', empty_lang: '', blacklist_dataobjects: [] },
    },
  });
  await tap('#bb_blacklist');
  expect(text('#profile_defense_panel_contents')).toBe('Defend Blacklist 5 For a week. Cancel');
  await tap('#bb_blacklist_confirm');
  await tap('#bb_view_blacklist');
  expect($('#bb_bottom_panel_container')).toHaveLength(0);
  expect($('#app_title').text()).toBe('RIVALS');
  expect(OrrinMobile.getCurrentContext()).toBe('fight_rival_list_view');
});

test('a player who has to wait for the blacklist sees the time left and a disabled button', async () => {
  const response = { txn: true, time_remaining: '2 days', button_text: { blacklist_for: 'Blacklist', cost: 5 } };
  await open({ 'get_blacklist_modal_info/1001/7': { response } }, { blacklisted: true });
  expect($('#bb_counter_attack, #bb_bounty_trap').filter('.disabled')).toHaveLength(2);
  await tap('#bb_blacklist');
  expect(text('#profile_defense_panel_contents')).toContain('2 days');
  expect($('#defense_panel_button_contents .button').is('.disabled:not(#bb_blacklist_confirm)')).toBe(true);
});

test.each([
  [
    'the panel shows a refusal',
    { response: { txn: false, mobile_error: 'Too <i>many</i>.' } },
    'Defend Too many. Cancel',
  ],
  ['an empty answer closes the panel', {}, ''],
  ['a lost answer closes the panel', fails(502), ''],
])('%s', async (_case, answer, shown) => {
  await open({ [`${TRAP}/0`]: PRICE, [`${TRAP}/1`]: answer } as Replies);
  await tap('#bb_bounty_trap');
  await tap('#bb_bounty_confirm');
  expect(text('#profile_defense_panel_contents')).toBe(shown);
  expect($('#bb_bounty_confirm').hasClass('disabled')).toBe(false);
});

test.each([
  ['an answer', DONE],
  ['a lost answer', fails(502)],
])('%s about one player never changes the panel of another', async (_case, answer) => {
  const late = held(answer);
  await open({ [`${TRAP}/0`]: PRICE, [`${TRAP}/1`]: late as never });
  await tap('#bb_bounty_trap');
  tap('#bb_bounty_confirm');
  await open({}, {}, 8);
  late.release();
  await server.idle();
  expect(text('#profile_defense_panel_contents')).toBe('Defend Counter Attack Bounty Trap Blacklist Cancel');
});
