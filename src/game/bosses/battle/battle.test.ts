import '../../styles.css';
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player, Router } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import type { BossActionResponse, BossLoadAnswer } from '../answers';
import type { BossBattleData } from '../record';
import { partyOf } from '../testing';
import type { BattleRequestAnswer } from './answers';

const BOSS: BossBattleData = {
  id: 7,
  u_id: 1001,
  s_ts: 5,
  type: 'coop',
  action: 'attack',
  is_owner: true,
  name: 'The Drain',
  health: { hp: 900, max: 1200, rate: 75 },
  stamina: { normal: 4, power: 20 },
  contrib: { dmg: 4512, cash: 1, xp: 1 },
};
const RAID: BossBattleData = {
  ...BOSS,
  type: 'raid',
  raid_object: partyOf({ defense: 8400, max_defense: 10_000 }),
  energy: { min_heal_value: 10, max_heal_value: 50, last_heal: 20 },
  attack_heal_combo_enabled: true,
  attack_heal_combo_layout: false,
  attack_heal_combo: {
    min_value: 5,
    max_st_value: 20,
    max_en_value: 40,
    en_stam_ratio: 2,
    last_amounts: { stamina: 5, energy: 10 },
  },
};
const HIT = { txn: true, stam: 1, dam: 300, hp: 2, cash: 640, xp: 18, cont: 0 } satisfies BossActionResponse;
const ATTACK = 'do_attack_boss_new/7/1001/5/1';
const LOAD = 'do_load_boss_new/7/1001/5';

let server: GameServer;
let cards: string[];

async function open(boss: Partial<BossBattleData>, answers: Replies = {}, more: Partial<BossLoadAnswer> = {}) {
  const user = { u_id: 1001, user_id: 1001, char_sel: false, lvl: 20, st: 3, st_max: 22, hp_code: 'a' } as const;
  server = await startGame({ answers: { 'load_user/': { user }, 'refresh_user/': {}, ...answers } });
  server.requests.length = 0;
  cards = [];
  vi.spyOn(inlineCard(), 'render').mockImplementation((...[key]) => void cards.push(key));
  show({ ...BOSS, ...boss }, more);
}
const show = (boss: BossBattleData, more: Partial<BossLoadAnswer> = {}) =>
  Router.redirect({ boss, response: { txn: true }, ...more });
/** Opens a battle and closes the attack chooser, which opens first. */
async function fight(...battle: Parameters<typeof open>): Promise<void> {
  await open(...battle);
  await tap(SELECT);
}
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const SELECT = '.boss-chooser-select';
const PANEL = '#boss_response_results';
const DOCK = '#boss_button_container';
const panel = () => text(`${PANEL}:not(.hide)`);

test('the result of an attack shows at once, and the next attack can follow', async () => {
  const boss = { ...BOSS, health: { hp: 600, max: 1200, rate: 50 }, hlp_req: { percent: 100, complete: true } };
  const inv_out = [
    { src: '/t.png', name: 'Tooth' },
    { src: '/s.png', name: 'Scale', qty: 2 },
  ];
  await open({ hlp_req: { percent: 60, complete: false } }, { [ATTACK]: { boss, response: { ...HIT, inv_out } } });
  expect(text('.boss-chooser h2')).toBe('Choose Your Attack');
  await tap(SELECT);
  const [button] = $('.bb_boss_attack');
  await tap('.bb_boss_attack');
  expect(panel()).toBe('You dealt 300 health dmg! +640+18 XP-1 Stamina-2 Health Tooth + Scale x2');
  expect([text('#hp_boss_qty'), $('#hp_boss_progress')[0]?.style.width]).toEqual(['600 / 1200', '50%']);
  expect(text('.boss-kill-reward.text-moss')).toBe('Kill Reward Dmg Progress: 100%');
  expect([text('.boss-hit'), $('.bb_boss_attack')[0]]).toEqual(['-300', button]);
  await tap('.bb_boss_attack');
  expect(requestedPaths()).toEqual([ATTACK, ATTACK]);
  expect(server.requests[0]?.data.invite).toBe('false');
});

