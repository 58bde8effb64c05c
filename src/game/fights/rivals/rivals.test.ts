import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import type { CounterTrap, Rival, RivalsAnswer } from './answers';

const rival = (u_id: number, more: Partial<Rival> = {}): Rival => ({
  ...{ u_id, name: `Rival ${u_id}`, lvl: 30, ally: 12, hp_prog: 60, act: true, rival: true },
  ...{ atk_hist: 'You won 2.', atk_time: 'An hour ago.' },
  ...more,
});
const TRAPPED: CounterTrap = {
  user: { u_id: 7, name: 'Ylva', lvl: 30, general_size: 12 },
  counter_show: false,
  trap_show: true,
};
const METRICS = { total_counters: 1, max_counters: 5, total_traps: 1, max_traps: 3 };
const BLACKLIST: RivalsAnswer = {
  blacklist_enabled: true,
  blacklist: {
    ...{ info_title: 'What is it?', info_text: 'A list.<img src="x" />', empty_lang: '<b>Nobody.</b>' },
    blacklist_dataobjects: [
      {
        ...{
          b_id: 7,
          alias: 'Ylva',
          level: 30,
          general_size: 12,
          blacklist_time_remaining: '6 days',
          remove: 'Remove',
        },
        ...{ confirm_remove_1: 'Take Ylva off?', confirm_remove_2: 'For nothing.', confirm_remove_3: 'Yes' },
      },
    ],
  },
};

let server: GameServer;

async function open(answer: RivalsAnswer, answers: Replies = {}): Promise<void> {
  server = await startGame({ answers: { 'load_rivals/top_rivals': answer, 'refresh_user/': {}, ...answers } });
  await tap('#bb_home_rival');
  server.requests.length = 0;
}

test('more rivals load page by page, each page once', async () => {
  const page = held({ rivals: [rival(8)], last_page: 2 });
  await open({ rivals: [rival(7)], next_page: 2 }, { 'load_rivals/top_rivals/2': page });
  $('.more-rivals').trigger('click').trigger('click');
  page.release();
  await server.idle();
  expect(text('#rivals_items h3')).toBe('Rival 7 Rival 8');
  expect(text('#rivals_items > :last-child')).toBe('No More Rivals Available');
});

test.each<[string, Partial<Rival>, string, number]>([
  ['shows the history, three actions and the attack', {}, 'You won 2. An hour ago. Attack Bounty Defend Slap', 1],
  ['with a folded history shows none of them', { hide: true }, '', 0],
  [
    'who has blacklisted the player only has an attack button',
    { blacklisted_us: true, blacklisted_lang: 'Ylva is done with you.' },
    'You won 2. An hour ago. Attack Ylva is done with you.',
    1,
  ],
])('a rival %s', async (_how, marks, details, attacks) => {
  await open({ rivals: [rival(7, marks)] }, { 'hide_show_rival/0/7': {}, 'hide_show_rival/1/7': {} });
  expect(text('#rivals_items li > :not(.row)')).toBe(details);
  expect($('.attack-user-rival')).toHaveLength(attacks);
  await tap('#bb_hide_show_rival_details_arrow');
  expect($('.attack-user-rival')).toHaveLength(1 - attacks);
  expect(requestedPaths()).toEqual([`hide_show_rival/${marks.hide ? 1 : 0}/7`]);
});

test('removing the last trap removes its row and the button that deletes several', async () => {
  const removed = { trap_show: false, counter_show: false, metrics: { ...METRICS, total_traps: 0 } };
  const gone = { trap_show: true } as CounterTrap;
  await open({ counter_attacks: [gone, TRAPPED], metrics: METRICS }, { 'remove_counter_trap/7/trap': removed });
  expect(
    $('.remove-counter-action')
      .toArray()
      .map(({ id }) => id),
  ).toEqual(['remove_trap_7']);
  await tap('#remove_trap_7');
  expect(text('#rivals_items')).toContain('No counter attacks or traps set');
  expect($('.remove-counter-action, #bb_trap_del_open')).toHaveLength(0);
  expect(text('#counters_header')).toBe('1 of 5Counter Attacks 0 of 3Bounty Traps');
});

test('after removing a trap, the row keeps its counter attacks, which can be removed, too', async () => {
  const both = { ...TRAPPED, counter_show: '1', counter_obj: { attack_trap_set: 2 } } as object as CounterTrap;
  const removed = { trap_show: '0', user: { name: 'Kari', cash: 5 } } as object;
  await open({ counter_attacks: [both], metrics: METRICS }, { 'remove_counter_trap/7/trap': removed });
  await tap('#remove_trap_7');
  expect(text('#rivals_items h3')).toBe('Ylva');
  expect(text('#rivals_items .feud')).toBe('Counter Attacks: 2 Counter Bounty Traps: 0 Trap');
  expect($('.remove-counter-action').attr('id')).toBe('remove_counterattack_7');
});

