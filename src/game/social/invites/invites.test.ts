import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { breaksConnection, fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { now } from '../../application/formatting/clock';
import { clan, inlineCard, shop } from '../../application/navigation/screens';
import { growthOf } from './growth';

const OFFER = { type: 'hired', color: 'gold', src: '', icon: '', desc: '' };
const CLAN = {
  clan: true,
  hired_count: 3,
  hired_max: 12,
  friend_count: 4,
  friend_max: 10,
  max: 22,
  generals: [
    { ...OFFER, target: 'do_hire_generals/1', name: 'One', cost: 5 },
    { ...OFFER, target: 'do_hire_generals/3', name: 'Three', cost: 30 },
  ],
  targets: [
    { id: 7, name: 'Ylva', lvl: 30 },
    { id: 8, name: 'Odd', lvl: 9 },
  ],
};
const LIMITS = 'pass_user_invite_limits';
const NOBODY = 'Could not find any suitable players to suggest for invite, check back again soon.';

let server: GameServer;
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  answer({ 'load_clan/': CLAN });
  OrrinMobile.framework.setFlag('generals_tip_first_render');
});
const open = () => clan().showInvite();
const notice = () => text('#attribute_response_panel_contents');

test.each([
  [
    { hired_count: 3, hired_max: 12 },
    { hired: { width: 25 }, hired_full: false, friends: false },
  ],
  [
    { hired_count: '12', hired_max: '12' },
    { hired: { width: 100 }, hired_full: true },
  ],
  [
    { friend_count: 4, friend_max: 10, max: 22 },
    { friends: { width: 40 }, friends_full: false },
  ],
  [
    { friend_count: 4, friend_max: 0, max: 0, invite_max: 4 },
    { friends: { width: 0 }, friends_full: true },
  ],
  [{}, { hired: false, hired_full: false, friends: false }],
])('the progress bars for %j', (given, shown) => expect(growthOf(given)).toMatchObject(shown));

test('a sent invitation is confirmed, and a refused one can be sent again', async () => {
  await open();
  answer({ 'invite_user_new/7': { response: { txn: false, msg: 'Ylva is busy.' } }, 'invite_user_new/8': {} });
  await tap('#user_invite_button_7 .bb_hire_ally');
  expect([notice(), $('#user_invite_button_7 .bb_hire_ally:not(.disabled)').length]).toEqual([
    'Ylva is busy. Continue',
    1,
  ]);
  expect(OrrinMobile.framework.getObject(LIMITS)).toBe(false);
  await tap('#user_invite_button_8 .bb_hire_ally');
  expect(text('#user_invite_button_8')).toBe('Invite Sent!');
});

test('after 41 invitations in a day, no players are suggested until the first are a day old', async () => {
  const { framework } = OrrinMobile;
  const sent = (count: number, ago: number) =>
    framework.writeObject(LIMITS, { invites: Array(count).fill(now() - ago) });
  answer({ 'invite_user_new/7': {} });
  sent(40, 86_390);
  await open();
  await tap('.bb_hire_ally');
  expect(text('#invite_friend_content_container')).toBe(NOBODY);
  await open();
  expect(text('#invite_friend_content_container')).toBe(NOBODY);
  sent(41, 86_410);
  await open();
  expect([texts('#invite_friend_content_container h3'), framework.getObject(LIMITS)]).toEqual([['Ylva', 'Odd'], false]);
});

test.each([
  ['nobody', { targets: [] }, NOBODY],
  ['nobody, written as a text', { targets: '' }, NOBODY],
  ['one player, in a list with gaps', { targets: { 3: { id: 7, name: 'Ylva' } } }, 'Y Ylva Invite'],
  ['no room', { invite_max: 4 }, 'You have reached your limit of Recruited Chieftains.'],
  ['no chieftain left', { targets: 'general_limit' }, ''],
])('the page explains its suggestions: %s', async (_what, more, told) => {
  answer({ 'load_clan/': { ...CLAN, ...more } });
  await open();
  expect(text('#invite_friend_content_container')).toBe(told);
});

