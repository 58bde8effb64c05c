import '../../styles.css';
import $ from 'jquery';
import { expect, test } from 'vitest';
import { tap, text, texts } from '../../../testing/player';
import { fails, idle, requestedPaths } from '../../../testing/server';
import { GUILD_FIGHT, GUILD_WAR, LOBBY, openGuildWar } from '../../../testing/wars';
import { OrrinMobile, player } from '../../application';
import { factionWars } from '../../application/navigation/screens';
import type { GuildFight } from '../answers';

const box = (name: string) => text(`#wars_header_${name}`);
const card = () => text('#inline_card_container');

const OWN = { response: { txn: true, data: { alias: 'Oars' } } };
const MEMBER = {
  num: 1,
  u_id: 5,
  alias: 'Ylva',
  tokens: '10',
  skills: 0,
  points: 0,
  attacks: 0,
  wins: 0,
  losses: 0,
  kills: 0,
  deaths: 0,
  heals: 0,
  refills: 0,
};

test('an attack changes only the header values in its answer, and long ones are shortened', async () => {
  await openGuildWar();
  expect([box('wp'), box('fp')]).toEqual(['12.35k WP', '20 FP']);
  await tap('.bb_fw_attack_target');
  expect(text('.war-result')).toContain('Their Flag Is Down The Hats are down! +100 War Points');
  expect([box('hp'), box('token'), box('wp'), box('fp')]).toEqual(['880/1000', '39/50', '12,445 WP', '20 FP']);
  OrrinMobile.framework.notify('wars_header_change', 'faction_wars', { tokens: 0, war_points: '1,234,567' });
  expect([box('token'), box('wp')]).toEqual(['0/50', '1.235m WP']);
});

test.each([
  [4, 'Your guild is down.', () => text('.war-message')],
  ['14', 'Out of Tokens!', card],
  [15, 'Out of Stamina!', card],
  [9, 'Your guild is down.', () => text('.war-message')],
])('after an attack refused with the code %s the player reads "%s"', async (er_code, words, read) => {
  const r_ts = Math.floor(Date.now() / 1000) + 90;
  const refusal = { txn: false, er_code, r_ts, msg: 'Your guild is down.' };
  await openGuildWar({
    'do_attack_faction_war/h1/1': { response: refusal },
    'do_get_stamina_cost_and_boosts/': { cost: { cost: 5 } },
  });
  await tap('.bb_fw_attack_target');
  expect(read()).toContain(words);
  expect([$('.war-post').length, $('.war-result').length]).toEqual([1, 0]);
});

test('a heal leaves the flags as they are, and a refused one shows a message or an offer', async () => {
  const healed = { txn: true, msg: 'Better.', data: { health_gained: 100, token: 1 }, view: GUILD_FIGHT.view };
  const server = await openGuildWar({ 'do_heal_faction_war/': { response: healed } });
  await tap('.bb_fw_attack_target');
  await tap('#fw_heal_faction');
  expect(text('#fw_response_results')).toContain('Better. +100 HP');
  expect([$('.fighter.user.won').length, $('#fw_heal_faction.disabled').length]).toEqual([1, 0]);
  server.answers['do_heal_faction_war/'] = {};
  await tap('#fw_heal_faction');
  expect([text('.war-message'), $('.panel.outcome:visible').length]).toEqual(['Unable to Heal', 1]);
  server.answers['do_heal_faction_war/'] = { response: { er_code: 14, refill_cost: 4 } };
  await tap('#fw_heal_faction');
  expect(card()).toContain('Out of Tokens!');
});

test('after a lost heal the panel closes, so that nobody pays twice', async () => {
  const wounded = { health: 300, max_health: 1000 };
  await openGuildWar({ 'get_faction_war_heal_data/7': wounded, 'do_heal_faction_war/': fails(500) });
  await tap('#bb_faction_wars_header_health');
  await tap('.bb_fw_health_panel_heal');
  expect($('.bb_fw_health_panel_heal')).toHaveLength(0);
});

