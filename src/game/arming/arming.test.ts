/*
 * Plays through the loadout screen against a simulated server: each test opens it with a given
 * loadout, sets the answers for the next requests, taps, and then checks the markup and the
 * requests sent. `open` starts a new game and empties the request log, so the log holds only what
 * the test itself causes. Answers can be replaced while a test runs, which is how refusals and
 * lost connections are simulated.
 */
import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, texts } from '../../testing/player';
import { fails, type GameServer } from '../../testing/server';
import { OrrinMobile } from '../application';
import { header, profile } from '../application/navigation/screens';
import type { Loadout, OwnedItem, Slot } from './answers';

const item = (id: string, att: number | string, def: number): OwnedItem => ({ id, name: id, src: '/x.png', att, def });
/**
 * The attack is a string on purpose of the checks below: sorting and differences have to treat
 * "15" as a number.
 */
const SPEAR = item('spear', '15', 1);
const SHIELD = item('shield', 0, 9);
const AXE = item('axe', 4, 0);
const BOW = item('bow', 12, 4);
const FREE: Slot = { ...item('0', 0, 0), name: 'Empty Slot' };
/**
 * Has the id "0" as well as the lock, so it counts as both empty and locked.
 */
const CLOSED: Slot = { ...FREE, type: 'lock' };

/**
 * The totals are fixed whatever weapons are passed. Equipped items therefore add 29 - 10 = 19
 * attack and 30 - 20 = 10 defence in each test.
 */
const armed = (...weapons: Slot[]): Loadout => ({
  att: 10,
  def: '20',
  t_att: 29,
  t_def: 30,
  data: [{ i_data: weapons }, { i_data: [CLOSED] }],
});
const FULL = armed(SPEAR, SHIELD, AXE);

let server: GameServer;

async function open(arm: Loadout, user = {}): Promise<void> {
  const arming_array = { arm };
  const arming_data = { data: [SPEAR, BOW, AXE, SHIELD] };
  server = await startGame({
    answers: {
      'load_user/': { user: { u_id: 1001, char_sel: false, ...user } },
      'load_arming/': { loadout_in_use: '1' },
      'refresh_user/': {},
      'toggle_loadout_and_get_arming_data/1/loadout': { arming_array },
      'toggle_loadout_and_get_arming_data/1/weapons': { arming_array, arming_data },
      'toggle_loadout_and_get_arming_data/1/soldier': { arming_array, arming_data: { data: [] } },
    },
  });
  // With a tutorial step in the player's record, the screen has to open without this call.
  if (!('ftue_key' in user)) profile().goToArming();
  await server.idle();
  // Empties the same array, so requests from starting the game and opening the screen don't show
  // up in `asked`.
  server.requests.length = 0;
}

/**
 * Leaves out disabled elements, so a test can't get a result by tapping a button that the player
 * couldn't use.
 */
const tapHere = (selector: string) => tap(`#arming_content ${selector}:not(.disabled)`);
/**
 * Leaves out the refresh of the player's record, so that the expected lists name only requests
 * about loadouts.
 */
const asked = () => server.requests.map(({ path }) => path).filter((path) => path !== 'refresh_user/');
const title = () => $('#app_title').text();
const slots = () => texts('.arm h3');
const arm = ({ id }: OwnedItem) => `.bb_item_swap[data-id="${id}"]`;
const canArm = () => texts('.bb_item_swap:not(.disabled)').length;

test('the screen opens with the current loadout and its strength', async () => {
  await open(FULL);
  expect(title()).toBe('Equipped Loadout B');
  // The slot for the warrior comes third, since the loadout tab shows the places 0, 1, 3, 2.
  expect(slots()).toEqual(['spear', 'shield', 'Locked', 'axe']);
  expect(texts('.strength > :not(.label)').join(' ')).toBe(' Attack 10 +19 29 Defense 20 +10 30');
  // The first drawing has no earlier slots to compare with, so nothing is marked as new.
  expect($('.armed_item_success_overlay')).toHaveLength(0);
  expect(OrrinMobile.getCurrentContext()).toBe('arming_view');
});