test('hiring updates the page, and a refusal says how many favor points the tapped offer needs', async () => {
  player().set({ offer_num: 12 });
  await open();
  answer({ 'do_hire_generals/3': { offer_response: { txn: false, msg: 'You need more Favor Points.' } } });
  await tap('[data-target="do_hire_generals/3"]');
  expect(notice()).toContain('You need 18 more');
  answer({ 'do_hire_generals/1': { offer_response: { txn: false, msg: 'He has gone fishing.' } } });
  await tap('[data-target="do_hire_generals/1"]');
  expect(notice()).toBe('He has gone fishing. Continue');
  answer({
    'do_hire_generals/1': { offer_response: { txn: true, msg: 'Hired!', count: 12 } },
    'load_clan/': { ...CLAN, clan_count: 16, hired_count: 12, generals: [] },
  });
  await tap('[data-target="do_hire_generals/1"]');
  expect([text('#hired_gen_progress_per'), text('#hired_squad_content_container')]).toEqual([
    '100%',
    'You have reached your limit of Hired Chieftains.',
  ]);
  expect(text('.hired_tip')).toBe('Chieftain: 16');
});

test.each([
  ['the clan', () => clan().showInvite(), '[data-target="do_hire_generals/3"]'],
  ['the card of chieftains', () => inlineCard().render('hired_tip_modal'), '.bb_buy_generals'],
  ['the shop', () => shop().showOffers(), '.offer-general-action'],
])('an answer that has only a message is a refusal: %s', async (_place, show, button) => {
  answer({
    'do_hire_generals/3': { offer_response: { msg: 'They have gone fishing.' } },
    'generals_tip_modal/': { hired_count: 0, can_hire: 1, target: 'do_hire_generals/3' },
    'load_offers_new/': { offers: { generals: CLAN.generals.slice(1) } },
  });
  player().set({ offer_num: 50 });
  show();
  await server.idle();
  await tap(button);
  expect(text('#attribute_response_panel_contents, .ember')).toContain('They have gone fishing.');
  expect($('.toast')).toHaveLength(0);
});

test('an invalid code shows the reason and stays in the field', async () => {
  await open();
  await tap('#bb_clan_input_code');
  answer({ 'do_submit_invite_code/': { submit_code_response: { txn: 'true', msg: 'Gone stale.' } } });
  $('#invite_code').val('ODIN');
  await tap('#bb_submit_invite_code');
  expect([text('#invite_failure_msg'), $('#invite_code').val()]).toEqual(['Gone stale.', 'ODIN']);
  const { x = 0, y = 0 } = $('.toast')[0]?.getBoundingClientRect() ?? {};
  expect(document.elementFromPoint(x + 20, y + 20)?.closest('.toast')?.textContent).toContain('Invalid Code!');
  answer({ 'do_submit_invite_code/': { submit_code_response: { txn: true } } });
  $('#invite_code').val('');
  await tap('#bb_submit_invite_code');
  expect(server.requests.filter(({ path }) => path === 'do_submit_invite_code/').at(-1)?.data).not.toHaveProperty(
    'code',
  );
  expect($('#invite_failure_msg').hasClass('hide')).toBe(true);
});

test.each([
  ['a new ally', 5, 'Invite Sent!', ''],
  ['no new ally', 4, '', 'ODIN'],
])('after a lost answer to a code, %s in the clan decides about the result', async (_who, gen_friend, told, left) => {
  await open();
  player().set({ gen_friend: 4 });
  await tap('#bb_clan_input_code');
  answer({ 'do_submit_invite_code/': fails(500), 'refresh_user/': { user: { gen_friend } } });
  $('#invite_code').val('ODIN');
  await tap('#bb_submit_invite_code');
  expect([text('.toast'), $('#invite_code').val()]).toEqual([told, left]);
});

test('if the connection breaks while a code is sent, the result appears once the phone is online again', async () => {
  await open();
  player().set({ gen_friend: 4 });
  await tap('#bb_clan_input_code');
  const lost = breaksConnection();
  answer({ 'do_submit_invite_code/': lost, 'refresh_user/': { user: { gen_friend: 5 } } });
  $('#invite_code').val('ODIN');
  await tap('#bb_submit_invite_code');
  await lost.reconnect();
  expect([text('.toast'), $('#invite_code').val()]).toEqual(['Invite Sent!', '']);
});