test("a heal changes only the own guild's health", async () => {
  // Another member has fought a different guild since.
  const view = { ...GUILD_FIGHT.view, our_hp: 950, their_alias: 'Furs', their_hp: 7, their_max_hp: 70 };
  await openGuildWar({
    'do_heal_faction_war/': { response: { txn: true, view, header: { health: 950 } } as GuildFight },
  });
  await tap('.bb_fw_attack_target');
  await tap('#fw_heal_faction');
  expect(texts('.fighter .bar')).toEqual(['950/1,000', '0/60']);
});

test('the flags of defeated guilds are torn, and members of one can neither attack nor heal', async () => {
  const view = { ...GUILD_FIGHT.view, their_hp: 0 };
  const server = await openGuildWar();
  await tap('.bb_fw_attack_target');
  server.answers['do_attack_faction_war/h1/1'] = {
    response: { txn: false, msg: 'They are down.', view } as GuildFight,
  };
  await tap('#fw_response_attack');
  const seen = () => [
    $('.fallen')
      .get()
      .map(({ id }) => id),
    $('#fw_response_attack.disabled, #fw_heal_faction.disabled').length,
    text('.fighter.user > p').split(': ')[1],
  ];
  const change = (record: object) => OrrinMobile.framework.notify('wars_header_change', 'faction_wars', record);
  expect(seen()).toEqual([['fw_response_target_contents'], 0, 'Active Guild']);
  change({ health: 0, r_ts: Math.floor(Date.now() / 1000) + 90 });
  expect(seen()).toEqual([['fw_response_user_contents', 'fw_response_target_contents'], 2, 'Respawning']);
  change({ health: 500, r_ts: 0 });
  expect(seen()).toEqual([['fw_response_target_contents'], 0, 'Active Guild']);
  change({ health: 0, r_ts: Math.floor(Date.now() / 1000) + 90 });
  server.answers['get_faction_war_header_data/'] = { ...GUILD_WAR, r_ts: false };
  change({});
  await idle();
  expect(seen()).toEqual([['fw_response_target_contents'], 0, 'Active Guild']);
});

test("an open result follows the guild's health, and enables healing when it drops", async () => {
  const whole = { header: { health: 1000 }, view: { ...GUILD_FIGHT.view, our_hp: 1000 } };
  await openGuildWar({ 'do_attack_faction_war/h1/1': { response: { ...GUILD_FIGHT, ...whole } as GuildFight } });
  await tap('.bb_fw_attack_target');
  const seen = () => [text('.fighter.user .bar'), $('#fw_heal_faction.disabled').length];
  expect(seen()).toEqual(['1,000/1,000', 1]);
  OrrinMobile.framework.notify('wars_header_change', 'faction_wars', { health: 700 });
  expect(seen()).toEqual(['700/1,000', 0]);
});

test('when the war is over for the player, they see the lobby, which loads only once', async () => {
  await openGuildWar();
  const end = () => OrrinMobile.framework.notify('wars_header_change', 'faction_wars', { health: false });
  end();
  await idle();
  end();
  expect(text('.war-lobby')).toContain('# of Participants: 3');
  expect(requestedPaths().filter((path) => path === 'get_faction_war_lobby_data/')).toHaveLength(1);
});

test('more guilds than fit on the map are shown as a list', async () => {
  const targets = Array.from({ length: 6 }, (_, index) => ({ eu_id: `h${index}`, alias: `Hat ${index}`, div: 'A' }));
  const ranks = { rank_available: true, rank: 14, division_rank: '2' };
  await openGuildWar({ 'get_faction_war_fight_list_data/': { targets, ...ranks } });
  expect([$('.war-post').length, texts('.war-chart h3')]).toEqual([0, targets.map(({ alias }) => alias)]);
  expect(texts('.war-rank')).toEqual(['Division Rank: 2nd', 'Overall Rank: 14th']);
  // The rows must use the width of the screen, not that of the map.
  expect($('.war-chart .row')[0]?.offsetWidth).toBeGreaterThan(300);
});