test('if all slots are full, the player has to select one before equipping an item', async () => {
  await open(FULL);
  await tapHere('#bb_show_weapons');
  server.requests.length = 0;
  expect(canArm()).toBe(0);
  await tapHere('[data-place="1"]');
  // The second tap takes the selection back, which leaves no target again.
  await tapHere('[data-place="1"]');
  expect(canArm()).toBe(0);
  await tapHere('[data-place="1"]');
  // The other items are already equipped.
  expect(canArm()).toBe(1);
  server.answers['do_arm_item/bow/shield'] = { arm: armed(SPEAR, BOW, AXE) };
  await tapHere(arm(BOW));
  expect(asked()).toEqual(['do_arm_item/bow/shield']);
  expect(slots()).toEqual(['spear', 'bow', 'axe']);
  // Only place 1 has another id than before, so only the bow is marked.
  expect(texts('.arm:has(.armed_item_success_overlay) h3')).toEqual(['bow']);
  // The change has cleared the selection and the slots are full. The shield is therefore blocked
  // too, although it is no longer equipped.
  expect(texts('#owned-items .row:has(.disabled) h3')).toEqual(['spear', 'bow', 'axe', 'shield']);
});

test('the slots show where the server has put the item', async () => {
  await open(armed(SPEAR, FREE, FREE));
  await tapHere('#bb_show_weapons');
  // Three of the four items, as the spear is already equipped.
  expect(canArm()).toBe(3);
  // The server picks the last slot although the second is empty too. A view that filled the first
  // empty slot by itself would fail here.
  server.answers['do_arm_item/bow/0'] = { arm: armed(SPEAR, FREE, BOW) };
  await tapHere(arm(BOW));
  expect(slots()).toEqual(['spear', 'Empty Slot', 'bow']);
  server.answers['do_arm_item/0/spear'] = { arm: armed(FREE, FREE, BOW) };
  await tapHere('.bb_disarm_item');
  expect(slots()).toEqual(['Empty Slot', 'Empty Slot', 'bow']);
  expect(canArm()).toBe(3);
});

test('each item is compared with the best equipped one, and the list can be sorted by number', async () => {
  await open(FULL);
  await tapHere('#bb_show_weapons');
  const row = () => texts('#owned-items .row p');
  // The best attack is the spear's 15 and the best defence the shield's 9, so the bow shows 12 -
  // 15 = -3 and 4 - 9 = -5.
  expect(row()).toEqual(['15 (+0) 1 (-8)', '12 (-3) 4 (-5)', '4 (-11) 0 (-9)', '0 (-15) 9 (+0)']);
  // In neither of the two orders, so the expected lists can come only from sorting in the view.
  server.answers['load_arming_data/weapons'] = { data: [AXE, SPEAR, SHIELD, BOW] };
  await tapHere('#bb_sort_by_attack');
  expect(texts('#owned-items h3')).toEqual(['spear', 'bow', 'axe', 'shield']);
  await tapHere('#bb_sort_by_defense');
  expect(texts('#owned-items h3')).toEqual(['shield', 'bow', 'spear', 'axe']);
  // An answer without a list is not an empty list: the items and the chosen order have to stay.
  server.answers['load_arming_data/weapons'] = {};
  await tapHere('#bb_sort_by_attack');
  expect(texts('#owned-items h3')).toHaveLength(4);
  expect(texts('#weapons-sort-text')).toEqual(['Sort Items by Highest Defense']);
});

test('an empty list can be sorted without an error', async () => {
  await open(FULL);
  await tapHere('#bb_show_armor');
  server.answers['load_arming_data/soldier'] = { data: [] };
  await tapHere('#bb_sort_by_defense');
  // The new order is stored only with an accepted answer, so this shows that the empty list was
  // accepted.
  expect(texts('.choice-bar .chosen')).toEqual(['Highest Defense']);
  expect($('#attribute_response_panel_contents')).toHaveLength(0);
});

test('after a lost answer, the next change goes to the loadout on the screen', async () => {
  await open(FULL);
  server.answers['toggle_loadout_and_get_arming_data/2/loadout'] = fails(0);
  server.answers['auto_loadout/attack'] = { arm: FULL };
  await tapHere('#loadout_C');
  await tapHere('#bb_autofill_loadout');
  const toggle = (loadout: number) => `toggle_loadout_and_get_arming_data/${loadout}/loadout`;
  // The lost switch may have reached the server, so loadout 1 is requested again before the change
  // is sent.
  expect(asked()).toEqual([toggle(2), toggle(1), 'auto_loadout/attack']);
});

