import '../../styles.css';
import $ from 'jquery';
import { expect, test } from 'vitest';
import { tap, text } from '../../../testing/player';
import { fails, held, idle, requestedPaths } from '../../../testing/server';
import { ARENA, FIGHT, openArena, TARGET } from '../../../testing/wars';
import { OrrinMobile, player } from '../../application';
import { now } from '../../application/formatting/clock';
import { arena } from '../../application/navigation/screens';

const refused = (more: object) => ({ response: { txn: false, msg: 'The server says no.', view: FIGHT.view, ...more } });

test.each([
  [2, 'The Arena has completed'],
  ['7', 'Unable to attack the selected Norrik'],
  [9, 'Unable to attack - You are currently in a defensive stance'],
  [12, 'The server says no.'],
  ['what', 'The server says no.'],
])('after an attack refused with the code %s the player reads why', async (er_code, words) => {
  await openArena({ 'do_attack_battle_arena/a1/1': refused({ er_code }) });
  await tap('.bb_fw_attack_target');
  expect([text('.war-message'), $('#fw_response_results_container').is(':visible')]).toEqual([words, false]);
});

test('players who are out of stamina are offered a refill, unless it would not be enough', async () => {
  const path = 'do_get_stamina_cost_and_boosts/';
  const refusal = refused({ er_code: 14 });
  await openArena({
    'do_attack_battle_arena/a1/1': refusal,
    'do_attack_battle_arena/a1/6': refusal,
    [path]: fails(500),
  });
  player().set({ st_max: 5 });
  const offers = () => requestedPaths().filter((each) => each === path).length;
  arena().setStamina(6);
  await tap('.bb_fw_attack_target');
  expect([offers(), text('.war-message')]).toEqual([0, 'The server says no.']);
  arena().setStamina(1);
  await tap('#fw_response_attack');
  expect([offers(), $('.war-message').is(':visible')]).toEqual([1, false]);
});

test('a refused attack leaves the last result on the screen, with the opponent knocked out until they are back', async () => {
  const server = await openArena();
  await tap('.bb_fw_attack_target');
  server.answers['do_attack_battle_arena/a1/1'] = refused({ er_code: 10 });
  await tap('#fw_response_attack');
  expect(text('.war-message')).toBe('The selected Norrik is unable to be attacked');
  expect([text('.target.lost > .verdict'), $('.target .stamp').is(':visible')]).toEqual(['Out', true]);
  await tap('.war-message');
  expect(text('.panel.outcome:visible')).toContain('Hat goes down! +30 Score');
  server.answers['do_attack_battle_arena/a1/1'] = refused({ er_code: 9, view: { ...FIGHT.view, their_hp: 60 } });
  await tap('#fw_response_attack');
  expect([$('.target > .verdict').length, $('.target .stamp').is(':visible')]).toEqual([0, false]);
});

test('an unconscious player waits, revives, and sees the opponents again', async () => {
  const server = await openArena({
    'do_attack_battle_arena/a1/1': refused({ er_code: '15', r_ts: now() + 90 }),
    'battle_arena_revive/': null as never,
  });
  await tap('.bb_fw_attack_target');
  expect(text('.war-message')).toBe('The server says no.');
  expect($('#fw_response_attack').hasClass('disabled')).toBe(true);
  expect(text('#battle_arena_respawn_timer')).toContain('Respawning 1:');

  server.answers['get_battle_arena_header_data/'] = { ...ARENA, dead: true, r_ts: now() - 1 };
  server.answers['get_battle_arena_fight_list_data/'] = { is_empty: true, targets: [], dead: true, respawn: true };
  await tap('#fw_back_to_list');
  await idle();
  await tap('[data-section="saved"]');
  expect(text('.war-list')).toContain('You are currently unconscious');
  // The player is back, although the respawn time hasn't come yet by the device's clock.
  server.answers['get_battle_arena_header_data/'] = { ...ARENA, dead: false, r_ts: now() + 60 };
  server.answers['get_battle_arena_fight_list_data/'] = { targets: [TARGET] };
  await tap('#bb_battle_arena_revive');
  await idle();
  expect([text('.war-list h3'), $('#battle_arena_respawn_timer').length]).toEqual(['Hat', 0]);
  expect(text('#attribute_response_panel_contents')).toBe('');
});

