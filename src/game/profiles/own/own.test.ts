import $ from 'jquery';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held } from '../../../testing/server';
import { OrrinMobile, player, Router } from '../../application';
import { profile, trophies } from '../../application/navigation/screens';
import type { OwnProfileAnswer, VanityAnswer } from '../answers';

const PROFILE: OwnProfileAnswer = { profile: { desc: 'Level 27 Warrior', acct_age: 'Afloat for 214 days', cnt: '14' } };

let server: GameServer;
beforeEach(async () => {
  server = await startGame({
    answers: {
      'load_profile_view/profile': PROFILE,
      'load_profile_view/vanity': { ...PROFILE, avatars: [] },
      'load_profile_view/stats': PROFILE,
      'refresh_user/': {},
    },
  });
  player().set({ name: 'Aslak', psrc: '/aslak.png', skl: 0 });
});

const tabs = () => texts('.profile-tab-button');
const chosen = () => text('.profile-tab-button.chosen');

test('tabs keep their order, and if the chosen tab disappears, the previous one stays open', async () => {
  const offers = { profile_stats_tab: { show_stats: 1 }, profile_vanity_tab: { show_vanity: '1', has_new_vanity: 0 } };
  Router.redirect({ ...PROFILE, ...offers });
  expect([tabs(), chosen()]).toEqual([['Profile', 'Stats', 'Customize'], 'Profile']);
  await tap('[data-tab="stats"]');
  expect([chosen(), OrrinMobile.getCurrentContext()]).toEqual(['Stats', 'profile_stats_sub_view']);
  server.answers['load_profile_view/vanity'] = { ...PROFILE, profile_vanity_tab: { show_vanity: false } };
  await tap('[data-tab="vanity"]');
  expect([tabs(), chosen()]).toEqual([['Profile', 'Stats'], 'Stats']);
});

test('after another login the profile only shows the tabs of the new player', async () => {
  Router.redirect({ ...PROFILE, profile_stats_tab: { show_stats: true }, profile_vanity_tab: { show_vanity: true } });
  await tap('[data-tab="vanity"]');
  OrrinMobile.framework.notify('user_authenticated', 'app');
  await server.idle();
  Router.redirect(PROFILE);
  expect([tabs(), text('#profile_content')]).toEqual([[], expect.stringContaining('Level 27 Warrior')]);
});

test("a tab that can't be loaded leaves the current one open", async () => {
  Router.redirect({ ...PROFILE, profile_stats_tab: { show_stats: true } });
  for (const answer of [fails(500), { msg: 'Not today' }]) {
    server.answers['load_profile_view/stats'] = answer;
    await tap('[data-tab="stats"]');
    expect([chosen(), OrrinMobile.getCurrentContext()]).toEqual(['Profile', 'profile_account_sub_view']);
  }
  expect(text('#attribute_response_panel_contents')).toContain('Not today');
});

test.each([
  [0, false, '0'],
  [5, true, '5'],
  [120, true, '99+'],
])('with %i skill points the upgrade button is visible: %s', (skl, offered, badge) => {
  Router.redirect(PROFILE);
  player().set({ skl });
  expect(!$('#profile_skill_button_container').hasClass('hide')).toBe(offered);
  expect(text('#profile_skill_points_badge')).toBe(badge);
});

test('a tap on a trophy selects it for swapping, and a tap on an empty place selects nothing', () => {
  const edit = vi.spyOn(trophies(), 'loadTrophyCase').mockReturnValue();
  Router.redirect({ ...PROFILE, trophy_case: [{ ach_id: '7', image_url: '/cup.png', title: 'Cup' }, null] });
  for (const place of $('.trophy-case-item-container')) place.click();
  expect(edit.mock.calls).toEqual([
    [7, false],
    [false, false],
  ]);
});

// --- the name

const toast = () => text('.toast');
const rename = async (name: string) => {
  $('#name_change_val').val(name);
  await tap('#bb_change_name');
};

test('refused names can be corrected, and an accepted one appears on the profile', async () => {
  server.answers['can_change_name/'] = { cost: 10 };
  Router.redirect(PROFILE);
  await tap('#bb_profile_name');
  for (const [answer, reason] of [
    [{ txn: false, msg: 'Taken.' }, 'Taken.'],
    [{ txn: false, invalid_name: 1 }, 'That is not an acceptable name'],
    [{ invalid_name: 'Odin' }, 'That is not an acceptable name'],
  ] as const) {
    server.answers['change_name/'] = answer;
    await rename('Ylva');
    expect([toast(), $('#name_change_val').val()]).toEqual([reason, 'Ylva']);
  }
  server.answers['change_name/'] = { txn: true, msg: 'Welcome.', user: { name: 'Gudrid' } };
  await rename('Gudrid');
  expect([text('#profile_content h2'), text('#inline_card_container')]).toEqual(['Gudrid', 'Welcome.']);
});