test('two quick taps attack once, and the battle is refreshed after a lost answer', async () => {
  const answer = held(fails(502) as never);
  const boss = { ...BOSS, health: { hp: 600, max: 1200, rate: 50 } };
  await fight({}, { [ATTACK]: answer, [LOAD]: { boss } });
  for (const target of ['.bb_boss_attack', PANEL, '.bb_boss_attack']) $(target).trigger('click');
  expect($('.bb_boss_attack').hasClass('disabled')).toBe(true);
  answer.release();
  await server.idle();
  expect(requestedPaths().filter((path) => path === ATTACK)).toHaveLength(1);
  expect(text('#attribute_response_panel_contents')).toContain('We lost the connection');
  expect([$('.bb_boss_attack').hasClass('disabled'), text('#hp_boss_qty')]).toEqual([false, '600 / 1200']);
});

test('an attack whose answer only holds the player shows what it did to the boss', async () => {
  const boss = { ...BOSS, health: { hp: 600, max: 1200, rate: 50 } };
  await fight({}, { [ATTACK]: { user: { st: 2 } }, [LOAD]: { boss } });
  await tap('.bb_boss_attack');
  expect([panel(), text('#hp_boss_qty')]).toEqual(['', '600 / 1200']);
});

test("a late answer doesn't change another battle, and an invite code is only sent for its own", async () => {
  const answer = held({ boss: { ...BOSS, health: { hp: 1, max: 1200, rate: 1 } }, response: HIT });
  const other = 'do_attack_boss_new/8/1001/5/1';
  await fight({}, { [ATTACK]: answer, [other]: { response: HIT } }, { raid_invite: 'x9' });
  $('.bb_boss_attack').trigger('click');
  show({ ...BOSS, id: 8, name: 'The Leak' });
  $(SELECT).trigger('click');
  answer.release();
  await server.idle();
  expect([text('#boss_battle_details h2'), text('#hp_boss_qty'), panel()]).toEqual(['The Leak', '900 / 1200', '']);
  await tap('.bb_boss_attack');
  expect(server.requests.map(({ path, data }) => [path, data.invite])).toEqual([
    [ATTACK, 'x9'],
    [other, 'false'],
  ]);
});

test.each<[string, Partial<BossBattleData>, BossActionResponse, string[], string]>([
  ['has too little stamina', {}, { txn: false, code: 'stamina' }, ['no_stamina'], ''],
  ['has too little energy for a heal', RAID, { txn: false, code: 'energy_raid' }, ['no_energy_raid'], ''],
  [
    'has too little health',
    {},
    { txn: false, code: 'heal' },
    [],
    'Out of Health! You are too weak to Battle! Heal for 40',
  ],
  ["isn't an ally", { u_id: 8 }, { txn: false, code: 'not_an_ally', msg: 'Allies only.' }, [], 'Allies only. Invite'],
  ['comes too late', { action: 'collect' }, { txn: false, msg: 'It is dead.' }, [], 'It is dead.'],
  ['is refused without a reason', {}, { txn: false }, [], "You can't do that right now."],
  ['gets an empty response', {}, null as never, [], "You can't do that right now."],
])('a player who %s is told what to do', async (_who, boss, response, opened, told) => {
  const path = `do_attack_boss_new/7/${boss.u_id ?? 1001}/5/1` as const;
  const quote = { canPHeal: false, formatted_cost: '40', medic_enabled: true } as never;
  await fight({ ...boss, action: 'attack' }, { 'do_get_heal_cost/': quote });
  server.answers[path] = { boss: { ...BOSS, ...boss }, response };
  await tap('.bb_boss_attack');
  expect([cards, panel()]).toEqual([opened, told]);
  expect($('.bb_boss_attack.disabled')).toHaveLength(response?.code === 'not_an_ally' ? 1 : 0);
  expect($('#bb_boss_rewards')).toHaveLength(boss.action === 'collect' ? 1 : 0);
});

test('players without enough stamina for a power attack can choose another attack', async () => {
  const path = 'do_power_attack_boss_new/7/1001/5/5';
  await open(RAID, { [path]: { response: { txn: false, code: 'stamina' } } });
  await tap('[data-type="power"]');
  await tap(SELECT);
  await tap('.bb_boss_attack');
  await tap('.bb_boss_attack');
  expect(cards).toEqual(['power_attack_stamina', 'power_attack_stamina']);
  OrrinMobile.framework.trigger('swap_attack_type');
  expect($('.boss-chooser')).toHaveLength(1);
  // Battles without a choice of layouts only offer a refill.
  show(BOSS);
  await tap(SELECT);
  await tap('.bb_boss_attack');
  expect(cards.at(-1)).toBe('no_stamina');
});

