import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { boosts } from '../../application/navigation/screens';

let server: GameServer;
const reply = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  reply({ 'get_boost_count/': { boosts: '0', request_en: 'true', request_st: 'false', send_atk: true } });
});

async function open(tab?: 'send' | 'use'): Promise<void> {
  boosts().render(tab);
  await server.idle();
}
const isOpen = () => $('#social_modal_wrapper').length > 0;
const toast = () => text('.toast');
const live = () => texts('#boosts_content .button:not(:disabled, .hide)');

test('allowed boosts can be requested and offered once', async () => {
  await open();
  expect(live()).toEqual(['Ask for Boost', 'Send', 'Send', 'Send']);
  reply({ 'request_boost/1': fails(500) });
  await tap('.bb_request_energy');
  expect(live()).toHaveLength(4);
  reply({ 'request_boost/1': { txn: true }, 'send_attack_boost/': { txn: false }, 'get_boost_count/': { boosts: 2 } });
  await tap('.bb_request_energy');
  expect([toast(), text('.bb_request_energy'), live()]).toEqual([
    'Boost Requested',
    'Requested',
    ['Send', 'Send', 'Send'],
  ]);
  await tap('.bb_send_attacks');
  expect([toast(), live()]).toEqual([
    'Unable to Send a Berserker Boost to your Inner Circle',
    ['View Pending Boosts', 'Send', 'Send'],
  ]);
});

test('a received boost can be used, and stays with the reason if the server refuses', async () => {
  const received = {
    energy_boosts: [{ boost_id: '1', from_user_id: 5, name: 'Ada' }],
    attack_boosts: [{ u_id: 6, name: 'Bo' }],
    boosts_objects: { 1: { max_pending: 5 } },
  };
  reply({ 'load_boost_requests/': received, 'use_boost/1/5': { txn: false, msg: 'You are full.' } });
  await open('use');
  expect([text('.tabs > .chosen'), texts('#boosts_content h3')]).toEqual([
    'Use Boosts',
    ['Energy Boosts (1 Of 5 Max)', 'Ada', 'Stamina Boosts', 'Berserker Boosts', 'Bo'],
  ]);
  await tap('[data-type="1"]');
  expect([toast(), live()[0]]).toEqual(['You are full.', 'Use']);
  reply({ 'use_boost/attack/6': { result: false, value: 'Bo has gone.' } });
  await tap('[data-type="attack"]');
  expect(toast()).toBe('Bo has gone.');
  reply({
    'use_boost/1/5': { txn: true, type: '1' },
    'use_boost/attack/6': { result: true },
    'load_boost_requests/': { ...received, energy_boosts: [], has_energy_to: '1', energy_to: '90' },
  });
  await tap('[data-type="1"]');
  expect([toast(), text('.boost-used')]).toEqual(['Energy Boost used', 'Energy Boost used.Next Available In: 1:30']);
  await tap('[data-type="attack"]');
  expect(toast()).toBe('Berserker Boost used');
});

test.each([
  [{ txn: true }, 'Energy Boost used'],
  // An answer without a result isn't a success.
  [{ user: {} }, "You can't do that right now."],
])('using a boost shows a result even if the answer has no message: %j', async (answer, words) => {
  reply({
    'load_boost_requests/': { energy_boosts: [{ boost_id: 1, from_user_id: 5, name: 'Ada' }] },
    'use_boost/1/5': answer,
  });
  await open('use');
  await tap('[data-type="1"]');
  expect(toast()).toBe(words);
});

test('the notice about a lost answer lies above the window', async () => {
  reply({ 'load_boost_requests/': { attack_boosts: [{ u_id: 6, name: 'Bo' }] }, 'use_boost/attack/6': fails(500) });
  await open('use');
  await tap('[data-type="attack"]');
  // The panel slides up, which takes a moment.
  await expect
    .poll(() =>
      $(document.elementFromPoint(160, 540) ?? [])
        .closest('.panel')
        .text(),
    )
    .toContain('lost the connection');
});

test('the next boost can be used as soon as its countdown ends', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'setTimeout', 'Date'] });
  const boost = { boost_id: 2, from_user_id: 5, name: 'Ada' };
  reply({ 'load_boost_requests/': { stamina_boosts: [boost], has_stamina_to: true, stamina_to: 2 } });
  await open('use');
  expect($('.bb_use_boost').is('.disabled')).toBe(true);
  reply({ 'load_boost_requests/': { stamina_boosts: [boost], has_stamina_to: false, stamina_to: 0 } });
  await vi.advanceTimersByTimeAsync(3000);
  await server.idle();
  expect($('.bb_use_boost').is('.disabled')).toBe(false);
  vi.useRealTimers();
});

test('boosts go to the selected members of the inner circle', async () => {
  const circle = [{ u_id: 5, name: 'Ada' }, { u_id: 6, name: 'Bo', selected: 'true' }, { u_id: false }];
  reply({
    'get_top_allies/2': { top_alliance: circle },
    'send_boosts/2': { txn: false, sent: { 6: 'Bo had one.' } },
  });
  await open();
  await tap('.bb_send_stamina');
  expect([texts('#boost_targets h3'), text('.send_boosts_button .amount')]).toEqual([['Ada', 'Bo'], '1/50']);
  await tap('.send_boosts_button');
  expect([toast(), text('.send_boosts_button .amount')]).toEqual(['Bo had one.', '1/50']);
  reply({ 'send_boosts/2': { txn: true } });
  await tap('#select_all_inner_circle');
  await tap('.send_boosts_button');
  expect(server.requests.at(-1)?.data['target_ids[]']).toEqual(['6', '5']);
  expect([toast(), text('#boost_targets')]).toEqual([
    'Boosts Sent',
    'No Boost Eligible Norriks in your Clan Grow Clan',
  ]);
});

test.each([
  [{ top_alliance: [{ u_id: false }, { u_id: '0' }] }, 'You have no Norriks in your Inner Circle.'],
  [{ top_alliance: false }, 'No Boost Eligible Norriks in your Clan'],
  [fails(500), "The server can't be reached."],
])('the window says why no member can get a boost: %j', async (answer, words) => {
  reply({ 'get_top_allies/1': answer });
  await open();
  await tap('.bb_send_energy');
  expect(text('#boost_targets')).toContain(words);
  expect($('#select_all_inner_circle').is(':disabled')).toBe(true);
});

test('going back from the choice of players leads to the kinds of boosts', async () => {
  reply({ 'get_top_allies/1': {} });
  await open();
  await tap('.bb_send_energy');
  await OrrinMobile.revertContext();
  expect([isOpen(), $('#boost_choice').length, $('.bb_send_energy').length]).toEqual([true, 0, 1]);
  await OrrinMobile.revertContext();
  expect(isOpen()).toBe(false);
});

test('the window closes by its button and by going back, and opens again on the same tab', async () => {
  reply({ 'load_boost_requests/': {} });
  await open('use');
  for (const close of [() => tap('.boosts-window .alert-close'), () => OrrinMobile.revertContext()]) {
    await close();
    expect([isOpen(), OrrinMobile.getCurrentContext()]).toEqual([false, 'home_view']);
    await open();
    expect([isOpen(), text('.tabs > .chosen')]).toEqual([true, 'Use Boosts']);
  }
  expect(requestedPaths().filter((path) => path === 'load_home_new/')).toHaveLength(1);
});
