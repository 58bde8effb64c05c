import '../../styles.css';
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import type { FightAnswer, FightResponse, Target } from '../answers';
import type { FightOrigin } from '../attack';

const GUDRID: Target = { u_id: 7, name: 'Gudrid', lvl: 35, ally: 54, hp_prog: 60, psrc: '/g.png' };
const USER = { name: 'Aslak', lvl: 80, gen_count: 14, hp_prog: 90, psrc: '/a.png' };
const FIGHT: FightResponse = { txn: true, action: { state: 'attack' }, msg: 'Well struck.', stamina: 3 };

const fight = (response: FightResponse = {}, more: Partial<FightAnswer> = {}): FightAnswer => ({
  atk_type: 'attack',
  target: GUDRID,
  user: USER,
  items: { user: { weapon_1: { path: '/axe.png' }, soldier: { path: '/s.png' } }, target: {} },
  response: { ...FIGHT, ...response },
  ...more,
});

let server: GameServer;
/** The cards that were opened. */
let cards: string[];

const result = () => {
  const view = OrrinMobile.framework.getPersistentView('battle_response_view', 'BattleResponseView');
  if (!view) throw new Error('no result');
  return view;
};

async function open(answer: FightAnswer, origin: FightOrigin = {}, answers: Replies = {}, lvl = 80): Promise<void> {
  const user = { u_id: 1001, user_id: 1001, char_sel: false, lvl, st: 9, st_max: 9, hp: 40, hp_max: 50 } as const;
  const lists: Replies = {
    'load_battle_list/': { battle: [] },
    'load_hitlist/': { type: 'hitlist', battle: [] },
    'load_rivals/top_rivals': { rivals: [] },
    'load_quest/': { quests: [] },
  };
  server = await startGame({ answers: { 'load_user/': { user }, ...lists, ...answers } });
  cards = [];
  vi.spyOn(inlineCard(), 'render').mockImplementation((...[key]) => void cards.push(key));
  server.requests.length = 0;
  result().render(origin, answer);
  await server.idle();
}
afterEach(() => void vi.restoreAllMocks());

const PANEL = '#fight_response_results_wrapper';
const DOCK = '#battle_response_buttons';
const AGAIN = '#bb_fight_attack_again';
const isOpen = () => $(PANEL).length > 0 && !$(PANEL).hasClass('hide');

test('a won fight shows the rewards, and the next attack updates the same screen', async () => {
  const inv_out = [{ src: '/w.png', name: 'Amber', att: 5, def: 5, rare: true }];
  const details = { total_strength_win: true, total_strength_diff: '31.4' };
  const spoils = { cash: '1,840', xp: 24, gp: 3, hp: 38, dam: 211, has_drop: true, inv_out, details };
  await open(fight(spoils), { stamina_boost: 3 });
  expect(text('.gains')).toBe('+1,840+24 XP+3 GP-3 Stamina');
  expect(text('.battle-drop')).toBe('Rare Battle Drop Amber 5 5');
  expect(text('#bb_expand_fight_results')).toContain('31.40% greater');
  expect(text('.user')).toBe('wonAslak Level 80 14 -38 dmg.');
  expect(text('.target')).toBe('lostGudrid Level 35 54 -211 dmg.');
  expect($('.user .slot img')).toHaveLength(2);
  expect([text(DOCK), $('#bb_random_fight').hasClass('disabled')]).toEqual(['Back Random Attack 3', true]);

  const [frame] = $('#duel');
  const lost = { txn: false, cash: 2310, xp: '-6' };
  server.answers['do_attack_target_new/7/2'] = fight(lost, { target: { ...GUDRID, hp_prog: 20 } });
  await tap(AGAIN);
  expect(text('.gains')).toBe('-2,310-6 XP-3 Stamina');
  expect(text('.user')).toBe('lostAslak Level 80 14');
  expect([$('#duel')[0], $('.target .bar > i')[0]?.style.width]).toEqual([frame, '20%']);
  expect($('#bb_random_fight').hasClass('disabled')).toBe(false);
});

test.each([
  ['a fight', { msg: '<b>Odd</b> & Co will remember.' }, '<b>Odd</b> & Co will remember.'],
  ['a lost fight', { txn: false, msg: '<b>Odd</b> was stronger.' }, '<b>Odd</b> was stronger.'],
  ['a refusal', { txn: false, action: undefined, msg: 'Not <b>now</b>.' }, 'Not now.'],
])('players who have left read the message about %s in a toast', async (_case, response, message) => {
  const answer = held(fight(response));
  await open(fight(), {}, { 'do_attack_target_new/7/0': answer });
  tap(AGAIN);
  Router.redirect({ quests: [] });
  answer.release();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), text('.toast')]).toEqual(['quest_list_view', message]);
});