test('an eliminated player sees the result of the attack, and then that they are out', async () => {
  const header = { health: 0, killed: true };
  const data = { winner: false, health_lost: 90, score: 5 };
  const server = await openArena({
    'do_attack_battle_arena/a1/1': { response: { ...FIGHT, header, data, killed: true, msg: 'That hurt.' } },
  });
  server.answers['get_battle_arena_header_data/'] = { ...ARENA, ...header };
  await tap('.bb_fw_attack_target');
  await idle();
  expect([text('.war-outcome-message'), $('#fw_response_attack').hasClass('disabled')]).toEqual(['That hurt.', true]);
  await tap('.war-back');
  expect(text('.war-lobby')).toContain('You have been eliminated from the Battle Arena.');
});

test('a player who was eliminated before the attack reads so in the lobby', async () => {
  await openArena({ 'do_attack_battle_arena/a1/1': refused({ er_code: 4, killed: true }) });
  await tap('.bb_fw_attack_target');
  await idle();
  expect(text('.war-message')).toBe('You have been killed, and eliminated from the Arena');
  expect($('.war-lobby').length).toBe(1);
});

const PROFILE = {
  alias: 'Hat',
  user: {
    status: 'Alive',
    health: '9 / 10',
    strength: { basic: { armed: { atk: 3, def: 4 }, total_mod: { atk: 5, def: 6 } } },
  },
  stats: { attacks: 0, kills: 1, wins: 2, loses: 3, biggest: 40 },
};

test('players can save fighters from their profiles, and reveal their identity in their own', async () => {
  await openArena({
    'get_battle_arena_opp_profile/a1': { response: { txn: true, own: false, eu_id: 'a1', saved: '0', ...PROFILE } },
    'get_battle_arena_profile/': { response: { txn: true, own: true, hidden: false, ...PROFILE } },
    'toggle_battle_arena_identity/': { txn: true, hidden: '1' },
    'do_save_arena_target/a1': { response: { txn: true } },
  });
  await tap('.bb_fw_view_profile');
  expect([$('.war-strengths tr').length, $('#identity_toggle').length]).toEqual([3, 0]);
  await tap('.ba_profile_save_target');
  expect(text('#battle_arena_modal_container')).toContain('Norrik added to Saved Targets List');
  expect($('.ba_profile_drop_target > :visible').text().trim()).toBe('Drop Target');
  OrrinMobile.catchBackButton();
  OrrinMobile.catchBackButton();
  await tap('#battle_arena_profile');
  expect([text('#identity_toggle'), $('.war-layer .war-save').length]).toEqual(['Off', 0]);
  await tap('#identity_toggle');
  expect(text('#identity_toggle')).toBe('On');
});

test('an incomplete profile shows what it has', async () => {
  const response = { txn: true, own: true, alias: 'Kari', user: { status: 'Alive', strength: null }, stats: null };
  await openArena({ 'get_battle_arena_profile/': { response } as never });
  await tap('#battle_arena_profile');
  expect(text('.war-layer .hero')).toBe('K Kari Status: Alive');
});

test('the feed names the attacker and links to the profiles of both fighters', async () => {
  const message = { feed_ts: now(), result_id: 3, did_initiate: 0, attacker_eu_id: 'a1', attacker_alias: 'Hat' };
  await openArena({
    'get_battle_arena_feed/7': { messages: [{ ...message, defender_alias: 'Kari', win: '0', lose: '1', count: 4 }] },
    'get_battle_arena_profile/': { response: { txn: true, own: true, ...PROFILE, alias: 'Kari' } },
  });
  await tap('#bb_battle_arena_feed');
  expect(text('.war-entry')).toMatch(/You Lost Hat attacked Kari vs. you have lost 4 times since arena start/);
  await tap('.bb_own_profile');
  expect(text('.war-layer h2')).toBe('Kari');
  expect(requestedPaths().filter((path) => path.includes('opp_profile'))).toEqual([]);
});