test('a removed trap disappears even if the answer only holds the player', async () => {
  const answers = {
    'remove_counter_trap/7/trap': { user: { cash: 5 } },
    'load_rivals/counterattacks': { counter_attacks: [], metrics: METRICS },
  };
  await open({ counter_attacks: [TRAPPED], metrics: METRICS }, answers as object as Replies);
  await tap('#remove_trap_7');
  expect(text('#rivals_items')).toContain('No counter attacks or traps set');
});

test('the minimum age for deleting is chosen in steps and remembered', async () => {
  await open(
    { counter_attacks: [TRAPPED], metrics: METRICS },
    { 'batch_remove_counter_attacks_traps/60': { counter_attacks: [], metrics: METRICS } },
  );
  const ages: string[] = [];
  await tap('#bb_trap_del_open');
  for (let i = 0; i < 6; i++) {
    ages.push(text('#batch_delete_trap_select'));
    await tap('#bb_trap_increase_days');
  }
  expect(ages.join()).toBe('7 days,14 days,21 days,30 days,60 days,60 days');
  await tap('#bb_batch_delete_ambush_cancel');
  expect(text('#bb_trap_del_open')).toContain('60 days');
  await tap('#bb_trap_del_open');
  await tap('#bb_batch_delete_ambush_confirm');
  expect(requestedPaths()).toEqual(['batch_remove_counter_attacks_traps/60']);
  expect($('#bb_trap_del_open, #batch_delete_counters_choice_container')).toHaveLength(0);
  expect(text('#rivals_items')).toContain('No counter attacks or traps set');
});

test('the list reloads if the answer to deleting several does not contain it', async () => {
  const left = { counter_attacks: [TRAPPED], metrics: METRICS };
  await open(left, {
    'batch_remove_counter_attacks_traps/7': { user: {} } as object,
    'load_rivals/counterattacks': left,
  });
  await tap('#bb_trap_del_open');
  await tap('#bb_batch_delete_ambush_confirm');
  expect(text('#rivals_items h3')).toBe('Ylva');
});

test('the blacklist explains itself, and a player can be removed from it', async () => {
  const emptied = { ...BLACKLIST, blacklist: { ...BLACKLIST.blacklist, blacklist_dataobjects: [] } } as RivalsAnswer;
  await open(
    { rivals: [], blacklist_enabled: true },
    {
      'load_rivals/blacklist': BLACKLIST,
      'remove_player_from_blacklist/1001/7': { response_text: 'Ylva is off.' },
    },
  );
  await tap('.bb_show_blacklist');
  await tap('#blacklist_info');
  expect($('#blacklist_info_text').html()).toBe('A list.');
  await tap('#blacklist_info_continue_btn');
  await tap('.bb_remove_from_blacklist');
  server.answers['load_rivals/blacklist'] = emptied;
  await tap('#bb_confirm_remove_blacklist');
  expect(text('#blacklist_panel_contents')).toBe('Ylva is off. Continue');
  expect(text('#blacklist_items')).toBe('Nobody.');
});

test.each([
  ['is refused', { txn: false, msg: 'Not now.' }, [TRAPPED]],
  ['is lost before the server has acted', fails(502), [TRAPPED]],
  ['is lost afterwards', fails(502), []],
])('when the removal of a trap %s, the list shows the traps that are left', async (_how, answer, counter_attacks) => {
  await open({ counter_attacks: [TRAPPED], metrics: METRICS }, {
    'remove_counter_trap/7/trap': answer,
    'load_rivals/counterattacks': { counter_attacks, metrics: METRICS },
  } as Replies);
  await tap('#remove_trap_7');
  expect($('#attribute_response_panel_contents')).toHaveLength(1);
  expect($('#remove_trap_7:not(.disabled)')).toHaveLength(counter_attacks.length);
});

test('a player who has left the blacklist stays on their new screen when a removal succeeds', async () => {
  const answer = held({ response_text: '<b>Ylva</b> is off.' });
  await open(BLACKLIST, { 'remove_player_from_blacklist/1001/7': answer });
  await tap('.bb_remove_from_blacklist');
  tap('#bb_confirm_remove_blacklist');
  Router.redirect({ quests: [] });
  answer.release();
  await server.idle();
  expect([OrrinMobile.getCurrentContext(), text('.toast')]).toEqual(['quest_list_view', '<b>Ylva</b> is off.']);
  expect(requestedPaths()).toEqual(['remove_player_from_blacklist/1001/7']);
});
