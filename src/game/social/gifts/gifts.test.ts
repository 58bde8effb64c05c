import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { gifts, screen } from '../../application/navigation/screens';
import type { ReceivedGift } from './answers';

const chooser = screen('gifts_share_view', 'GiftsShareView');

let server: GameServer;
const reply = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
beforeEach(async () => {
  server = await startGame({ answers: { 'refresh_user/': {} } });
  reply({ 'view_gift_send/': CATALOGUE, 'get_wishlist/': { wishlist: [{ id: 'net', name: 'Net' }] } });
});

const gift = (id: number, more: Partial<ReceivedGift> = {}): ReceivedGift => ({
  id,
  name: 'Ada',
  sender_id: id + 10,
  inventory_id: 'axe',
  item_name: 'Axe',
  ...more,
});
const CATALOGUE = {
  tiers: [
    { id: 1, title: 'Harbour', first: true, gifts: [{ id: 'net', name: 'Net' }] },
    { id: 2, title: 'Forge', gifts: [{ id: 'amber', name: 'Amber', locked: '1' }] },
  ],
};

async function open(tab?: 'share' | 'wishlist'): Promise<void> {
  gifts().render(tab);
  await server.idle();
  server.requests.length = 0;
}
const badge = () => text('#gift_pending_badge:not(.hide)');
const buttons = (row: string) => texts(`${row} .button:not(.disabled)`);
const row = (id: number) => text(`#container_${id} > div:first-of-type`);
const context = () => OrrinMobile.getCurrentContext();
const toast = () => text('.toast');

test('the player can answer several gifts at once, and each row shows its own result', async () => {
  reply({ 'get_gifts/': { gifts: [gift(1), gift(2), gift(3, { accepted: '1', can_gift: 1 })], pending_gifts: '2' } });
  await open();
  const first = held({ response: { txn: true, can_gift: true, msg: 'Yours <b>now</b>.' } });
  reply({
    'do_accept_gift/11/axe': first,
    'do_ignore_gift/12/axe': { response: { txn: true } },
    'do_send_dynamic_gift/13': { txn: false, msg: 'Not today.', can_gift: true },
  });
  tap('#container_1 .bb_accept_gift');
  tap('#container_2 .bb_ignore_gift');
  expect([buttons('#container_1'), buttons('#container_3')]).toEqual([[], ['Send Back']]);
  first.release();
  await server.idle();
  expect([row(1), row(2), badge()]).toEqual(['Gift Received! Yours <b>now</b>.', 'Gift Ignored Gift Ignored', '']);

  await tap('#container_3 .bb_send_back_gift');
  expect([toast(), buttons('#container_3')]).toEqual(['Not today.', ['Send Back']]);
  reply({ 'do_send_dynamic_gift/13': { txn: false } });
  await tap('#container_3 .bb_send_back_gift');
  expect([toast(), buttons('#container_3')]).toEqual(['Unable to Send Gift(s)', []]);
});

test.each([
  [{ response: { txn: false, msg: 'Your chest is full.' } }, 'Your chest is full.'],
  [{}, 'Error, Try Again'],
])('a gift stays pending if accepting it fails: %j', async (answer, words) => {
  reply({ 'get_gifts/': { gifts: [gift(1)], pending_gifts: 1 }, 'do_accept_gift/11/axe': answer });
  reply({ do_accept_gift_all: answer });
  await open();
  for (const button of ['.bb_accept_gift', '.accept_all_gifts']) {
    await tap(button);
    expect([toast(), badge(), buttons('#container_1')]).toEqual([words, '1', ['Accept', 'Ignore']]);
  }
});

test('after a lost answer the list shows whether the gift was accepted', async () => {
  reply({ 'get_gifts/': { gifts: [gift(1)], pending_gifts: 1 }, 'do_accept_gift/11/axe': fails(500) });
  await open();
  reply({ 'get_gifts/': { gifts: [gift(1, { accepted: true })], pending_gifts: 0 } });
  await tap('.bb_accept_gift');
  expect([badge(), row(1)]).toEqual(['', 'Gift Received! You have received the Axe']);
});

test('"Accept All" leaves gifts without room, and the player can send gifts back to all', async () => {
  reply({ 'get_gifts/': { gifts: [gift(1), gift(2), gift(3)], pending_gifts: 3 } });
  await open();
  reply({
    do_accept_gift_all: { response: { txn: true, msg: 'One is <b>yours</b>.' } },
    'get_gifts/': { gifts: [gift(1), gift(2, { accepted: true })], pending_gifts: 1 },
    send_all_gifts: {
      gifts: { 12: { user_id: 12, gift_name: 'Net' }, 13: { user_id: 13, msg: 'Had one.', error: true } },
    },
  });
  await tap('.accept_all_gifts');
  expect([texts('#gifts_content li > div:first-of-type'), badge()]).toEqual([
    ['Pending Gift Ada has sent you the Axe'],
    '1',
  ]);
  expect([text('#gifts_action_content'), $('.gifts-summary .slot').length]).toEqual([
    'x2 One is yours. Send Back To All',
    1,
  ]);
  await tap('.send_all_gifts');
  expect(texts('#gifts_content li > div:first-of-type')).toEqual([
    'Sent Gift You have sent the Net to 1 of your friends!',
    'Unable to Send Gift(s) Had one.',
  ]);
  await tap('.send_more_gifts');
  expect(context()).toBe('gifts_share_view');
});