test('a new name is shown as it was typed if the server adds no text', async () => {
  Object.assign(server.answers, { 'can_change_name/': { cost: 10 }, 'change_name/': { txn: true } });
  Router.redirect(PROFILE);
  await tap('#bb_profile_name');
  await rename('<i>Ida</i>');
  expect(text('#inline_card_container')).toBe('<i>Ida</i>');
});

test('after a lost answer the name is reloaded and the card with the outdated price closes', async () => {
  Object.assign(server.answers, {
    'can_change_name/': { msg: 'The first is free.' },
    'change_name/': fails(502),
    'refresh_user/': { user: { name: 'Gudrid' } },
  });
  Router.redirect(PROFILE);
  await tap('#bb_profile_name');
  await rename('Gudrid');
  expect([text('#profile_content h2'), $('#inline_card_container').length]).toEqual(['Gudrid', 0]);
});

// --- Elite Chieftains

const RAGNA = { r_id: 3, pos: 0, name: 'Ragna', title: 'Elite Purse', timer: true, toggle: 1, time: '3600' };
const YLVA = { r_id: 4, pos: 1, name: 'Ylva', title: 'Elite Ship', timer: true, toggle: 1, time: 60 };
const FREE = { pos: 1, title: 'Elite Ship', desc: 'Free' };

test("switching a chieftain off doesn't restart the countdown, and a refusal changes nothing", async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  Router.redirect({ profile: { contracts: { data: [RAGNA, FREE] } } });
  const left = () => [3, 4].map((id) => text(`#profile_contract_timer_${id}`));
  expect([text('#bb_profile_contracts'), left()]).toEqual(['Elite Chieftains1/2', ['1:00:00', '']]);

  const turn = async (answer: object) => {
    server.answers['do_toggle_contract/0'] = answer;
    await tap('.bb_toggle_contract_status');
    await tap('#bb_toggle_contract_panel');
    return texts('.contract.off h3');
  };
  expect(await turn({ msg: 'Nobody stands there.' })).toEqual([]);
  expect(text('#attribute_response_panel_contents')).toContain('Nobody stands there.');
  const { time: _, ...known } = RAGNA;
  expect(await turn({ data: [{ ...known, disabled: true }, YLVA] })).toEqual(['Ragna']);
  expect([left(), $('#panel_contents').length]).toEqual([['1:00:00', '1:00'], 0]);
});

test("the server's number of places is kept after a chieftain is switched off", async () => {
  Router.redirect({ profile: { contracts: { size: { filled: 3, total: '20' }, data: [RAGNA, FREE] } } });
  server.answers['do_toggle_contract/0'] = { data: [{ ...RAGNA, disabled: 1 }, FREE] };
  await tap('.bb_toggle_contract_status');
  await tap('#bb_toggle_contract_panel');
  expect([texts('.contract.off h3'), text('#profile_contracts_count')]).toEqual([['Ragna'], '3/20']);
});

test.each([
  [{ response: { txn: true, msg: 'Somebody comes.' } }, 'Somebody comes.'],
  [{ response: { txn: false, msg: 'They heard you.' } }, 'They heard you.'],
  // An answer without a clear yes is a refusal.
  [{ user: {} }, "You can't do that right now."],
])('the result of calling for chieftains is shown: %j', async (answer, msg) => {
  server.answers['do_contract_request_help/'] = answer;
  Router.redirect({ profile: { contracts: { data: [FREE] } } });
  await tap('#profile_publish_contracts');
  expect(toast()).toBe(msg);
});

// --- the inventory

test('the window closes with its button, the back button and the page', async () => {
  server.answers['load_arming_data/weapon'] = {
    data: [{ id: 1, name: 'Axe', src: '/axe.png', att: 4, def: 0, count: 2 }],
  };
  const ways = [
    () => tap('.modal_close_button'),
    () => OrrinMobile.revertContext(),
    () => Router.redirect({ quests: [] }),
  ];
  for (const leave of ways) {
    Router.redirect(PROFILE);
    await tap('[data-type="weapon"]');
    expect(text('#profile_modal_wrapper')).toBe('Weapons Axe x2 4');
    const context = OrrinMobile.getCurrentContext();
    await leave();
    expect($('#profile_modal_wrapper')).toHaveLength(0);
    if (leave !== ways[2]) expect(OrrinMobile.getCurrentContext()).toBe(context);
  }
});

