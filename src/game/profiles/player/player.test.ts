import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { profileModal, screen } from '../../application/navigation/screens';
import { showPlayer } from '../../shell';
import type { PlayerProfile } from '../answers';

const YLVA: PlayerProfile = {
  u_id: 4,
  name: 'Ylva',
  attack_action: { action: [{ state: 'attack' }, { state: 'punch' }, { state: 'bounty' }] },
  defend_action: { action: [{ state: 'counter' }] },
};

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { 'view_profile/4': { profile: YLVA }, 'refresh_user/': {} } });
  OrrinMobile.setInlineContext('quest_list_view');
});

const actions = (which = '') =>
  $(`#profile_modal_content [id$="-action"]${which}`)
    .get()
    .map(({ id }) => id.split('-').slice(1, -1).join('-'));
const isOpen = () => $('#profile_modal_content').length > 0;

const AGAINST = ['attack', 'punch', 'bounty', 'defend'];
const STRANGER = ['message', 'invite'];
const ALLY = ['squad-message', 'gift', 'boost'];
test.each<[string, PlayerProfile, string[], string[]]>([
  ['a stranger', {}, [...AGAINST, ...STRANGER], []],
  ['a blacklisted player', { blacklisted: '1' }, [...AGAINST, ...STRANGER], ['attack', 'punch', 'bounty']],
  ['an ally', { hide_action: true, ally: 1, can_gift: '0' }, [...ALLY, 'drop'], ['gift']],
  ['an enemy of the own guild', { faction_civil_war: 1, can_gift: 1 }, [...AGAINST, ...ALLY], []],
  ['a player without any offered actions', { attack_action: null, defend_action: undefined }, STRANGER, []],
])('the profile of %s offers the right actions', (_who, more, offered, off) => {
  profileModal().setUser({ profile: { ...YLVA, can_gift: true, ally: true } });
  profileModal().setUser({ profile: { ...YLVA, ...more } });
  expect([actions(), actions('.disabled')]).toEqual([offered, off]);
});

test("the guild's name and flag can be in the profile or in the guild's record", () => {
  const guild = { faction_id: 7, faction_name: null, tag: null };
  const profile = { ...YLVA, faction: guild, faction_name: 'Crows', flag: '/crow.png', open: '1' };
  profileModal().setUser({ profile } as never);
  expect(text('.row.bb_view_faction')).toBe('CrowsRecruiting');
  expect($('.flag img').attr('src')).toBe('/crow.png');
});

test("a player's own public profile offers no actions", () => {
  profileModal().setUser({ profile: { ...YLVA, u_id: `${player().get('user_id')}` } });
  expect([isOpen(), actions()]).toEqual([true, []]);
});

test('an incomplete profile can be closed', async () => {
  for (const answer of [{}, { profile: null }, { profile: { trophy_case: '', stat: null, arm: [] } }]) {
    profileModal().setUser(answer as never);
    expect(isOpen()).toBe(true);
    await tap('#inline_card_container .alert-close');
    expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'quest_list_view']);
  }
});

test('an attack opens the fight, and a refused one leaves the profile open', async () => {
  await showPlayer(4);
  server.answers['do_attack_target_new/4'] = { response: { txn: false, msg: 'Your arms are too tired.' } };
  await tap('#profile-attack-action');
  expect([isOpen(), text('#attribute_response_panel_contents')]).toEqual([true, 'Your arms are too tired. Continue']);
  const response = { txn: true, action: { state: 'attack' }, msg: 'Won' };
  server.answers['do_attack_target_new/4'] = { target: { u_id: 4, name: 'Ylva', lvl: 30 }, user: {}, response };
  await tap('#profile-attack-action');
  expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'battle_response_view']);
});

test('after a slap the offered bounty is for the player who was slapped', async () => {
  await showPlayer(4);
  server.answers['do_punch_target/4'] = { response: { txn: true, msg: 'Heard <b>afar</b>', action: 1, cost: 60 } };
  await tap('#profile-punch-action');
  expect(text('#profile_response_panel_contents')).toBe('Heard afar Confirm Cost: 60 Confirm Close');
  profileModal().model.set({ u_id: 5 }, { silent: true });
  server.answers['do_add_to_hitlist_target/4/1'] = { response: { txn: true, msg: 'Posted' } };
  await tap('#bb_bounty_confirm');
  expect(text('#profile_response_panel_contents')).toBe('Posted Close');
});

test.each<[string, object, string]>([
  ['without a message', { response: { txn: true } }, 'Close'],
  ["with only the player's record", { user: {} }, ''],
])("an answer to a slap %s isn't shown as a refusal", async (_what, answer, shown) => {
  await showPlayer(4);
  server.answers['do_punch_target/4'] = answer;
  await tap('#profile-punch-action');
  expect(text('#profile_response_panel_contents')).toBe(shown);
});