test.each([
  ['has arrived', 5, 'Invite Sent!'],
  ["hasn't arrived", 4, "The server can't be reached. Please try again."],
])('players learn that a code %s even if the card for a lost connection has replaced the form', async (...outcome) => {
  const [, gen_friend, told] = outcome;
  await open();
  player().set({ gen_friend: 4 });
  await tap('#bb_clan_input_code');
  const lost = breaksConnection();
  answer({ 'do_submit_invite_code/': lost, 'refresh_user/': { user: { gen_friend } } });
  $('#invite_code').val('ODIN');
  await tap('#bb_submit_invite_code');
  OrrinMobile.toggleConnectionCard(false);
  OrrinMobile.toggleConnectionCard(true);
  await lost.reconnect();
  expect([$('#invite_code').length, text('.toast')]).toEqual([0, told]);
});

test('phones can copy the code, and sharing a link without a chat shows an error', async () => {
  const copy = vi.fn().mockRejectedValueOnce('denied').mockResolvedValue(undefined);
  server = await startGame({ device: { device: { platform: 'Android' } as never, clipboard: { copy } } });
  answer({
    'load_clan/': CLAN,
    'generals_tip_modal/': { hired_count: 0, can_recruit: 1, can_hire: '0', target: 'do_hire_generals/3' },
  });
  player().set({ invite_code: 'KARI7', invite_url: '' });
  await open();
  await tap('#bb_clan_share_code');
  const told = [];
  for (const button of ['#bb_clan_copy_button', '#bb_invite_code', '#bb_share_in_job_chat']) {
    await tap(button);
    told.push(text('.toast'));
  }
  expect(told).toEqual(['Unable to Copy Code', 'Code Copied!', 'Unable to Share Code!']);
  expect(copy).toHaveBeenLastCalledWith('KARI7');

  inlineCard().render('hired_tip_modal');
  await server.idle();
  expect($('.bb_buy_generals:visible').closest('#generals_tip_contents')).toHaveLength(0);
  await tap('.bb_recruit_generals');
  expect([text('.toast'), $('#recruited_share_link_success').hasClass('hide')]).toEqual([
    'Unable to Share Code!',
    true,
  ]);
});

test('after a lost answer the page below the card is refreshed, too', async () => {
  answer({ 'generals_tip_modal/': { hired_count: 0, can_hire: 1, target: 'do_hire_generals/3' } });
  answer({ 'do_hire_generals/3': fails(500), 'load_clan/': CLAN });
  await open();
  inlineCard().render('hired_tip_modal');
  await server.idle();
  server.requests.length = 0;
  await tap('.bb_buy_generals');
  expect(requestedPaths()).toEqual(expect.arrayContaining(['generals_tip_modal/', 'load_clan/']));
});

test('beginners pay nothing for a second tap on the free chieftain', async () => {
  const free = { ...OFFER, target: 'do_hire_generals/1', name: 'One', cost: 0 } as const;
  const [hired, renewed] = [held({ offer_response: { txn: true, msg: 'Hired!', count: 1 } }), held(CLAN)];
  server = await startGame({
    answers: {
      'load_user/': { user: { u_id: 1001, ftue_key: 'hired_generals' } },
      'load_clan/': { ...CLAN, generals: [free] },
      'do_hire_generals/1': hired,
    },
  });
  const button = '[data-target="do_hire_generals/1"]';
  $(button).trigger('click');
  $('#bb_refresh_page').trigger('click');
  await vi.waitFor(() => expect($(`${button}:not(.disabled)`)).toHaveLength(1));
  answer({ 'load_clan/': renewed });
  hired.release();
  await new Promise((resolve) => requestAnimationFrame(resolve));
  $(button).trigger('click');
  renewed.release();
  await server.idle();
  expect(requestedPaths().filter((path) => path === 'do_hire_generals/1')).toHaveLength(1);
  expect(text(button)).toBe('5 FP');
});