test('a fight with an error flag shows no rewards', async () => {
  const inv_out = [{ src: '/w.png', name: 'Amber', att: 5, def: 5 }];
  await open(fight({ cash: 90, has_drop: true, inv_out }, { error_flag: 'stale' }));
  expect([isOpen(), text('.gains'), text('.battle-drop')]).toEqual([true, '', '']);
});

test('the buttons below can be tapped while the result panel slides in', async () => {
  await open(fight());
  $('#inline_card_container').remove();
  const back = $('#bb_fight_back_to_list')[0]?.getBoundingClientRect() ?? new DOMRect();
  expect($(PANEL).is('.rising')).toBe(true);
  expect(document.elementFromPoint(back.left + 9, back.top + 9)?.id).toBe('bb_fight_back_to_list');
});

test('the screen fits a small phone, and a refusal keeps the elite allies', async () => {
  const elite_mob = { defense: { title: 'Elite Defense' }, attack: { title: 'Elite Attack' } };
  const refusal = { response: { txn: false, msg: 'Somebody was here before you.' } };
  await open(fight({ elite_mob }), {}, { 'do_attack_target_new/7/0': refusal });
  // The height below the header on a screen of 568 pixels.
  $('#fight_response_content').css({ height: 451, bottom: 'auto' });
  const [dock, tools] = [DOCK, '#fight_response_tools'].map((part) => $(part)[0]?.getBoundingClientRect());
  expect(tools?.bottom).toBeLessThanOrEqual(dock?.top ?? 0);
  await tap(AGAIN);
  expect(text('#fight_response_tools')).toContain('Elite Attack');
});

test.each<[string, FightOrigin, Partial<FightAnswer>, string, string]>([
  ['the list', { stamina_boost: 3 }, {}, 'do_attack_target_new/7/2', 'load_battle_list/'],
  ['a rival', { is_rival: true }, {}, 'do_attack_target_new/7/0', 'load_rivals/top_rivals'],
  [
    'a bounty',
    { is_hitlist: true },
    { atk_type: 'bounty_attack', hl_code: 'b8' },
    'do_hitlist_attack_target_new/7',
    'load_hitlist/',
  ],
  ['a profile', {}, {}, 'do_attack_target_new/7/0', 'load_battle_list/'],
])(
  'after a fight from %s, the player can repeat the attack and return to the right list',
  async (_from, origin, more, again, list) => {
    await open(fight({}, more), origin, { [again]: fight({}, more) } as Replies);
    await tap(AGAIN);
    expect(server.requests[0]).toMatchObject({ path: again, data: more.hl_code ? { hlc: 'b8' } : {} });
    await tap('#bb_fight_back_to_list');
    expect(requestedPaths()).toEqual([again, list]);
    if (origin.stamina_boost) expect(server.requests[1]?.data).toMatchObject({ stamina_boost: '3' });
    expect($('#fight_response_content')).toHaveLength(0);
  },
);

test('after the player has left for another screen, the result ignores all events', async () => {
  await open(fight(), { is_rival: true });
  Router.redirect({ quests: [] });
  OrrinMobile.framework.notify('health_purchased', 'app_user');
  OrrinMobile.framework.notify('inline_card_dismissed', 'app');
  await server.idle();
  expect(requestedPaths()).toEqual([]);
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});

test('a fight with another opponent replaces the open result', async () => {
  await open(fight());
  result().render({}, fight({}, { target: { ...GUDRID, u_id: 9, name: 'Ylva' } }));
  expect(text('.target h3')).toBe('Ylva');
  server.answers['do_attack_target_new/9/0'] = fight();
  await tap(AGAIN);
  expect(requestedPaths()).toEqual(['do_attack_target_new/9/0']);
});

test('two taps attack once, and after a lost answer the player can attack again', async () => {
  const answer = held(fails(502) as never);
  await open(fight(), {}, { 'do_attack_target_new/7/0': answer, 'refresh_user/': {} });
  $(AGAIN).trigger('click');
  $(AGAIN).trigger('click');
  $(PANEL).trigger('click');
  $(AGAIN).trigger('click');
  answer.release();
  await server.idle();
  expect(requestedPaths().filter((path) => path.startsWith('do_attack'))).toHaveLength(1);
  expect($('#attribute_response_panel_contents')).toHaveLength(1);
  expect([text(DOCK), $(AGAIN).hasClass('disabled')]).toEqual(['Back Random Attack 1', false]);
});