test('players without stamina for a slap can refill it', async () => {
  await showPlayer(4);
  server.answers['do_get_stamina_cost_and_boosts/'] = { cost: { cost: 10 }, oid: 'r8' } as never;
  server.answers['do_punch_target/4'] = { response: { txn: false, err_code: 'punch_stamina_error' } };
  await tap('#profile-punch-action');
  expect($('#inline_card_out_of_attribute')).toHaveLength(1);
});

test.each([
  [
    'is refused leaves the profile open',
    { response: { txn: false, msg: 'Wanted already.' } },
    true,
    'Wanted already. Continue',
  ],
  ['is possible opens its card', { response: { txn: true, bounty_list_label: 'Bounty List', cost: 60 } }, false, ''],
])('a bounty that %s', async (_how, answer, stays, words) => {
  await showPlayer(4);
  server.answers['do_add_to_hitlist_target/4/0'] = answer;
  await tap('#profile-bounty-action');
  expect([isOpen(), text('#attribute_response_panel_contents')]).toEqual([stays, words]);
  expect($('.bb_place_hit').length === 0).toBe(stays);
});

test('an ally is removed once the server agrees, and a closed profile stays closed', async () => {
  const ally = { profile: { ...YLVA, ally: true, hide_action: true } };
  server.answers['view_profile/4'] = ally;
  await showPlayer(4);
  const drop = async (answer: object | null) => {
    server.answers['drop_ally/4'] = answer as object;
    await tap('#profile-drop-action');
    await tap('#bb_drop_ally');
  };
  await drop({ txn: false, msg: 'They hold your boat.' });
  expect([actions().includes('drop'), text('#attribute_response_panel_contents')]).toEqual([
    true,
    'They hold your boat. Continue',
  ]);
  const notify = vi.spyOn(OrrinMobile.framework, 'notify');
  for (const answer of [{}, null, fails(502)]) {
    notify.mockClear();
    server.answers['view_profile/4'] = ally;
    await showPlayer(4);
    server.answers['view_profile/4'] = { profile: YLVA };
    await drop(answer);
    expect(actions()).toEqual([...AGAINST, ...STRANGER]);
    // The list of allies removes the row.
    expect(notify.mock.calls.filter(([event]) => event === 'ally_droppped')).toHaveLength(1);
  }
  notify.mockRestore();
  server.answers['view_profile/4'] = ally;
  await showPlayer(4);
  const answer = held({ txn: true });
  const done = drop(answer);
  await expect.poll(() => $('#bb_drop_ally.disabled').length).toBe(1);
  profileModal().closeProfileModal();
  answer.release();
  await done;
  expect(isOpen()).toBe(false);
});

test('a profile in the layer of a battle can be closed and opened again', async () => {
  $('#game_content').html('<div id="boss_profile_container" class="hide"></div>');
  const layer = $('#boss_profile_container');
  for (const _ of [1, 2]) {
    profileModal().showWithin('boss', { profile: YLVA });
    await tap('.inline-close');
    expect([isOpen(), layer.hasClass('hide')]).toEqual([false, true]);
  }
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});

test('the result of a bounty covers the screen until it is closed', async () => {
  const panel = screen('profile_response_panel_view', 'ProfileResponsePanelView');
  for (const close of [() => tap('#bounty_confirm_response_results button'), () => OrrinMobile.revertContext()]) {
    panel().renderFooter({ txn: true, msg: 'Posted', bonus_xp: '5', war_pts: 3, war_xp: 2 });
    expect(text('#bounty_confirm_response_results')).toBe('Posted +5 XP Bounty Blitz Bonus+2 XP+3 WP Continue');
    await close();
    expect($('#bounty_confirm_response_container')).toHaveLength(0);
  }
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});

test("the shared link contains the player's id, and a gift is only for this player", async () => {
  const share = vi.spyOn(OrrinMobile.framework, 'plugin').mockReturnValue(undefined as never);
  profileModal().setUser({ profile: { ...YLVA, hide_action: true, can_gift: true } });
  await tap('#profile_share_link');
  expect(share.mock.calls.at(-1)?.[2]).toMatchObject([{ url: expect.stringContaining('/profile/user/4/') }]);
  share.mockRestore();
  const chooser = screen('gifts_share_view', 'GiftsShareView');
  const choose = vi.spyOn(chooser(), 'reRenderShare').mockReturnValue();
  await tap('#profile-gift-action');
  profileModal().sendUserGift({ profile: { u_id: '7' } });
  expect(choose.mock.calls.map(([{ u_id }]) => u_id)).toEqual([4, 7]);
});