test("a gift of tokens is added to the member's tokens in the list", async () => {
  await openGuildWar({
    'get_faction_war_profile/': OWN,
    'get_faction_war_member_list_data/': { members: [MEMBER] },
    'load_user_data/5': { user: { name: 'Ylva', lvl: 3 } },
    'do_refill_war_tokens/5': { response: { txn: true, msg: 'Sent.', data: { u_id: 5, token: 5 } } },
  });
  await tap('#faction_war_armada');
  await tap('[data-section="members"]');
  await tap('.bb_fw_refill_target');
  await tap('.bb_token_panel_buy');
  expect([text('#faction_war_member_5_tokens'), text('#faction_wars_modal_contents')]).toEqual(['15', 'Sent.']);
});

test('the list of members shows a gift of tokens even if its answer got lost, so nobody pays twice', async () => {
  const server = await openGuildWar({
    'get_faction_war_profile/': OWN,
    'get_faction_war_member_list_data/': { members: [MEMBER] },
    'load_user_data/5': { user: { name: 'Ylva', lvl: 3 } },
    'refresh_user/': {},
    'do_refill_war_tokens/5': fails(500),
  });
  await tap('#faction_war_armada');
  await tap('[data-section="members"]');
  await tap('.bb_fw_refill_target');
  server.answers['get_faction_war_member_list_data/'] = { members: [{ ...MEMBER, tokens: 15 }] };
  await tap('.bb_token_panel_buy');
  expect(text('#faction_war_member_5_tokens')).toBe('15');
});

test("the header shows the higher level of its last answer and the player's record", async () => {
  const level = { lvl: 12, lvl_xp: 30, lvl_max: 50, lvl_prog: 60 };
  await openGuildWar({ 'get_faction_war_header_data/': { ...GUILD_WAR, ...level } });
  const change = (record: object) => OrrinMobile.framework.notify('wars_header_change', 'faction_wars', record);
  expect(text('.war-level')).toContain('12');
  player().set({ lvl: 13, lvl_xp: 1, lvl_max: 70, lvl_prog: 1 });
  change({ tokens: 39 });
  expect(text('.war-level')).toMatch(/13.*1.*70/);
  change({ lvl: 14, lvl_xp: 2, lvl_max: 90, lvl_prog: 2 });
  expect(text('.war-level')).toMatch(/14.*2.*90/);
});

test("a leaderboard shows the player's guild above the first three", async () => {
  const row = (eu_id: string, rank: number) => ({ eu_id, alias: eu_id, rank, war_points: 1200 });
  await openGuildWar({
    'get_faction_war_header_data/': { ...GUILD_WAR, curr_encd_id: 'Oars' },
    'get_faction_war_leaderboard/7/1/overall/0': { logged_in_group: row('Oars', 4), groups: [row('Hats', 1)] },
    'get_faction_war_leaderboard/7/1/division/2': {},
    'get_faction_war_profile/': OWN,
  });
  await tap('#bb_faction_war_feed_leader');
  expect(texts('#faction_wars_leaderboard_content li')).toEqual(['4 Oars 1,200 WP', 'Hats 1,200 WP']);
  await tap('#faction_wars_leaderboard_filter_container > *');
  await tap('[data-key="division_2"]');
  expect(text('#faction_wars_leaderboard_content')).toBe('No Leaderboard Activity');
  await tap('#bb_faction_war_feed_leader');
  // The own guild's profile has no button that saves it as a target.
  await tap('.ranked.own .bb_fw_view_profile');
  expect(texts('#fw_profile_modal_tab_container a')).toEqual(['Stats', 'Members']);
});