test('a late list of gifts does not replace the result of sending gifts back', async () => {
  reply({ 'get_gifts/': { gifts: [gift(1)], pending_gifts: 1 } });
  await open();
  const late = held({ gifts: [gift(2)], pending_gifts: 1 });
  reply({ 'get_gifts/': late, do_accept_gift_all: { response: { txn: true } }, send_all_gifts: { gifts: [] } });
  tap('.accept_all_gifts');
  await vi.waitFor(() => expect($('.send_all_gifts')).toHaveLength(1));
  tap('.send_all_gifts');
  await vi.waitFor(() => expect($('.send_more_gifts')).toHaveLength(1));
  late.release();
  await server.idle();
  expect([text('#gifts_action_content'), text('#gifts_content'), badge()]).toEqual([
    "You've thanked everyone today. Send More",
    '',
    '1',
  ]);
});

test.each([{}, { gifts: null }, []])('an empty list of gifts (%j) has a button to send one', async (answer) => {
  reply({ 'get_gifts/': answer });
  await open();
  await tap('.send_more_gifts');
  expect(context()).toBe('gifts_share_view');
});

test('gifts with missing fields are still listed', async () => {
  reply({ 'get_gifts/': { gifts: [{ id: 1 }] }, 'view_gift_send/': {} });
  await open();
  expect(row(1)).toBe('Pending Gift has sent you the');
  await tap('.show-share');
  expect(text('#gifts_content')).toBe('You have nothing to give away today.');
});

test('a tab that fails to load leaves the previous one open', async () => {
  reply({ 'get_gifts/': fails(500) });
  await open('share');
  await tap('.show-received');
  expect([context(), text('.tabs > .chosen'), $('.share_gift').length]).toEqual(['gifts_share_view', 'SHARE', 1]);
});

test('the wishlist always has five places', async () => {
  await open('wishlist');
  expect(texts('.wish h3')).toEqual(['Net', ...Array(4).fill('Empty Slot')]);
  reply({ 'get_wishlist/': { wishlist: Array(7).fill({ id: 'axe', name: 'Axe' }) } });
  await open('wishlist');
  expect(texts('.wish h3')).toEqual(Array(5).fill('Axe'));
});

test('a tapped gift fills the chosen place of the wishlist, until the player opens another tab', async () => {
  reply({ 'swap_wishlist_item/net/2': { txn: false, msg: 'You have that.' }, 'load_gift_support_squad/1/alias': {} });
  await open('wishlist');
  await tap('[data-place="2"]');
  await tap('.share_gift');
  expect(text('#attribute_response_panel_contents')).toBe('You have that. Continue');
  OrrinMobile.revertContext();
  reply({ 'swap_wishlist_item/net/2': {} });
  await tap('.share_gift');
  expect($('.wish')).toHaveLength(5);

  await tap('[data-place="2"]');
  OrrinMobile.revertContext();
  await server.idle();
  expect([context(), $('.wish').length]).toEqual(['gifts_wishlist_view', 5]);
  await tap('[data-place="2"]');
  await tap('.show-share');
  await tap('.share_gift');
  expect(context()).toBe('friend_inviter_active_view');
});

test('after a lost answer the wishlist shows whether the wish was changed', async () => {
  await open('wishlist');
  await tap('[data-place="0"]');
  reply({ 'swap_wishlist_item/net/0': fails(500), 'get_wishlist/': { wishlist: [{ id: 'amber', name: 'Amber' }] } });
  await tap('.share_gift');
  expect(texts('.wish h3')[0]).toBe('Amber');
});

test('a gift for one player can be sent again after a lost answer, and leads back to the former screen', async () => {
  reply({ 'view_gift_send/': { ...CATALOGUE, show_wishlist: 1, wishlist: [{ id: 'a/b', name: 'Wish' }] } });
  const path = 'send_single_gift/a%2Fb/7';
  const outcomes = [
    [{ txn: true }, 'Gift Sent!'],
    [{ txn: false, msg: 'Had one.' }, 'Had one.'],
    [{}, 'Unable to Send Gift(s)'],
  ] as const;
  for (const [answer, words] of outcomes) {
    reply({ [path]: fails(500) });
    chooser().reRenderShare({ single_share_modal: true, u_id: 7 });
    await server.idle();
    expect(texts('details[open] .share_gift h3')).toEqual(['Wish', 'Net']);
    await tap('.share_gift');
    expect(context()).toBe('share_gift_modal_view');
    reply({ [path]: answer });
    await tap('.share_gift');
    expect([toast(), context()]).toEqual([words, 'home_view']);
  }
  expect(requestedPaths().filter((sent) => sent === path)).toHaveLength(6);
});