test('the back button closes the sort options before it leaves the screen', async () => {
  await open(FULL);
  await tapHere('#bb_show_weapons');
  await tapHere('.bb_toggle_sort_options');
  const isOpen = () => $('.choice-bar').prop('open');
  expect(isOpen()).toBe(true);
  // The open list is a layer of its own above the screen, so the first press closes just that.
  OrrinMobile.catchBackButton();
  expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'arming_view']);
  OrrinMobile.catchBackButton();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test('a locked slot accepts no items', async () => {
  await open(FULL);
  server.answers['toggle_loadout_and_get_arming_data/1/soldier'] = {
    arming_array: { arm: FULL },
    arming_data: { data: [item('cousin', 3, 2)] },
  };
  await tapHere('#bb_show_armor');
  expect(slots()).toEqual(['Locked']);
  // The locked slot has the id "0" and would pass as empty. The check for the lock is what keeps
  // it from becoming a target.
  expect([$('.bb_select_item').length, canArm()]).toEqual([0, 0]);
});

test.each([
  ['refuses', { txn: false, msg: 'Not now.' }],
  ['says nothing', {}],
  ['fails', fails(500)],
])('the loadout stays the same if the server %s', async (_how, answer) => {
  await open(FULL);
  const before = $('#arming_content').html();
  server.answers['toggle_loadout_and_get_arming_data/2/loadout'] = answer;
  // The tap on autofill first reloads loadout 1, which succeeds, and only then gets this answer.
  // The markup must survive both steps unchanged.
  server.answers['auto_loadout/attack'] = answer;
  await tapHere('#loadout_C');
  await tapHere('#bb_autofill_loadout');
  expect(title()).toBe('Equipped Loadout B');
  expect($('#arming_content').html()).toBe(before);
});

test('players can fill all slots for the chosen strength, and empty them', async () => {
  await open(armed(FREE, FREE, FREE));
  server.answers['auto_loadout/defense'] = { arm: FULL };
  server.answers['auto_loadout/overall/true'] = { arm: armed(FREE, FREE, FREE) };
  await tapHere('[data-value="defense"]');
  await tapHere('#bb_autofill_loadout');
  expect(slots()).toEqual(['spear', 'shield', 'Locked', 'axe']);
  // The three weapon slots went from "0" to an item. The locked slot still has "0" and gets no
  // mark.
  expect($('.armed_item_success_overlay')).toHaveLength(3);
  await tapHere('#bb_clear_loadout');
  expect(asked()).toEqual(['auto_loadout/defense', 'auto_loadout/overall/true']);
  expect(slots()).not.toContain('spear');
});

test('a beginner can only autofill the loadout', async () => {
  await open(armed(FREE, FREE, FREE), { ftue_key: 'inventory_arm' });
  // The step in the player's record makes the screen open in its guided form, with a single button
  // left to use.
  expect($('#arming_content .ftue-yellow-glow-highlight').attr('id')).toBe('bb_autofill_loadout');
  expect($('#arming_content > .page > .ftue-black-overlay')).toHaveLength(1);
  expect($('#bb_clear_loadout').hasClass('disabled')).toBe(true);
});

test('the screen below the modal keeps its title, and gets the number of equipped items when the modal closes', async () => {
  await open(FULL);
  const { framework } = OrrinMobile;
  const notify = vi.spyOn(framework, 'notify');
  header().setTitle('Battle');
  const modal = framework.getPersistentView('arming_view_old', 'ArmingViewOld');
  if (modal) modal.render({ loadout_in_use: '1' });
  await server.idle();
  expect([title(), texts('#modal_container h2')[0]]).toEqual(['Battle', 'Equipped Loadout B']);
  expect(slots()).toContain('spear');
  // Closes twice, because the event must still be sent only once.
  for (const _tap of [1, 2]) $('#modal_close_button').trigger('click');
  expect(notify.mock.calls.filter(([event]) => event === 'arming_changed')).toEqual([
    ['arming_changed', 'app', { items_armed: 3 }],
  ]);
});