test("players who aren't fighting can only look at the last war", async () => {
  await openGuildWar({
    'get_faction_war_header_data/': { ...GUILD_WAR, is_in: false },
    'get_faction_war_profile/me/3': OWN,
  });
  await tap('#bb_faction_war_attack');
  expect(text('#faction_wars_modal_contents')).toContain('active participant in the war');
  await tap('.war-results');
  expect(text('#faction_wars_profile_modal_content h2')).toBe('Oars');
});

test.each([
  ['#faction_wars_join_now_button', 'Unable to Join the Guild War'],
  ['#faction_wars_leave_now_button', 'Unable to Leave the Guild War'],
  ['.bb_collect_faction_war_rewards', 'Unable to Collect War Rewards'],
])('an incomplete answer to %s counts as a failure', async (button, words) => {
  const current_data = { ...LOBBY.current_data, is_enrolled: button.includes('leave') };
  const rewards = { flags: { collect_pending: true }, collect_data: { war_ts: 3, eligible: true } };
  await openGuildWar({
    'get_faction_war_header_data/': { ...GUILD_WAR, is_active: false },
    'get_faction_war_lobby_data/': { response: { txn: true, current_data, ...rewards } },
    'do_join_faction_war/': { response: {} },
    'do_leave_faction_war/': {},
    'do_collect_faction_war/3': { response: {} },
  });
  await tap(button);
  expect(text('.war-message')).toBe(words);
});

test('the last war has a feed and a leaderboard, and a tab for the current leaderboard', async () => {
  const message = { feed_ts: 1, result_id: 2, did_initiate: 1, attacker_eu_id: 'h1', attacker_alias: 'Hats' };
  const row = (alias: string) => ({ groups: [{ eu_id: 'h1', alias, rank: 1, war_points: 5 }] });
  await openGuildWar({
    'get_faction_war_header_data/': { ...GUILD_WAR, is_in: false },
    'get_faction_war_feed/3': { messages: [message] },
    'get_faction_war_leaderboard/3/1/overall/0': row('Hats'),
    'get_faction_war_leaderboard/7/1/overall/0': row('Oars'),
  });
  const leader = () => text('#faction_wars_leaderboard_content h3');
  await tap('#bb_faction_war_attack');
  await tap('.war-last-leaderboard');
  expect([leader(), text('.fw_list_tab.chosen')]).toEqual(['Hats', 'Leaderboard']);
  await tap('.fw_list_tab');
  expect([text('.war-entry h3'), $('.war-entry button').length]).toEqual(['Hats', 0]);
  await tap('.fw_list_tab:nth-child(2)');
  expect(leader()).toBe('Hats');
  await tap('.fw_list_tab:last-child');
  expect(leader()).toBe('Oars');
});

test("an incomplete profile of the own guild shows its rank and the player's actions, other profiles don't", async () => {
  const data = { alias: 'Oars', total_actions: 3, min_actions: 5, actions_perc: 60, division_rank: '2', rank: 14 };
  const response = { txn: true, data };
  await openGuildWar({ 'get_faction_war_profile/': { response }, 'get_faction_war_profile/h1': { response } });
  await tap('#faction_war_armada');
  expect(text('#fw_user_profile_contents')).toMatch(/3\/5.*Division Rank2Overall Rank14/);
  factionWars().renderOpponentProfile('h1');
  await idle();
  expect(text('#fw_user_profile_contents')).not.toMatch(/3\/5|Rank/);
});

test('false leaves a header value unchanged, even in a full answer', async () => {
  const path = 'get_faction_war_header_data/';
  const server = await openGuildWar();
  server.answers[path] = { ...GUILD_WAR, time: false, tokens: false, war_points: false, offer_points: false };
  OrrinMobile.framework.notify('wars_header_change', 'faction_wars', {});
  await idle();
  expect([box('token'), box('wp'), box('fp')]).toEqual(['40/50', '12.35k WP', '20 FP']);
  expect(text('#faction_wars_header_timer')).toMatch(/^(10:00|0?9:5\d)$/);
});

