import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { factionList } from '../../application/navigation/screens';
import { form } from '../screens';
import type { EditAnswer } from './answers';

const FLAGS = { 1: '/axe.png', 2: '/oak.png', 10: '/ship.png' };
const GUILD: EditAnswer = {
  my_flag_num: 2,
  my_flag_src: '/oak.png',
  owned_flags: FLAGS,
  purchasable_flags: { 5: '/ox.png', 4: '/eel.png' },
  ext_message: 'Row!',
  int_message: '',
  recruit: '1',
  privacy: 0,
  auto_invite: '0',
  war: 0,
  division: '1',
  users: [
    { u_id: 8, name: 'Ylva' },
    { u_id: 9, name: 'Odd' },
  ],
  officer_2: { u_id: '9', name: 'Odd' },
  show_leader: 1,
  leader_list: [{ u_id: 9, name: 'Odd' }],
};

let server: GameServer;
beforeEach(async () => {
  server = await startGame();
  answer({
    'get_create_faction/': { flags: FLAGS },
    'can_create_faction/': { txn: true },
    'get_edit_faction/7': GUILD,
  });
  answer({ 'create_faction/': { success: '0', error_response: { mobile: 'Not&nbsp;now' } } });
  server.requests.length = 0;
});
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
const openCreateForm = async () => {
  form().preRender();
  await server.idle();
};
const openEditForm = async () => {
  form().preRenderEdit(7);
  await server.idle();
};
const save = () => tap('#create_faction_button');
const sent = () => server.requests.filter(({ path }) => path === 'create_faction/').at(-1)?.data;
const flags = () =>
  [...$('.faction-flag-button')].map(({ dataset, className }) => [dataset.id, / create/.test(className)]);

test('the form for a new guild starts with the defaults, even after earlier input', async () => {
  await openCreateForm();
  expect(flags()).toEqual([
    ['10', true],
    ['2', false],
    ['1', false],
  ]);
  for (const control of ['#modern_button_wrapper', '#auto_invite_switch', '#privacy_switch', '[data-id="1"]']) {
    await tap(control);
  }
  $('#faction_name').val('Oars');
  await save();
  const wanted = {
    name: 'Oars',
    tag: '',
    icon_id: '1',
    division: '1',
    auto_invite: '2',
    recruiting: '0',
    privacy: '1',
  };
  expect(sent()).toMatchObject(wanted);
  expect([sent()?.privacy_confirm, text('#mobile_err'), $('#war_switch').length]).toEqual([undefined, 'Not now', 0]);

  await openCreateForm();
  await save();
  expect(sent()).toMatchObject({ name: '', icon_id: '10', division: '0', auto_invite: '1', recruiting: '0' });
  expect(sent()).not.toHaveProperty('privacy');
});

test('saving the form without changes keeps the guild and its leader', async () => {
  await openEditForm();
  await save();
  expect(sent()).toMatchObject({
    name: '',
    tag: '',
    division: '1',
    icon_id: '2',
    ext_message: 'Row!',
    auto_invite: '0',
    officer_1_id: '0',
    officer_2_id: '9',
    leader_id: '',
  });
  for (const field of ['recruiting', 'privacy', 'war', 'civil_war']) expect(sent()).not.toHaveProperty(field);

  for (const control of ['#privacy_switch', '#privacy_switch', '#auto_invite_switch', '#war_switch'])
    await tap(control);
  await save();
  expect(sent()).toMatchObject({
    privacy: '0',
    privacy_confirm: 'yes',
    auto_invite: '1',
    war: '1',
    war_confirm: 'yes',
  });
  await tap('#auto_invite_switch');
  await save();
  expect(sent()?.auto_invite).toBe('2');
});

test('each error appears beside its field, and the first one also in a toast with the name of the field', async () => {
  const error_response = {
    tag: '',
    officer_2_id: 'Not him.',
    name: 'Taken &nbsp;<b>already</b>',
    leader_id: 'Not yet.',
  };
  answer({ 'create_faction/': { error_response } });
  await openEditForm();
  await save();
  expect([text('#officer_2_id_err'), text('#leader_id_err'), text('.toast')]).toEqual([
    'Not him.',
    'Not yet.',
    'Not him.',
  ]);

  answer({ 'create_faction/': { error_response: { name: 'Taken <b>already</b>', officer_2_id: 'Not him.' } } });
  await openCreateForm();
  const name = $('#faction_name').val('Crows');
  await save();
  expect([text('#name_err'), text('.toast'), name.val()]).toEqual([
    'Taken already',
    'Guild Name - Taken already',
    'Crows',
  ]);
  name.trigger('focus');
  expect(name.val()).toBe('');
  name.val('Oars').trigger('blur').trigger('focus');
  expect(name.val()).toBe('Oars');
});

