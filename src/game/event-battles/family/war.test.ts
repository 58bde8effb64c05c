import '../../styles.css';
import $ from 'jquery';
import { expect, onTestFinished, test, vi } from 'vitest';
import { tap, text } from '../../../testing/player';
import { fails, held, idle, requestedPaths } from '../../../testing/server';
import { ARENA, openArena, openGuildWar, TARGET } from '../../../testing/wars';
import { OrrinMobile, player } from '../../application';
import { arena, boosts, card, inlineCard } from '../../application/navigation/screens';

test('an attack shows the winner, and going back leads to the list, then out of the war', async () => {
  await openArena();
  expect(text('#wars_header_hp')).toContain('90/100');
  await tap('.bb_fw_attack_target');
  expect(text('.war-result')).toContain('Hat goes down!');
  expect([text('#wars_header_hp'), text('#wars_header_fp')]).toEqual(['80/100', '12.4k FP']);
  await tap('.war-back');
  expect(text('.war-list')).toContain('Hat');
  OrrinMobile.catchBackButton();
  await idle();
  expect([OrrinMobile.getCurrentContext(), $('.war').length]).toEqual(['home_view', 0]);
});

test('an attack from the feed leads to its result', async () => {
  const message = { feed_ts: 1, result_id: 3, did_initiate: '1', attacker_eu_id: 'h1', attacker_alias: 'Hats' };
  await openGuildWar({ 'get_faction_war_feed/7': { is_empty: false, messages: [message] } });
  await tap('#bb_faction_war_feed');
  expect(text('.war-entry')).toContain('Outgoing Attack');
  await tap('.bb_fw_feed_attack');
  expect([$('.war-entry').length, text('.war-outcome-message')]).toEqual([0, 'The Hats are down!']);
});

test.each([
  ['a refusal', { response: { txn: false, msg: 'The arena&nbsp;is <b>over</b>.' } }, 'The arena is over.'],
  ['an empty answer', {}, 'Unable to Attack'],
  ['an answer without fighters', { response: { txn: true, msg: 'Hat felt that.' } }, 'Hat felt that.'],
])('after %s the player sees a message, and the list stays open', async (_, answer, words) => {
  await openArena({ 'do_attack_battle_arena/a1/1': answer });
  await tap('.bb_fw_attack_target');
  expect([text('.war-message'), text('.war-list h3')]).toEqual([words, 'Hat']);
});

test('a message of three lines about a refused attack leaves the health of both fighters in sight', async () => {
  const server = await openArena();
  await tap('.bb_fw_attack_target');
  const msg = 'You are still hurt.<br>You can attack again in two minutes.<br>Until then, rest or buy a potion.';
  server.answers['do_attack_battle_arena/a1/1'] = { response: { txn: false, msg } };
  await tap('#fw_response_attack');
  const bars = $('.war-result .duel .bar').get();
  expect(bars).toHaveLength(2);
  // Unlike its rectangle, the offset of the message ignores that it is still sliding in.
  const top = $('.war-message').prop('offsetTop');
  for (const bar of bars) expect(bar.getBoundingClientRect().bottom).toBeLessThanOrEqual(top);
});

test("a message stays until the next tap, but a tap that closes a card over it doesn't count", async () => {
  const board = { is_empty: false, groups: [{ eu_id: 'a1', alias: 'Hat', rank: 1, war_points: 5 }] };
  await openArena({ 'do_attack_battle_arena/a1/1': {}, 'get_battle_arena_leaderboard/': board });
  const message = () => text('.war-message:visible');
  await tap('.bb_fw_attack_target');
  // The second of two quick taps only fires "pointerdown", not "click".
  $('.war-list')[0]?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  expect(message()).toBe('Unable to Attack');
  // A card covers the message, for example after a level-up.
  inlineCard().render('modal', 'Hello');
  await tap('.war-back');
  expect([$('#inline_card_container').length, message()]).toEqual([0, 'Unable to Attack']);
  await tap('.war-message');
  expect(message()).toBe('');
  // There was no war before this one, so no profile can be loaded from it.
  arena().notify('render_last_leaderboard');
  await idle();
  await tap('.bb_fw_profile');
  expect(message()).toBe('Unable to load the Profile Data');
});

test("the device's back button takes the message along", async () => {
  const server = await openArena({ 'get_battle_arena_profile/': { response: { txn: true, own: true } } });
  const message = () => text('.war-message:visible');
  await tap('.bb_fw_attack_target');
  server.answers['do_attack_battle_arena/a1/1'] = {};
  await tap('#fw_response_attack');
  expect(message()).toBe('Unable to Attack');
  OrrinMobile.catchBackButton();
  await idle();
  expect([text('.war-list h3'), message()]).toEqual(['Hat', '']);
  server.answers['toggle_battle_arena_identity/'] = { txn: false, msg: 'Not now.' };
  await tap('#battle_arena_profile');
  await tap('#identity_toggle');
  expect(message()).toBe('Not now.');
  OrrinMobile.catchBackButton();
  expect([$('.war-layer').length, message()]).toEqual([0, '']);
});