test("after a lost answer, a bounty that the player has earned can't be attacked again", async () => {
  const lost = { 'do_hitlist_attack_target_new/7': fails(502), 'refresh_user/': {} };
  await open(fight({ txn: false }, { atk_type: 'bounty_attack', hl_code: 'b8' }), { is_hitlist: true }, lost);
  expect($(AGAIN)).toHaveLength(1);
  await tap(AGAIN);
  expect($(AGAIN)).toHaveLength(0);
});

test('without stamina the player gets the refill card, and can attack after a refill', async () => {
  await open(fight({ txn: false, action: { state: 'offer-stamina' } }));
  expect([cards, isOpen(), text(DOCK)]).toEqual([['no_stamina'], false, 'Back Random Buy Stamina']);
  OrrinMobile.framework.notify('stamina_purchased', 'app_user');
  expect(text(DOCK)).toBe('Back Random Attack 1');
});

test.each([
  ['arrives', { response: { txn: true }, user: { hp: 50 } }],
  ['gets lost', fails(502)],
])('a player without health can heal and then attack, even if the answer %s', async (_how, healed) => {
  const quote = { cost: 900, formatted_cost: '900', canPHeal: true, formatted_p_cost: '2,700', medic_enabled: true };
  await open(
    fight({ txn: false, action: { state: 'heal-user' } }),
    {},
    { 'do_get_heal_cost/': quote as never, 'do_heal_user/undefined': { response: { txn: false, msg: 'Not yet.' } } },
  );
  expect(text(PANEL)).toContain('Heal for 900 Power Heal for 2,700');
  expect($(AGAIN)).toHaveLength(0);
  await tap('#fight_panel_heal');
  expect(isOpen()).toBe(true);
  Object.assign(server.answers, { 'do_heal_user/undefined': healed, 'refresh_user/': { user: { hp: 50 } } });
  await tap('#fight_panel_heal');
  expect([isOpen(), $('.user .bar > i')[0]?.style.width]).toEqual([false, '100%']);
  expect(text(DOCK)).toBe('Back Random Attack 1');
});

test("a refusal shows the server's message, and its scripts don't run", async () => {
  const msg = '<img src=x onerror=alert(1)>Too <b>far</b> away';
  await open(fight({ txn: false, action: null, msg, penalty: 'Pay 5.' }));
  expect($('#fight_response_results > p').html().trim()).toBe('Too <b>far</b> away.<br><br>Pay 5.');
  expect($(AGAIN)).toHaveLength(1);
  result().render({}, { response: { txn: false } });
  expect(text(PANEL)).not.toBe('');
});

test('a refused attack keeps the fighters and the kind of fight', async () => {
  const path = 'do_hitlist_attack_target_new/7';
  // The player's record may only contain changed fields.
  const refused = { response: { txn: false, msg: 'Not yet.' }, user: { cash: 5 } };
  const bounty = fight({}, { atk_type: 'bounty_attack', hl_code: 'b8' });
  await open(bounty, { is_hitlist: true }, { [path]: refused } as Replies);
  const health = () =>
    $('.user .bar > i, .target .bar > i')
      .get()
      .map(({ style }) => style.width);
  const before = health();
  await tap(AGAIN);
  expect(before).not.toContain('0%');
  expect([text('.target h3'), health(), text(PANEL)]).toEqual(['Gudrid', before, 'Not yet.']);
  await tap(AGAIN);
  expect(server.requests).toMatchObject([
    { path, data: { hlc: 'b8' } },
    { path, data: { hlc: 'b8' } },
  ]);
});

test.each([[null], [[]]])(
  'an answer with %j instead of the fighters keeps the known opponent, who can be attacked again',
  async (none) => {
    const withoutFighters = fight({}, { target: none as never, user: none as never, items: none as never });
    await open(fight(), {}, { 'do_attack_target_new/7/0': withoutFighters });
    await tap(AGAIN);
    await tap(AGAIN);
    expect(requestedPaths()).toEqual(['do_attack_target_new/7/0', 'do_attack_target_new/7/0']);
    expect([text('.target h3'), text('.user h3')]).toEqual(['Gudrid', 'Aslak']);
    result().render({}, withoutFighters);
    expect($(AGAIN)).toHaveLength(0);
  },
);

