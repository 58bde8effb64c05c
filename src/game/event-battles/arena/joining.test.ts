import '../../styles.css';
import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { tap, text } from '../../../testing/player';
import { fails, idle, requestedPaths } from '../../../testing/server';
import { ARENA, LOBBY, openArena } from '../../../testing/wars';

const BEFORE = { ...ARENA, is_active: false, is_in: false };
const ENROLLED = { ...LOBBY, current_data: { ...LOBBY.current_data, is_enrolled: true } };
const CHARACTERS = { chars: [{ id: 3, img: 'ylva.png' }] };

async function openPanel(answers: Parameters<typeof openArena>[0] = {}) {
  const server = await openArena({
    'get_battle_arena_header_data/': BEFORE,
    'get_battle_arena_chars/': CHARACTERS,
    ...answers,
  });
  await tap('#battle_arena_join_now_button');
  return server;
}

const write = (name: string) => $('#arena_nickname').trigger('focus').val(name);
const joins = () => requestedPaths().filter((path) => path.startsWith('do_join'));

test.each([
  ['joining without a character', '', 'Hat', 'Please Select a character for the Battle Arena', []],
  ['a name that changes the path', '.ba_join_char', '..', 'Unable to Join Arena', []],
  ['an answer that refuses', '.ba_join_char', 'A/B', 'Taken.', ['do_join_battle_arena/3/A%2FB']],
])('after %s the player reads a refusal, and can try again', async (_, character, name, words, sent) => {
  await openPanel({ 'do_join_battle_arena/3/A%2FB': { response: { join_result: false, msg: 'Taken.' } } });
  if (character) await tap(character);
  write(name);
  await tap('#battle_arena_join_button');
  expect([text('#arena_nickname_feedback'), $('#arena_nickname').val(), joins()]).toEqual([words, name, sent]);
  $('#arena_nickname').trigger('input');
  expect(text('#arena_nickname_feedback')).toBe('');
});

test('a second tap into the field keeps what was typed', async () => {
  await openPanel();
  const field = $('#arena_nickname');
  expect(field.val()).toBe('Create Your Nickname');
  field.trigger('focus');
  expect(field.val()).toBe('');
  write('Hat');
  field.trigger('blur').trigger('focus');
  expect(field.val()).toBe('Hat');
});

test('the back button leads from the join panel to the lobby', async () => {
  await openPanel();
  const { left, top } = $('.war-back').offset() ?? { left: 0, top: 0 };
  $(document.elementFromPoint(left + 9, top + 9) as Element).trigger('click');
  await idle();
  expect([$('.war-join').length, $('.war-lobby').length]).toEqual([0, 1]);
});

test('a lobby without data has no button for joining', async () => {
  await openArena({ 'get_battle_arena_header_data/': BEFORE, 'get_battle_arena_lobby_data/': {} });
  expect(text('.war-lobby')).toBe("The server can't be reached. Please try again.");
});

test('players see that they have joined even if the answer lacks the lobby', async () => {
  const server = await openPanel({
    'do_join_battle_arena/3/Create%20Your%20Nickname': { response: { join_result: '1' } },
  });
  server.answers['get_battle_arena_header_data/'] = { ...BEFORE, is_in: true };
  server.answers['get_battle_arena_lobby_data/'] = { response: { txn: true, ...ENROLLED } };
  await tap('.ba_join_char');
  await tap('#battle_arena_join_button');
  await idle();
  expect(text('.war-lobby')).toContain('You are currently enrolled in this Battle Arena.');
  expect(text('.fw_modal_tab.chosen')).toBe('Info');
});

test('players see that they have joined even if the answer got lost', async () => {
  const server = await openPanel({ 'do_join_battle_arena/3/Hat': fails(500) });
  await tap('.ba_join_char');
  write('Hat');
  server.answers['get_battle_arena_header_data/'] = { ...BEFORE, is_in: true };
  server.answers['get_battle_arena_lobby_data/'] = { response: { txn: true, ...ENROLLED } };
  await tap('#battle_arena_join_button');
  await idle();
  expect([$('.war-join').length, $('#battle_arena_join_now_button').length]).toEqual([0, 0]);
});

test('collected rewards are shown and their button disappears', async () => {
  const collect_data = { war_ts: 5, rank: 2, xp: 40, cash: 300 };
  await openArena({
    'get_battle_arena_header_data/': BEFORE,
    'get_battle_arena_lobby_data/': {
      response: { txn: true, ...LOBBY, flags: { collect_pending: true }, collect_data },
    },
    'do_collect_battle_arena/5': { response: { txn: true } },
  });
  await tap('.bb_collect_arena_rewards');
  expect(text('.war-message')).toBe('Last Arena Rewards Your last Battle Arena Rewards are: +300+40 XP');
  expect($('.bb_collect_arena_rewards').is(':visible')).toBe(false);
});

test('the defensive stance reloads when its countdown ends', async () => {
  const server = await openArena({ 'get_defensive_stance/': { txn: true, response: { status: false, delay: 1 } } });
  await tap('#bb_battle_arena_variable_bttn');
  expect(text('#defensive_stance_toggle')).toBe('On');
  server.answers['get_defensive_stance/'] = { txn: true, response: { status: true } };
  await vi.waitFor(() => expect(text('#defensive_stance_toggle')).toBe('Off'));
});