test('a session that ends in a war takes the war and the chosen attack along', async () => {
  const server = await openArena();
  arena().setStamina(6);
  server.answers['do_attack_battle_arena/a1/6'] = { invalid: true };
  await tap('.bb_fw_attack_target');
  expect([$('.war').length, arena().stamina]).toEqual([0, 1]);
});

test('a second attack shows its own outcome, even if the answer lacks the fighters', async () => {
  const server = await openArena();
  await tap('.bb_fw_attack_target');
  const response = { txn: true, msg: 'Hat was faster.', data: { winner: false } };
  server.answers['do_attack_battle_arena/a1/1'] = { response };
  await tap('#fw_response_attack');
  expect([text('.user > .verdict'), text('.panel.outcome.ember .war-outcome-message')]).toEqual([
    'Lost',
    'Hat was faster.',
  ]);
  await tap('#fw_back_to_list');
  await tap('.bb_fw_attack_target');
  expect(text('.war-message.ember')).toBe('Hat was faster.');
});

test('after leaving the war, the player sees a lost fight in a red toast', async () => {
  const answer = held({ response: { txn: true, msg: 'Hat was faster.', data: { winner: false } } });
  await openArena({ 'do_attack_battle_arena/a1/1': answer as never });
  const attacked = tap('.bb_fw_attack_target');
  OrrinMobile.catchBackButton();
  answer.release();
  await attacked;
  await idle();
  expect(text('.toast.bg-error-message')).toBe('Hat was faster.');
});

test('the save button changes back if the server refuses to save the target', async () => {
  await openArena({ 'do_save_arena_target/a1': { response: { txn: false, msg: 'Your list is full.' } } });
  await tap('.bb_fw_attack_target');
  const button = () => $('.fw_save_target, .fw_drop_target').find(':visible').text().trim();
  await tap('#fw_response_results_container');
  const tapped = tap('.fw_save_target');
  expect(button()).toBe('Drop');
  await tapped;
  expect([button(), text('.war-message')]).toEqual(['Save', 'Your list is full.']);
});

test('after a lost answer the save button shows whether the target was saved', async () => {
  const saved = { targets: [{ ...TARGET, eu_id: 'a1' }] };
  await openArena({
    'do_save_arena_target/a1': fails(500),
    'get_battle_arena_saved_list_data/': saved,
    'refresh_user/': {},
  });
  await tap('.bb_fw_attack_target');
  await tap('#fw_response_results_container');
  await tap('.fw_save_target');
  expect($('.fw_save_target, .fw_drop_target').find(':visible').text().trim()).toBe('Drop');
});

test('a late answer for one tab draws nothing on another', async () => {
  const server = await openArena();
  const slow = held({ targets: [{ ...TARGET, alias: 'Too late' }] });
  server.answers['get_battle_arena_fight_list_data/'] = slow;
  tap('[data-section="list"]');
  const saved = tap('[data-section="saved"]');
  slow.release();
  await saved;
  expect([text('.fw_list_tab.chosen'), text('.war-list h3')]).toEqual(['Saved Targets', 'Hat']);
});

test('a header request from before an attack never undoes the changes of the attack', async () => {
  const path = 'get_battle_arena_header_data/';
  const server = await openArena();
  const slow = held(ARENA);
  server.answers[path] = slow;
  OrrinMobile.framework.notify('wars_header_change', 'battle_arena', {});
  tap('.bb_fw_attack_target');
  await expect.poll(() => text('#wars_header_hp')).toContain('80/100');
  server.answers[path] = { ...ARENA, health: 80 };
  slow.release();
  await idle();
  expect(text('#wars_header_hp')).toContain('80/100');
});

test('a stamina refill shows the gain and the price', async () => {
  const server = await openArena();
  server.answers['get_battle_arena_header_data/'] = { ...ARENA, stamina: 12, offer_points: 12335 };
  player().set({ st: 12, offer_num: 12335 });
  OrrinMobile.framework.notify('stamina_earned', 'app_user');
  OrrinMobile.framework.notify('stamina_purchased', 'app_user');
  await idle();
  await expect.poll(() => text('[id^="bb_header_mod_"]')).toBe('+3-10');
});

test('the arena shows the stamina that was refilled although the answer got lost', async () => {
  const server = await openArena({
    'do_get_stamina_cost_and_boosts/': { cost: { cost: 10 } },
    'do_get_stamina_cost/': { oid: 'r8', cost: 10 },
    'do_offer_accept/r8/1': fails(500),
    'refresh_user/': {},
  });
  inlineCard().render('no_stamina');
  await idle();
  server.answers['get_battle_arena_header_data/'] = { ...ARENA, stamina: 12 };
  await tap('#bb_buy_stamina_inline_card');
  await idle();
  await expect.poll(() => text('#wars_header_st')).toContain('12');
});

test('stamina has a refill countdown only below its maximum', async () => {
  const server = await openArena();
  const clock = () => $('#battle_arena_st_clock').length;
  player().set({ st_max: 9 });
  server.answers['get_battle_arena_header_data/'] = { ...ARENA, st_curr: 60 };
  OrrinMobile.framework.notify('stamina_purchased', 'app_user');
  await idle();
  expect(clock()).toBe(0);
  OrrinMobile.framework.notify('wars_header_change', 'battle_arena', { stamina: 8 });
  expect(clock()).toBe(1);
});