test.each<[string, object, number]>([
  ['a refusal without an opponent shows its reason', { response: null, msg: 'Not now.', user: USER }, 1],
  ["an answer with only the player's record isn't shown as a refusal", { user: USER }, 0],
])('%s', async (_what, answer, notices) => {
  await open(fight());
  result().render({}, answer);
  expect($('#attribute_response_panel_contents')).toHaveLength(notices);
});

test('the only button of the introduction ends it and shows the usual buttons', async () => {
  await open(fight({}, { intro_active: 1 } as object));
  expect([text(DOCK), text('#fight_response_tools')]).toEqual(['Continue', '']);
  await tap('#bb_fight_continue');
  expect([isOpen(), text(DOCK)]).toEqual([false, 'Back Random Attack 1']);
  expect(text('#fight_response_tools')).toContain('Clan Help');
});

test('a blocked attack marks the opponent as the winner, without a slash', async () => {
  await open(fight({ txn: false, action: null, blocked: true, msg: 'She saw you coming.' }));
  expect([text('.user'), text('.target')]).toEqual([expect.stringMatching(/^lost/), expect.stringMatching(/^won/)]);
  expect([$('#battle_response_slash').length, $(PANEL).is('.frost'), text(PANEL)]).toEqual([
    0,
    true,
    'She saw you coming.',
  ]);
  expect($(AGAIN)).toHaveLength(1);
});

test.each([{}, { response: null }])('the answer %j shows an error instead of a result', async (answer) => {
  await open(answer as FightAnswer);
  expect($('#fight_response_content')).toHaveLength(0);
  expect($('#attribute_response_panel_contents')).toHaveLength(1);
});

test('an incomplete answer still shows the winner', async () => {
  const half = { target: null, user: null, items: { user: [], target: null }, response: FIGHT };
  await open(half as unknown as FightAnswer);
  expect([text('.user'), text('.target'), isOpen()]).toEqual(['won Level', 'lost Level', true]);
});

test('low-level players get a random fight suggested after a card has closed', async () => {
  await open(fight({}, { target: { ...GUDRID, lvl: 3 } }), {}, { 'random_fight//0': { error: 'empty' } }, 6);
  OrrinMobile.framework.notify('inline_card_dismissed', 'app');
  expect([$('#bb_random_fight').hasClass('disabled'), $(AGAIN).length]).toEqual([false, 0]);
  await tap('#bb_random_fight');
  expect(requestedPaths()).toEqual(['random_fight//0', 'load_battle_list/']);
});

test.each([
  [{ response: { txn: true, msg: 'Sent to', target_name: 'Ylva' } }, 'Sent to Ylva. Share Help Link', 0],
  [{ response: { txn: false, msg: 'Nobody is at home.' } }, 'Nobody is at home.', 0],
  [fails(502), '', 1],
])('the button for help disappears after an answer, but not if the request failed', async (answer, told, left) => {
  await open(fight(), {}, { 'do_ask_for_battle_help/': answer });
  await tap('#bb_ask_for_fight_help');
  expect(server.requests[0]?.data).toMatchObject({ target_id: '7' });
  expect(isOpen() ? text(PANEL) : '').toBe(told);
  expect($('#bb_ask_for_fight_help:not(.hide)')).toHaveLength(left);
});

test('the breakdown replaces the other parts of the panel, which stays open', async () => {
  const details = { boosts_equal: true, user_generals_count: 14, target_generals_count: 54, user_armed_win: true };
  await open(fight({ details, att_dead: true, formatted_cost: '900' }));
  await tap('#bb_expand_fight_results');
  expect(text('#expanded_fight_results')).toContain('14 Chieftains 54 Chieftains');
  expect([isOpen(), $('#fight_panel_heal').hasClass('hide')]).toEqual([true, true]);
  await tap('#bb_expand_fight_results');
  expect($('#expanded_fight_results').hasClass('hide')).toBe(true);
  await tap(PANEL);
  expect(isOpen()).toBe(false);
});

test('an attack without a connection is not sent, and the player only sees the connection card', async () => {
  await open(fight());
  vi.spyOn(OrrinMobile, 'isSleeping').mockReturnValue(true);
  await tap(AGAIN);
  expect(requestedPaths()).toEqual([]);
  const told = $('#connection_card_container, #attribute_response_panel_contents').toArray();
  expect(told.map(({ id }) => id)).toEqual(['connection_card_container']);
});