test('a player can join after a refusal, and sees the lobby change', async () => {
  const before = { ...GUILD_WAR, is_active: false, is_in: false };
  const server = await openGuildWar({
    'get_faction_war_header_data/': before,
    'do_join_faction_war/': { response: { txn: false, msg: 'Too late.' } },
  });
  await tap('#faction_wars_join_now_button');
  expect(text('.war-message')).toBe('Too late.');
  server.answers['do_join_faction_war/'] = { response: { txn: true } };
  server.answers['get_faction_war_header_data/'] = { ...before, is_in: true };
  const current_data = { ...LOBBY.current_data, is_enrolled: true };
  server.answers['get_faction_war_lobby_data/'] = { response: { txn: true, current_data } };
  await tap('#faction_wars_join_now_button');
  await idle();
  expect([text('.fw_modal_tab.chosen'), $('#faction_wars_leave_now_button').length]).toEqual(['Info', 1]);
});

test('a failed attempt to join shows whether another member has enrolled the player', async () => {
  const before = { ...GUILD_WAR, is_active: false, is_in: false };
  const server = await openGuildWar({ 'get_faction_war_header_data/': before, 'do_join_faction_war/': fails(500) });
  server.answers['get_faction_war_header_data/'] = { ...before, is_in: true };
  const current_data = { ...LOBBY.current_data, is_enrolled: true };
  server.answers['get_faction_war_lobby_data/'] = { response: { txn: true, current_data } };
  await tap('#faction_wars_join_now_button');
  await idle();
  expect(
    $('#faction_wars_join_now_button, #faction_wars_leave_now_button')
      .get()
      .map(({ id }) => id),
  ).toEqual(['faction_wars_leave_now_button']);
});

test("closing a member's card closes the war without further requests, and an empty answer opens no card", async () => {
  const server = await openGuildWar({
    'get_faction_war_profile/': OWN,
    'get_faction_war_member_list_data/': { members: [MEMBER] },
    'view_profile/5': { profile: { u_id: 5, name: 'Ylva' } },
  });
  await tap('#faction_war_armada');
  await tap('[data-section="members"]');
  const path = 'view_profile/5';
  const { [path]: card } = server.answers;
  server.answers[path] = {};
  await tap('.bb_view_profile');
  expect($('#profile_modal_content').length).toBe(0);
  server.answers[path] = card;
  await tap('.bb_view_profile');
  const before = requestedPaths().length;
  await tap('.inline-close');
  expect([factionWars().isOpen, OrrinMobile.getCurrentContext(), requestedPaths().length]).toEqual([
    false,
    'home_view',
    before,
  ]);
});

test('incomplete answers are drawn as far as possible', async () => {
  const nothing = null as never;
  await openGuildWar({
    'get_faction_war_header_data/': { ...GUILD_WAR, curr_encd_id: 'o1' },
    'get_faction_war_fight_list_data/': { targets: nothing },
    'get_faction_war_profile/': { response: { txn: true, data: nothing } },
    'get_faction_war_member_list_data/': { members: nothing },
    'get_faction_war_lobby_data/': { response: { txn: true, collect_data: nothing } },
    'get_faction_war_rewards/division/0': { rewards: nothing },
  });
  expect(text('.war-chart')).toContain('No Guilds Available');
  await tap('#faction_war_armada');
  await tap('[data-section="members"]');
  expect(text('#fw_user_profile_contents')).toContain('Members Signed Up');
  OrrinMobile.revertContext();
  await tap('#faction_war_help');
  await tap('[data-section="rewards"]');
  expect(text('#faction_wars_rewards_content')).toBe('division rewards not enabled for current war.');
  OrrinMobile.revertContext();
  OrrinMobile.framework.notify('wars_header_change', 'faction_wars', { health: false });
  await idle();
  expect(text('.war-lobby')).toContain('# of Participants');
});