test("missing header values come from the player's record, and players who aren't fighting see the lobby", async () => {
  const user = {
    u_id: 1001,
    lvl: 10,
    char_sel: false,
    gen_friend: 1,
    gen_max_friend: 1,
    st: 7,
    offer_num: 35,
  } as const;
  const server = await openArena({
    'load_user/': { user },
    'get_battle_arena_header_data/': { is_active: true, is_in: true, health: 90 },
  });
  OrrinMobile.framework.notify('wars_header_change', 'battle_arena', { health: null, stamina: null });
  expect([text('#wars_header_hp'), text('#wars_header_st'), text('#wars_header_fp')]).toEqual([
    '90',
    '7 Stamina',
    '35 FP',
  ]);
  arena().close();
  server.answers['get_battle_arena_header_data/'] = { time: 600 };
  arena().render();
  await idle();
  expect(text('.war-lobby')).toContain('# of Participants: 3');
});

test('the refill countdown starts when an attack uses up some of a full stamina bar', async () => {
  const path = 'get_battle_arena_header_data/';
  const server = await openArena({ [path]: { ...ARENA, st_curr: 0 } });
  player().set({ st_max: 9 });
  server.answers[path] = { ...ARENA, stamina: 8, st_curr: 60 };
  OrrinMobile.framework.notify('wars_header_change', 'battle_arena', { stamina: 8 });
  await idle();
  expect(text('#battle_arena_st_clock')).toMatch(/^(1:00|0?0?:?59)$/);
});

test('opponents refresh once in five seconds, or at once after a failed request or a change of the clock', async () => {
  const path = 'get_battle_arena_fight_list_data_refresh/';
  const server = await openArena({ [path]: fails(500) });
  const refresh = () => tap('.bb_faction_list_refresh');
  const count = () => requestedPaths().filter((each) => each === path).length;
  await refresh();
  server.answers[path] = { targets: [TARGET] };
  await refresh();
  await refresh();
  expect([count(), $('#battle_arena_refresh_container').is(':visible')]).toEqual([2, true]);
  OrrinMobile.framework.writeInteger('battle_arena_refresh_ts', Date.now() - 4900);
  await refresh();
  await expect.poll(() => $('#battle_arena_refresh_container').is(':visible')).toBe(false);
  OrrinMobile.framework.writeInteger('battle_arena_refresh_ts', Date.now() + 60_000);
  await refresh();
  expect(count()).toBe(3);
});

test('a card leaves the title bar of a war uncovered, but covers a window completely', async () => {
  await openArena();
  inlineCard().render('modal', 'Hello');
  card().render('ftue_unlock', { entries: [] });
  const tops = () =>
    $('#inline_card_container, #card_container')
      .get()
      .map(({ offsetTop }) => offsetTop);
  expect(tops()).toEqual([33, 33]);
  boosts().render();
  expect(tops().at(-1)).toBe(0);
});

test('a closed war sends no requests and draws nothing', async () => {
  await openArena();
  arena().close();
  await idle();
  const before = requestedPaths().length;
  OrrinMobile.framework.notify('joined_war', 'battle_arena');
  OrrinMobile.framework.notify('stamina_purchased', 'app_user');
  await idle();
  expect([requestedPaths().length, $('.war').length]).toEqual([before, 0]);
});

test('a player who has joined enters the battle even if the first header request fails', async () => {
  const path = 'get_battle_arena_header_data/';
  const server = await openArena({ [path]: { ...ARENA, is_in: false } });
  server.answers[path] = fails(500);
  OrrinMobile.framework.notify('joined_war', 'battle_arena');
  await idle();
  expect($('#card_container').length).toBe(0);
  server.answers[path] = ARENA;
  await expect.poll(() => $('.war-list').length, { timeout: 9000 }).toBe(1);
});

test('the battle opens by itself when the countdown ends', async () => {
  const server = await openArena({ 'get_battle_arena_header_data/': { ...ARENA, is_active: false, time: 0 } });
  expect(text('.war-lobby')).toContain('# of Participants: 3');
  server.answers['get_battle_arena_header_data/'] = ARENA;
  await expect.poll(() => $('.war-list').length, { timeout: 9000 }).toBe(1);
  expect(requestedPaths().filter((path) => path === 'get_battle_arena_header_data/')).toHaveLength(2);
});

test('a battle that began while the phone slept opens soon after it wakes up', async () => {
  const server = await openArena({ 'get_battle_arena_header_data/': { ...ARENA, is_active: false } });
  expect(text('#battle_arena_lobby_clock')).toMatch(/^(10:00|9:5\d)$/);
  server.answers['get_battle_arena_header_data/'] = ARENA;
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 900_000 });
  onTestFinished(() => void vi.useRealTimers());
  await expect.poll(() => $('.war-list').length, { timeout: 5000 }).toBe(1);
});
