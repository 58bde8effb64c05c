import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { serveChat } from '../../../testing/chat';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { type Call, recordScreens } from '../../../testing/screens';
import { fails, type GameServer, held, type Replies } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import type { ChatMessage } from '../chat';
import type { FooterView } from './footer-view';

let server: GameServer;
let footer: FooterView;

async function start(answers: Replies = {}): Promise<void> {
  server = await startGame({ answers: { 'do_load_mobile_chat/': {}, ...answers } });
  footer = OrrinMobile.framework.fetchView('footer') as FooterView;
}
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const says = (u_id: number, msg = `message ${u_id}`): ChatMessage => ({ u_id, name: `Player ${u_id}`, msg });
const history = (...ids: number[]) => footer.chatEvent('history', [ids.map((id) => says(id))]);
const shown = () =>
  $('#chat_footer_contents p')
    .get()
    .map((line) => Number($(line).text().match(/\d+$/)));
const isUp = () => !$('#chat_footer').is('.hide, .translate-y-35');

test('the strip shows the latest three messages, newest last', async () => {
  await start();
  history(1, 2);
  for (const [id, expected] of [
    [3, [1, 2, 3]],
    [4, [2, 3, 4]],
    [5, [3, 4, 5]],
  ] as const) {
    footer.chatEvent('chat_message', [says(id)]);
    await server.idle();
    expect(shown()).toEqual(expected);
  }
  footer.chatEvent('history', [[says(7), { ...says(8), flag: 1 }, says(9)]]);
  await server.idle();
  expect(shown()).toEqual([7, 9]);
  expect(server.requests.filter(({ path }) => path === 'do_load_mobile_chat/')).toHaveLength(1);
});

test('messages of muted players are left out', async () => {
  await start();
  const engine = OrrinMobile.framework.fetchObject('chat_engine');
  if (engine) engine.mutedUsersLocal = ['7', '8', '9', '10'];
  history(1, 2, 3, 4, 5, 6, 7, 8, 9, 10);
  footer.chatEvent('chat_message', [says(9)]);
  await server.idle();
  expect(shown()).toEqual([4, 5, 6]);
  history(8, 9);
  await server.idle();
  expect(shown()).toEqual([]);
});

test('names have the colour that the player bought, and markup in messages is removed', async () => {
  const colors = held({ mobile_shop_data: { 7: {}, 99: {} } });
  await start({ 'do_load_mobile_chat/': colors });
  const name = '<i>Odd</i>';
  footer.chatEvent('history', [[{ ...says(1, '<u onclick=alert(1)>hi</u><img src=x>'), name, chat_color: 7 }]]);
  // When the colours arrive, the latest messages are drawn.
  footer.chatEvent('chat_message', [{ ...says(2), chat_color: 99 }]);
  footer.chatEvent('chat_message', [{ ...says(3), chat_color: 8 }]);
  colors.release();
  await server.idle();
  expect(
    $('#chat_footer_contents b')
      .get()
      .map((sender) => sender.className),
  ).toEqual(['chat_store_color_yellow', '', '']);
  expect($('#chat_footer_contents p').first().text()).toBe('<i>Odd</i>: hi');
  expect($('#chat_footer_contents').find('i, u, img')).toHaveLength(0);
});

test('messages are shown even if the colours fail to load', async () => {
  await start({ 'do_load_mobile_chat/': fails(500) });
  const failed = vi.fn();
  OrrinMobile.framework.subscribe({ handleEvent: failed }, 'system');
  history(1);
  await server.idle();
  expect([shown(), failed.mock.calls]).toEqual([[1], []]);
});

test('the strip stays hidden until the player shows it again', async () => {
  await start();
  history(1);
  await server.idle();
  expect(isUp()).toBe(true);
  tap('#chat_footer_toggle');
  expect([isUp(), $('#page_wrapper').attr('class')]).toEqual([
    false,
    expect.stringContaining('chat-footer-no-padding'),
  ]);
  // The tab lights up for new messages.
  footer.chatEvent('chat_message', [says(2)]);
  await server.idle();
  expect([isUp(), $('#chat_footer_toggle').hasClass('highlight')]).toEqual([false, true]);
  footer.render();
  expect(isUp()).toBe(false);

  tap('#chat_footer_toggle');
  expect([isUp(), $('#chat_footer_toggle').hasClass('highlight')]).toEqual([true, false]);
  footer.render();
  await server.idle();
  expect([isUp(), shown()]).toEqual([true, [1, 2]]);
});

test('the strip of an empty room stays when the footer is drawn again', async () => {
  await start();
  history();
  footer.render();
  expect(isUp()).toBe(true);
});

test('the chat reconnects after a lost connection, unless the server or the player has closed it', async () => {
  const chat = serveChat();
  server = await startGame({ device: chat.device, answers: { 'do_load_mobile_chat/': {} } });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const breaks = async (reason: string) => {
    await server.idle();
    chat.socket().welcome();
    chat.socket().says('disconnect', reason);
  };
  await breaks('transport close');
  expect(chat.sockets).toHaveLength(1);
  vi.advanceTimersByTime(10_000);
  expect(chat.sockets).toHaveLength(2);
  await breaks('io server disconnect');
  vi.advanceTimersByTime(10_000);
  expect(chat.sockets).toHaveLength(2);

  OrrinMobile.qWakeChat();
  await breaks('transport close');
  OrrinMobile.appResigning();
  vi.advanceTimersByTime(10_000);
  expect(chat.sockets).toHaveLength(3);
});

test('beginners see no chat strip', async () => {
  await start();
  vi.spyOn(footer.model, 'isInFtue').mockReturnValue(true);
  history(1);
  await server.idle();
  expect([isUp(), $('#chat_footer_toggle').hasClass('hide')]).toEqual([false, true]);
  const asked = recordScreens(OrrinMobile.framework);
  footer.toggleChat();
  expect(asked).toEqual([['inline_card.render', 'modal', expect.stringContaining('locked until')]]);
  expect(isUp()).toBe(false);
});

test.each([
  [{ room: 'groups', group_id: 'g7' }, ['groups', 'g7']],
  [{ room: 'groups' }, ['groups', null]],
  [{ room: 'world', group_id: 'g7' }, ['world', null]],
  [{}, [false, null]],
] as const)('a tap on the strip opens the chat with %o', async (answer, place) => {
  await start({ 'do_load_mobile_chat/': { ...answer, chat_color_equipped: 4 } });
  const asked: Call[] = recordScreens(OrrinMobile.framework);
  tap('#chat_footer_contents');
  await server.idle();
  expect(asked).toContainEqual(['chat.render', ...place, expect.objectContaining({ chat_color_equipped: 4 })]);
});