test('the reward for a dead boss is paid once, and stays available after a refusal', async () => {
  const dead = { ...BOSS, action: 'collect' } as const;
  const { cont, ...last } = HIT;
  const refusal = { boss: dead, response: { txn: false, msg: 'Come back later.' } };
  await fight({}, { [ATTACK]: { boss: dead, response: last }, 'do_collect_boss_new/7/1001': refusal });
  await tap('.bb_boss_attack');
  expect([panel().slice(0, 9), text(DOCK)]).toEqual(['You dealt', 'Back Collect Rewards']);
  await tap('#bb_boss_rewards');
  expect([panel(), text(DOCK)]).toEqual(['Come back later.', 'Back Collect Rewards']);

  const response = {
    txn: true,
    msg: 'Well done.',
    cash: '400 coins',
    xp: 18,
    inv_out: { a: { src: '/t.png', name: 'Tooth' } },
  };
  server.answers['do_collect_boss_new/7/1001'] = { boss: { ...BOSS, action: 'locked' }, response };
  await tap('#bb_boss_rewards');
  expect(panel()).toBe('You killed this boss! Well done. 400 coins+18 XP Tooth');
  expect(text(DOCK)).toBe('Back Share Rewards');

  server.answers['do_boss_request_collect/7'] = { txn: true, response: { msg: 'They know.' } };
  await tap('#bb_share_rewards');
  expect([panel(), text(DOCK)]).toEqual(['They know.', 'Back']);
});

const PAID = { ...BOSS, action: 'locked', contrib: { dmg: 4512, cash: 400, xp: 18 } } as const;
test.each([
  ['comes', { boss: PAID, response: { txn: true, cash: 400, xp: 18 } }],
  ['gets lost', fails(502) as never],
])('a reward is announced even if the player reopens the battle before the answer %s', async (_how, result) => {
  const dead = { ...BOSS, action: 'collect' } as const;
  const answer = held(result);
  await open(dead, { 'do_collect_boss_new/7/1001': answer, [LOAD]: { boss: PAID } });
  $('#bb_boss_rewards').trigger('click');
  show(dead);
  answer.release();
  await server.idle();
  expect(panel()).toContain('400 coins+18 XP');
});

test.each<[string, BattleRequestAnswer, string]>([
  ['accepted', { response: { txn: true, msg: 'They come.' } }, 'moss They come.'],
  ['accepted without a message', { response: { txn: true } }, 'moss Your allies have been notified.'],
  ['refused', { response: { msg: 'They sleep.' } }, 'ember They sleep.'],
  ['answered without a result', { user: {} }, "ember You can't do that right now."],
])('a call for help is %s', async (_how, answer, words) => {
  await fight({ is_owner: 'true' }, { 'do_boss_request_help/7/0': answer });
  await tap('#bb_boss_help');
  expect(`${$(PANEL).hasClass('moss') ? 'moss' : 'ember'} ${panel()}`).toBe(words);
});

test.each([
  ['is paid under its own path', { txn: true, msg: 'Well done.' }, 'You killed this boss! Well done. 1 coins+1 XP'],
  ['can be paid without `txn` in the answer', { cash: '1,240', xp: 5 }, 'You killed this boss! 1,240 coins+5 XP'],
  ['can be paid without a response', undefined, 'You killed this boss! 1 coins+1 XP'],
  ["isn't paid if the response has only a message", { msg: 'You have it already.' }, 'You have it already.'],
])("a raid's reward %s", async (_how, response, words) => {
  const path = 'do_collect_raid/7/1001/5/77';
  await open({ ...RAID, action: 'collect' }, { [path]: { boss: RAID, response } });
  await tap('#bb_boss_rewards');
  expect([requestedPaths(), panel()]).toEqual([[path], words]);
});

test('a victory shows again each time the battle is opened', async () => {
  await open({
    action: 'locked',
    ttd: '18:18:48',
    is_faction_raid_boss: true,
    contrib: { dmg: 4512, cash: 12400, xp: 240 },
  });
  expect(panel()).toBe(
    'You killed this boss! The Drain was defeated in 18:18:48 and you dealt 4,512 dmg. 12,400 coins+240 XP',
  );
  expect(text(DOCK)).toBe('Back');

  // Players without damage can't share the reward.
  show({ ...BOSS, action: 'locked', ttd: '1:00', contrib: { dmg: 0 } });
  expect([panel(), text(DOCK)]).toEqual([
    'This boss is dead! The Drain was defeated in 1:00 and you dealt 0 dmg.',
    'Back',
  ]);
});