test('buying a flag keeps the rest of the form', async () => {
  answer({ 'buy_flag/': { ...GUILD, ext_message: 'Old', error_response: { icon_id: 'Too dear.' } } });
  await openEditForm();
  expect(flags().map(([number]) => number)).toEqual(['2', '4', '5', '10', '1']);
  $('#public_message').val('New');
  await tap('.faction-flag-button[data-id="10"]');
  await tap('.buy-flag[data-id="5"]');
  expect([text('#icon_err'), $('#public_message').val()]).toEqual(['Too dear.', 'New']);
  const selectedFlag = () => flags().find(([, isChosen]) => isChosen);
  const bought = { ...GUILD, owned_flags: { ...FLAGS, 5: '/ox.png' }, purchasable_flags: { 4: '/eel.png' } };
  answer({ 'buy_flag/': fails(502), 'refresh_user/': {}, 'get_edit_faction/7': bought });
  player().set({ faction_id: 7 });
  await tap('.buy-flag[data-id="5"]');
  expect([$('.buy-flag').length, selectedFlag(), $('#public_message').val()]).toEqual([1, ['10', true], 'New']);
  answer({ 'buy_flag/': { ...bought, purchasable_flags: [] } });
  await tap('.buy-flag[data-id="4"]');
  expect([text('#icon_err'), $('.buy-flag').length, selectedFlag()]).toEqual(['', 0, ['10', true]]);
  expect(server.requests.at(-1)?.data).toMatchObject({ flag_id: '4' });
});

test("players who can't create a guild see the reason as plain text and stay on their screen", async () => {
  const msg = 'You are in <b>a guild</b><img src="x" onerror="document.title = 1"> already.';
  answer({ 'can_create_faction/': { txn: false, msg } });
  await openCreateForm();
  expect([text('.toast'), OrrinMobile.getCurrentContext()]).toEqual(['You are in a guild already.', 'home_view']);
});

test.each([
  ['arrives', { success: 1, f_id: 7 }],
  ['gets lost', fails(500)],
])('the new guild replaces the form when the answer %s', async (_how, reply) => {
  answer({ 'create_faction/': reply, 'refresh_user/': { user: { in_faction: true, faction_id: 7 } } });
  const slow = held({ f_id: 7, name: 'Oars', is_in_faction: true });
  answer({ 'load_faction/7': slow });
  await openCreateForm();
  save();
  await expect.poll(() => requestedPaths().at(-1)).toBe('load_faction/7');
  expect($('#create_faction_button').is('.disabled')).toBe(true);
  slow.release();
  await server.idle();
  expect([text('#app_title'), $('#faction_create_modal').length]).toEqual(['Oars', 0]);
  OrrinMobile.revertContext();
  await server.idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('without a connection, the form says at once that the guild was not created', async () => {
  await openCreateForm();
  OrrinMobile.framework.setApplicationSleepStatusFn(() => true);
  await save();
  expect(text('#faction_create_modal .refusal')).toContain("can't be reached");
  expect($('#create_faction_button').is('.disabled')).toBe(false);
});

test("the form closes after saving, even if the guild can't be loaded", async () => {
  const lost = { 'load_faction/7': fails(500), 'load_sorted_faction_list/1/member_count/0': fails(500) };
  answer({ 'create_faction/': { success: '1', f_id: 7 }, ...lost });
  await openEditForm();
  await save();
  expect([$('#faction_create_modal').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'home_view']);
});

test('a guild that is created after the form was closed appears in the list', async () => {
  const list = 'load_sorted_faction_list/1/member_count/0';
  const slow = held({ success: 1, f_id: 7 });
  answer({ 'create_faction/': slow, [list]: { faction_list: { page: 1 } } });
  await factionList().showFactionList();
  await openCreateForm();
  const saved = save();
  $('#create_faction_cancel_button').trigger('click');
  const own = { f_id: 7, name: 'Oars', tag: 'OAR', in_faction: true };
  answer({ [list]: { faction_list: { page: 1, factions: [own] } } });
  slow.release();
  await saved;
  await server.idle();
  expect([text('.hero h2'), text('.toast')]).toEqual(['Oars', 'Success!']);
});

test("closing the form doesn't change the screen below", async () => {
  await openEditForm();
  server.requests.length = 0;
  await tap('#create_faction_cancel_button');
  expect([OrrinMobile.getCurrentContext(), $('#home_content').length, requestedPaths()]).toEqual(['home_view', 1, []]);
});