test('entries of a long feed keep their height', async () => {
  const message = { feed_ts: 1, result_id: 3, did_initiate: 0, attacker_alias: 'Keeper of the Cheese', count: 4 };
  const messages = Array.from({ length: 40 }, (_, index) => ({ ...message, attacker_eu_id: `a${index}` }));
  await openArena({ 'get_battle_arena_feed/7': { messages } });
  await tap('#bb_battle_arena_feed');
  expect($('.war-entry').filter((_, { scrollHeight, clientHeight }) => scrollHeight > clientHeight).length).toBe(0);
});

test('the rewards show ribbons for the first three ranks and a range of ranks for the others', async () => {
  const rewards = [1, 2, 3, 10, 25].map((rank) => ({ rank, fp: rank > 2 ? '0' : 5, cash: 2, xp: 10 }));
  await openArena({ 'get_battle_arena_rewards/': { rewards } });
  await tap('#battle_arena_help');
  await tap('[data-section="rewards"]');
  const rows = $('#battle_arena_modal_contents .row').get();
  expect(rows.map((row) => $(row).find('.war-ribbon').length)).toEqual([1, 1, 1, 0, 0]);
  expect(rows.slice(3).map((row) => text(row).replace(/ 2x.*/, ''))).toEqual(['4 - 10', '11 - 25']);
});

test.each([
  {
    name: 'defensive stance',
    open: '#bb_battle_arena_variable_bttn',
    toggle: '#defensive_stance_toggle',
    request: 'enable_defensive_stance/',
    state: 'get_defensive_stance/',
    // The server's status is the opposite of the switch.
    off: { txn: true, response: { status: true } },
    on: { txn: true, response: { status: false } },
  },
  {
    name: 'revealed identity',
    open: '#battle_arena_profile',
    toggle: '#identity_toggle',
    request: 'toggle_battle_arena_identity/',
    state: 'get_battle_arena_profile/',
    off: { response: { txn: true, own: true, hidden: false, ...PROFILE } },
    on: { response: { txn: true, own: true, hidden: true, ...PROFILE } },
  },
] as const)('the $name switch is right after a lost answer', async ({ open, toggle, request, state, off, on }) => {
  const server = await openArena();
  Object.assign(server.answers, { [state]: off });
  await tap(open);
  expect(text(toggle)).toBe('Off');
  // The server acts, but its answer gets lost.
  Object.assign(server.answers, { [request]: fails(500), [state]: on });
  await tap(toggle);
  expect(text(toggle)).toBe('On');
});

test('a player who was revived although the answer got lost can go on fighting', async () => {
  const server = await openArena({
    'get_battle_arena_header_data/': { ...ARENA, dead: true, r_ts: now() - 1 },
    'get_battle_arena_fight_list_data/': { dead: true, respawn: true },
    'battle_arena_revive/': fails(500),
  });
  server.answers['get_battle_arena_header_data/'] = { ...ARENA, dead: false };
  server.answers['get_battle_arena_fight_list_data/'] = { targets: [TARGET] };
  await tap('#bb_battle_arena_revive');
  await idle();
  // A card could only be closed by reloading, which takes the player out of the arena.
  expect($('#card_container').is(':visible')).toBe(false);
  expect(text('.war-list h3')).toBe('Hat');
  expect(text('#attribute_response_panel_contents')).toContain('We lost the connection');
});

test('"Click to Revive" can be tapped again only if the header still shows an unconscious player', async () => {
  const down = { ...ARENA, dead: true, r_ts: now() - 1 };
  const server = await openArena({
    'get_battle_arena_header_data/': down,
    'get_battle_arena_fight_list_data/': { dead: true, respawn: true },
    'battle_arena_revive/': {},
  });
  const header = held(down);
  server.answers['get_battle_arena_header_data/'] = header;
  tap('#bb_battle_arena_revive');
  await expect.poll(() => requestedPaths().at(-1)).toBe('get_battle_arena_header_data/');
  const isGrey = () => $('#bb_battle_arena_revive').hasClass('disabled');
  expect(isGrey()).toBe(true);
  header.release();
  await idle();
  expect(isGrey()).toBe(false);
});