test('a world boss can be attacked again when its countdown ends', async () => {
  await open({ type: 'world', action: 'timeout', timer: { time: 900, next_time: 2 } });
  expect(text(DOCK)).toMatch(/^Back Can Attack again in: 0:0/);
  await expect.poll(() => text(DOCK), { timeout: 5000 }).toContain('Normal Attack');
  show({ ...BOSS, type: 'world', action: 'timeout', timer: { next_time: 0 } });
  expect(text(DOCK)).toContain('Normal Attack');
});

test('a battle is lost as soon as its time is up, even while a chooser is open', async () => {
  await open({ timer: { time: 1 } }, { [LOAD]: { boss: { ...BOSS, action: 'failed', timer: { time: 0 } } } });
  await expect.poll(panel, { timeout: 5000 }).toContain('You were defeated!');
  expect([text(DOCK), $('.boss-chooser').length]).toEqual(['Back Extend Battle for 4 FP', 0]);
});

test('the player can buy more time for a lost battle', async () => {
  const path = 'do_extend_boss_new/7/1001/5';
  await open({ action: 'failed' }, { [path]: { txn: true, boss: BOSS, resp: 'It is back.' } });
  expect(panel()).toBe('You were defeated! Time has expired! You may extend the battle below.');
  await tap('#bb_extend_boss_battle');
  expect([text('.toast'), panel()]).toEqual(['It is back.', '']);
  expect($('.boss-chooser')).toHaveLength(1);
});

test.each([
  ['the answer gets lost', false, fails(502) as never],
  ['the player reopens the battle before the answer comes', true, { txn: true, boss: BOSS }],
])("more time isn't sold twice when %s", async (_how, reopens, result) => {
  const answer = held(result);
  const lost = { ...BOSS, action: 'failed' } as const;
  await open(lost, { 'do_extend_boss_new/7/1001/5': answer, [LOAD]: { boss: BOSS } });
  $('#bb_extend_boss_battle').trigger('click');
  if (reopens) show(lost);
  answer.release();
  await server.idle();
  expect([panel(), text(DOCK)]).toEqual(['', 'Back Swap Normal Attack 1']);
});

test('the header of a raid shows its events, and each action updates them', async () => {
  const raid_shop = { token_prog: 12, prog_max: 20, prog_perc: 60, token_boost: 1 };
  const types = [{ type: 'kill', can_collect: true, tier_name: 'gold' }] as const;
  const progress = { actions: 340, summon_actions_threshold: 500, bank: 2, kills: 14 };
  const faction_raids = {
    has_faction: true,
    leaderboard_data: { rank: 12, curr_faction_row_data: { f_tag: 'WOLF' } },
    faction_raid_progress: progress,
  };
  const path = 'do_raid_heal/7/1001/5/20';
  const response = {
    txn: true,
    energy: '1,020',
    heal: 600,
    cont: true,
    raid_shop: { ...raid_shop, token_prog: 13, tokens: 1 },
    faction_raids: { faction_raid_progress: { ...progress, actions: 341 } },
  };
  const boss = { ...RAID, raid_object: partyOf({ defense: '9,000', max_defense: '10,000' }) };
  const extras = { txn: true, raid_shop, raid_bounty: { types: [...types] }, faction_raids };
  await fight(RAID, { [path]: { boss, response } }, { response: extras });
  expect(text('#boss_raid_header')).toBe('12 WOLF x 14 x 2 340 / 500 Raid Tokens 12 / 20 Collect Bounties');
  expect(text('#hp_raid_qty')).toBe('8,400 / 10,000');
  await tap('.bb_boss_heal');
  expect(text('#boss_raid_header')).toBe('12 WOLF x 14 x 2 341 / 500 Raid Tokens 13 / 20 Collect Bounties');
  expect([text('#hp_raid_qty'), panel()]).toEqual([
    '9,000/10,000',
    'You healed 600 party health! +1 Raid Token-1,020 Energy',
  ]);
  server.answers['load_bosses_new/raid'] = { bosses: [], init_type: 'raid' };
  await tap('#raid_bounty_header');
  expect(OrrinMobile.getCurrentContext()).toBe('boss_list_view');
});