// --- vanity items

const HOOD = { id: 1, type: '4', name: 'Hood', asset: '/hood.png' };
const COAL = { id: 9, type: 1, name: 'Coals', asset: '/coals.png', show_char_image: true };
const BADGE = { id: 1, type: 3, name: 'Winter', asset: '/winter.png' };
const WARDROBE: VanityAnswer = {
  ...PROFILE,
  profile_vanity_tab: { show_vanity: true },
  avatars: [HOOD],
  badges: [BADGE],
  borders: [COAL],
  overlays: [],
};

test('an equipped item appears at once on the profile, in the header and in the previews', async () => {
  profile().loadVanity(WARDROBE);
  const pictures = (selector: string) =>
    $(selector)
      .get()
      .map((image) => image.getAttribute('src'));
  server.answers['equip_vanity_item/1'] = {
    txn: true,
    updated_items: [{ ...HOOD, equipped: true }],
    user: { vanity_data: { avatar: [{ asset: '/hood.png' }] } },
  };
  await tap('#vanity_row_4_1 .bb_equip_vanity');
  expect(pictures('#profile_image_wrapper img')).toEqual(['/aslak.png', '/hood.png']);
  expect(pictures('.user-skill-action img')).toContain('/hood.png');
  expect(pictures('#vanity_row_1_9 img')).toEqual(['/aslak.png', '/hood.png', '/coals.png']);
  expect(pictures('#vanity_row_3_1 img')).toEqual(['/winter.png']);

  server.answers['load_profile_view/vanity'] = { ...WARDROBE, avatars: [{ ...HOOD, equipped: 1 }] };
  server.answers['unequip_vanity_item/1'] = { txn: false, msg: 'It has grown on you.' };
  await tap('.bb_unequip_vanity');
  expect([text('#attribute_response_panel_contents'), $('.bb_unequip_vanity').length]).toEqual([
    'It has grown on you. Continue',
    1,
  ]);
});

test.each([
  ['1', ['View Battle Pass Rewards', 'Cancel']],
  [false, ['Cancel']],
])('an empty list of items explains how to earn them (battle pass: %s)', async (battle_pass_enabled, buttons) => {
  const { badges: _, ...offered } = WARDROBE;
  const answer: VanityAnswer = { ...offered, battle_pass_enabled };
  profile().loadVanity(answer);
  expect(texts('#profile_sub_view_wrapper summary')).toEqual(['Avatars', 'Borders', 'Overlays']);
  await tap('.bb_empty_row');
  expect(texts('#vanity_info_panel_contents button')).toEqual(buttons);
});

test('an item that is equipped after the player has left still appears in the header', async () => {
  profile().loadVanity(WARDROBE);
  const answer = held({ txn: true, user: { vanity_data: { avatar: [{ asset: '/hood.png' }] } } });
  server.answers['equip_vanity_item/1'] = answer;
  $('.bb_equip_vanity').trigger('click');
  Router.redirect({ quests: [] });
  answer.release();
  await expect.poll(() => $('.user-skill-action img[src="/hood.png"]').length).toBe(1);
  expect($('#quest_collection')).toHaveLength(1);
});

// --- the sister game

test('rewards from the sister game can be collected once, and friends invited', async () => {
  server.answers['get_kv_reward_data/'] = {
    stats: { kills: 3 },
    friends: { list: [{ u_id: 4, name: 'Ylva' }] },
    reward: { can_collect: true, list: [{ name: 'Ring', qty: 1, points: 5 }] },
  };
  server.answers['collect_kv_reward/'] = { msg: 'It still fits.' };
  server.answers['add_kv_friend/4'] = { txn: true };
  Router.redirect(PROFILE);
  profile().spawnOGModal();
  await server.idle();
  await tap('.bb_kv_invite_friend');
  await tap('[data-category="rewards"]');
  expect(text('.sister-game-modal-content-wrapper:not(.hide)')).toContain('Ring');
  await tap('.sister-game-collect-button');
  expect([text('.sister-game-modal-rewards-footer'), $('.bb_kv_invite_friend').length]).toEqual(['It still fits.', 0]);
  await tap('#inline_card_container .alert-close');
  // The page below reacts to taps again.
  server.answers['load_arming_data/soldier'] = { data: [] };
  await tap('[data-type="soldier"]');
  expect(text('#profile_modal_contents')).toBe('No Inventory Items of this Type');
});
