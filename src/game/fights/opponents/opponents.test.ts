import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import type { Bounty, FightAnswer, FightList, Opponent } from '../answers';
import type { Rival } from '../rivals/answers';

const YLVA: Opponent = { u_id: 7, name: 'Ylva', lvl: 30, ally: 12, battle: true, hp_prog: 60, act: true };
const WON: FightAnswer = { response: { txn: true, msg: 'Well struck.' } };

let server: GameServer;
/** Arguments of each call that opened a result. */
let results: unknown[][];

async function open(lvl: number, list: Partial<FightList> = {}, answers: Replies = {}): Promise<void> {
  const user = { u_id: 1001, char_sel: false, lvl, st: 4, st_max: 6 } as const;
  server = await startGame({
    answers: { 'load_user/': { user }, 'do_get_attk_boost/2': { total_boost: 24 }, ...answers },
  });
  results = [];
  const result = OrrinMobile.framework.getPersistentView('battle_response_view', 'BattleResponseView');
  if (result) vi.spyOn(result, 'render').mockImplementation((...args) => void results.push(args));
  server.requests.length = 0;
  Router.redirect({ battle: [YLVA], owned_drop: 3, total_drop: 12, count: 14, ...list });
  await server.idle();
}
afterEach(() => void vi.restoreAllMocks());

test('attacks spend 1 stamina until the player reaches the level for choosing it', async () => {
  await open(74, { stamina_boost: 3 }, { 'do_attack_target_new/7/0': WON });
  expect(text('.facts')).toBe('3 of 12Battle Drops 14Chieftains');
  await tap('.attack-user-action');
  expect(requestedPaths()).toEqual(['do_attack_target_new/7/0']);
  expect(results).toEqual([[{ stamina_boost: 1 }, WON]]);
});

test('from level 75 on, players choose the stamina, up to what they have left', async () => {
  await open(75, { stamina_boost: '3', armed_items: { a: 1, b: 1 } }, { 'random_fight//3': WON });
  expect(text('.facts')).toBe('3 of 12Battle Drops 14Chieftains 2 of 4Armed Items 24%Attack Boost');
  await tap('#attack_boost_button');
  for (let i = 0; i < 3; i++) await tap('#bb_pvp_increase_stamina');
  expect(text('#boss_stamina_select')).toBe('4');
  server.answers['do_get_attk_boost/3'] = { total_boost: 36 };
  await tap('#bb_boss_attack_type_cancel');
  expect(text('#pvp_list_attack_boost_span')).toBe('36%');
  await tap('#bb_random_fight');
  expect(results).toEqual([[{ stamina_boost: 4 }, WON]]);
});

test('after a fight the list shows the current attack boost', async () => {
  await open(75, { from_fight: '1' }, { 'do_get_attk_boost/0': { total_boost: 5 } });
  expect(text('#pvp_list_attack_boost_span')).toBe('5%');
});

test.each<[string, Partial<Rival | Bounty>, string, string, object]>([
  ['undead', { dead: true }, '.attack-user-action-dead', 'do_attack_target_dead/7', { stamina_boost: 1 }],
  ['rival', { rival: true }, '.attack-user-rival', 'do_attack_target_new/7', { is_rival: true }],
  [
    'bounty',
    { hitlist: true, hl_code: 'a7' },
    '.battle-bounty-attack-action',
    'do_hitlist_attack_target_new/7',
    { is_hitlist: true },
  ],
])('an attack on an opponent of the kind "%s" has its own path', async (_kind, marks, button, path, origin) => {
  await open(10, { battle: [{ ...YLVA, ...marks }] }, { [path]: WON } as Replies);
  await tap(button);
  expect(server.requests).toMatchObject([{ path, data: 'hl_code' in marks ? { hlc: 'a7' } : {} }]);
  expect(results).toEqual([[origin, WON]]);
});

test('two taps attack once, and the result does not open for a player who has left', async () => {
  const answer = held(WON);
  await open(10, {}, { 'do_attack_target_new/7/0': answer });
  $('.attack-user-action').trigger('click').trigger('click');
  Router.redirect({ quests: [] });
  answer.release();
  await server.idle();
  expect(requestedPaths()).toEqual(['do_attack_target_new/7/0']);
  expect(results).toEqual([]);
});

test.each([
  ['is lost', fails(502)],
  ['is empty', {}],
  ['refuses without a fight', { txn: false, msg: 'Not at this hour.' }],
  ['refuses without an opponent', { response: { txn: 0, msg: 'Not at this hour.' } }],
])('when the answer %s, the player sees a message and can attack again', async (_how, answer) => {
  await open(10, {}, { 'do_attack_target_new/7/0': answer as FightAnswer, 'refresh_user/': {} });
  vi.restoreAllMocks();
  await tap('.attack-user-action');
  expect($('#fight_response_content')).toHaveLength(0);
  expect($('#attribute_response_panel_contents')).toHaveLength(1);
  expect($('.attack-user-action').hasClass('disabled')).toBe(false);
});

test('a list in the form of a map shows all opponents, even one without a name', async () => {
  const { name, ...nameless } = YLVA;
  await open(10, { battle: { 0: nameless, 2: YLVA } as never });
  expect([$('.attack-user-action').length, text('#battle_list')]).toEqual([2, expect.stringContaining(name)]);
});

test('without opponents the player gets links to bosses and adventures', async () => {
  await open(10, {}, { 'random_fight//0': { error: 'empty' } });
  await tap('#bb_random_fight');
  expect($('#bb_fight_bosses, #bb_go_to_jobs')).toHaveLength(2);
  expect($('#bb_random_fight')).toHaveLength(0);
  Router.redirect({ battle: [] });
  expect($('#bb_fight_bosses, #bb_go_to_jobs')).toHaveLength(2);
});