test('the layout with one button heals and attacks with matching amounts', async () => {
  const toggle = 'toggle_raid_attack_heal_combo_layout/7';
  const path = 'do_boss_attack_heal_combo/7/1001/5/10';
  const boss = { ...RAID, attack_heal_combo_layout: '0' as never };
  await fight(boss, { [toggle]: {}, [path]: { response: { ...HIT, energy: 20, heal: 5, att_heal_combo: 1 } } });
  await tap('#bb_boss_raid_switch_layout');
  expect(text('.boss-layout')).toContain('Heal & Attack (One Button)');
  await tap('#bb_boss_attack_layout_switch_select');
  await tap('#bb_boss_attack_heal_combo_menu');
  $('.boss-chooser .button')[1]?.click();
  expect(
    $('.boss-option > .badge')
      .get()
      .map((badge) => text(badge)),
  ).toEqual(['20', '10']);
  await tap(SELECT);
  await tap('.bb_boss_attack_heal_combo');
  expect(requestedPaths()).toEqual([toggle, path]);
});

test('the amount for "Heal & Attack" stays the same after a refusal', async () => {
  const path = 'do_boss_attack_heal_combo/7/1001/5/10';
  const boss = { ...RAID, attack_heal_combo_layout: true };
  await open(boss, { [path]: { boss, response: { txn: false, msg: 'Too slow.' } } });
  await tap('#bb_boss_attack_heal_combo_menu');
  $('.boss-chooser .button')[1]?.click();
  await tap(SELECT);
  await tap('.bb_boss_attack_heal_combo');
  await tap('.bb_boss_attack_heal_combo');
  expect(requestedPaths()).toEqual([path, path]);
});

test.each<[string, Partial<BossBattleData>, number]>([
  ['a time limit', { timer: { time: 900 } }, 1],
  ['a time formatted by the server', { timer: {}, ts: '2 days' }, 1],
  ['no time limit', { timer: {} }, 0],
])('a battle with %s has a clock only if there is a time to show', async (_limit, boss, clocks) => {
  await open(boss);
  expect($('.boss-clock:not(.hide)')).toHaveLength(clocks);
});

test("players whose maximum stamina is too low aren't offered power attacks", async () => {
  await open({});
  expect($('.bb_boss_attack_select')).toHaveLength(2);
  await tap('[data-type="power"]');
  await tap(SELECT);
  player().set('st_max', 4);
  show(BOSS);
  expect([$('.bb_boss_attack_select').length, text('.bb_boss_attack')]).toEqual([1, 'Normal Attack 1']);
});

test('without animations each result closes after its own two seconds', async () => {
  vi.spyOn(OrrinMobile, 'shouldDisableAnimations').mockReturnValue(true);
  await fight({}, { [ATTACK]: { response: HIT } });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  await tap('.bb_boss_attack');
  vi.advanceTimersByTime(1500);
  await tap('.bb_boss_attack');
  vi.advanceTimersByTime(1500);
  expect([panel().slice(0, 9), text('.boss-hit')]).toEqual(['You dealt', '']);
  vi.advanceTimersByTime(1000);
  expect(panel()).toBe('');
});

test('an open chooser closes when the player leaves the battle', async () => {
  await open({}, { 'load_quest/': { quests: [] } });
  Router.redirect({ quests: [] });
  expect($('.boss-chooser, #boss_battle_details')).toHaveLength(0);
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});

test("the device's back button closes an open chooser first", async () => {
  await fight({}, { 'load_bosses_new/coop': { bosses: [] } });
  vi.spyOn(OrrinMobile.framework, 'currentTarget').mockReturnValue('android');
  Router.redirect({ bosses: [] });
  show(BOSS);
  for (const way of ['', '.bb_boss_swap']) {
    if (way) await tap(way);
    expect($('.boss-chooser')).toHaveLength(1);
    OrrinMobile.catchBackButton();
    expect([$('.boss-chooser').length, $('#boss_battle_details').length]).toEqual([0, 1]);
  }
  await tap('.bb_boss_swap');
  vi.mocked(inlineCard().render).mockRestore();
  inlineCard().render('modal', 'Hello');
  OrrinMobile.catchBackButton();
  expect([$('#inline_card_container').length, $('.boss-chooser').length]).toEqual([0, 1]);
  show({ ...BOSS, id: 8, action: 'collect' });
  OrrinMobile.catchBackButton();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), $('#boss_battle_details').length]).toEqual(['boss_list_view', 0]);
});

test.each<[string, Partial<BossBattleData>, string]>([
  ['a raid', RAID, 'raid'],
  ["an ally's boss", { is_owner: 'false' }, 'squad'],
])('the back button of %s leads to the list of its type', async (_boss, record, type) => {
  await fight(record);
  Router.redirect({ bosses: [] });
  show({ ...BOSS, ...record });
  await tap(SELECT);
  await tap('#bb_boss_back_to_list');
  expect(requestedPaths()).toEqual([`load_bosses_new/${type}`]);
});
