import { expect, test, vi } from 'vitest';
import { chatMessage, openChat, startChat } from '../../../testing/chat';
import { tap, text, texts } from '../../../testing/player';
import { breaksConnection, held, idle, type Replies, requestedPaths } from '../../../testing/server';
import { player } from '../../application';
import { chat } from '../../application/navigation/screens';

const SHOP = {
  chat_owned_colors: [1, 1000],
  chat_color_equipped: '1',
  mobile_shop_data: {
    1: {},
    2: { cost: 5 },
    10: { cost: 5 },
    100: { cost: 15 },
    111: { cost: '15' },
    1000: { name: 'Gold' },
    1002: {},
  },
  user_expiring_chat_colors: [
    { id: '1000', message: 'Two days left' },
    { id: 1, message: 'Never' },
  ],
};
const PATH = 'do_purchase_chat_store_color/chat_color_purchase/2';

/** Opens the shop from the guild's room, which hasn't loaded any colours. */
async function open(answers?: Replies) {
  const chat = await startChat({ 'do_load_mobile_chat/': SHOP, ...answers });
  player().set({ name: 'Kari', offer_num: 3 });
  await openChat('faction');
  await tap('#shop');
  return chat;
}
const rows = () => texts('#chat_colors li');

test('seasonal colours come first, and special ones are listed for their owners only', async () => {
  const { heard } = await open();
  expect(rows()).toEqual([
    'Gold Two days left Equip',
    'Kari 15 FP',
    'Kari 15 FP',
    'Kari Equipped',
    'Kari 5 FP',
    'Kari 5 FP',
  ]);
  expect(heard()).toContainEqual(['shop']);
});

test('two quick taps buy a colour once, and the next tap equips it', async () => {
  const bought = held({ updated_color_array: [1, 2] });
  await open({ [PATH]: bought, 'do_equip_chat_color/2': { equipped_color: 2 } });
  tap('[data-id="2"]');
  tap('[data-id="2"]');
  bought.release();
  await tap('[data-id="2"]');
  expect(requestedPaths().filter((path) => path === PATH)).toHaveLength(1);
  expect(rows().slice(-3)).toEqual(['Kari Equipped', 'Kari Equip', 'Kari 5 FP']);
  await tap('[data-id="2"]');
  expect(rows().slice(-3)).toEqual(['Kari Equip', 'Kari Equipped', 'Kari 5 FP']);
});

test('a bought colour is listed as owned even if the answer got lost because the connection broke', async () => {
  const owned = [1];
  const lost = breaksConnection();
  const shop = () => ({ ...SHOP, chat_owned_colors: owned });
  await open({ [PATH]: lost, 'refresh_user/': {}, 'do_load_mobile_chat/': shop });
  owned.push(2);
  await tap('[data-id="2"]');
  await lost.reconnect();
  expect(rows().slice(-3)).toEqual(['Kari Equipped', 'Kari Equip', 'Kari 5 FP']);
});

test('a colour counts as bought when the player has left the shop before the answer', async () => {
  const bought = held({ updated_color_array: [1, 2] });
  await open({ [PATH]: bought });
  tap('[data-id="2"]');
  await vi.waitFor(() => expect(requestedPaths()).toContain(PATH));
  chat().render('job');
  bought.release();
  await idle();
  await tap('#shop');
  expect(rows().slice(-2)).toEqual(['Kari Equip', 'Kari 5 FP']);
});

test.each([
  ['too few points', 3, { error_message: 'No.' }, 'NOT ENOUGH FP!'],
  ['another reason', 30, { error_message: 'You have that one already.' }, 'You have that one already.'],
  ['a closed shop', 30, { chat_shop_closed: true }, 'Shop is Closed.'],
])('a refusal because of %s shows the reason and changes nothing', async (_why, offer_num, answer, words) => {
  await open({ [PATH]: answer });
  player().set({ offer_num });
  const before = rows();
  await tap('[data-id="2"]');
  expect([rows(), text('#attribute_response_panel_contents')]).toEqual([before, expect.stringContaining(words)]);
});

test('names in the chat have their colours', async () => {
  const { says } = await open();
  await openChat('job');
  says('history', [chatMessage('hi', { chat_color: 2 }), chatMessage('ho', { chat_color: 'constructor' })], 0);
  expect(document.querySelectorAll('#chat_messages .chat_store_color_grey')).toHaveLength(1);
});
