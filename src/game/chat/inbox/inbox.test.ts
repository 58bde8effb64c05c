import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { serveChat } from '../../../testing/chat';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, idle, requestedPaths } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { chat } from '../../application/navigation/screens';
import { chatEngine } from '../screens';
import type { InboxMessage, SupportTicket } from './answers';

const ME = 1001;
const YLVA = { u_id: 7, name: 'Ylva' };
const RESPONSES = { Greetings: ['Good winds!', 'Well met.'], Soup: { hot: 'Hot', cold: 'Cold' } };

let server: GameServer;
beforeEach(async () => {
  server = await startGame({
    device: serveChat().device,
    answers: {
      'set_chat_room_pref/world': {},
      'get_clan_messages/': { msgs: [] },
      'get_public_messages/': { msgs: [], responses: RESPONSES },
      'get_message_conversation/7/squad': { ...YLVA, fu_id: 7, raw_ts: 50, ts: 100, msgs: [] },
      'get_message_conversation/7/public/1': { ...YLVA, fu_id: 7, msgs: [], responses: RESPONSES },
    },
  });
  player().set({ u_id: ME, name: 'Kari' });
});
afterEach(() => chatEngine().disconnect());

const letter = (msg: InboxMessage['msg'], more: Partial<InboxMessage> = {}): InboxMessage => ({
  fu_id: 7,
  raw_ts: 60,
  ts: '2h',
  msg,
  user: { profile: { name: 'Ylva' } },
  ...more,
});
const own = (msg: string, more?: Partial<InboxMessage>) => letter(msg, { fu_id: ME, tu_id: 7, ...more });
const words = () => texts('.letter .words');
const field = () => $('#messageInput').val();
const title = () => text('.title-bar > h1:first');
/** Waits for one task, but not for answers. */
const aMoment = () => new Promise((resolve) => setTimeout(resolve));
const sent = () => server.requests.filter(({ path }) => path.startsWith('send_')).map(({ data }) => data.message);

async function open(inbox?: 'admin') {
  chat().renderMessages(inbox);
  await idle();
}
async function compose(write: 'renderPublicMessageComposer' | 'renderPrivateMessageComposer') {
  chat()[write](YLVA);
  await idle();
}
function write(said: string) {
  $('#messageInput').val(said).trigger('input');
  return tap('#bb_send_message');
}
async function choose(...replies: string[]) {
  for (const idx of replies) $('#public_responses').val(idx).trigger('change');
}

test("the tabs count new letters and open the player's inboxes", async () => {
  player().set({ notifications: { squad_message_count: 2, public_message_count: '1' } });
  await open();
  expect([title(), texts('#letter_tabs > a')]).toEqual(['Messages', ['Clan (2)', 'Public (1)']]);
  expect(text('#message_content')).toContain('View any profile and select Message to send a PM! My Clan');
  player().set({ has_admin: true, admin_message_count: 3, notifications: { squad_message_count: 2 } });
  await tap('#message_view_public');
  expect(texts('#letter_tabs > a')).toEqual(['Clan (0)', 'Public (0)', 'Admin (3)']);
  expect([text('#letter_tabs > .chosen'), text('#message_content')]).toEqual([
    'Public (0)',
    expect.stringContaining('No Messages World Chat'),
  ]);
  server.answers['get_admin_messages/'] = {};
  await tap('#message_view_admin');
  expect(text('#message_content')).toBe('No Messages');
});

const BOSS = { name: 'Old Smoke', path: '/boss/view/7/12/1700' };
const MARKUP = '<img src=x onerror="window.harmed=1">';
test.each<[InboxMessage['msg'], Partial<InboxMessage>, string, string]>([
  [`${MARKUP} & co`, {}, `${MARKUP} & co`, ''],
  [`${MARKUP} https://a.test/x?y=1, now!`, { parsed: BOSS }, `${MARKUP} Old Smoke, now!`, '.bb_chat_join_boss_battle'],
  ['https://a.test/x', { parsed: BOSS, stripped: 1 }, 'Old Smoke', '.bb_chat_join_boss_battle'],
  [{ link: 'boss/view/7/12/1700', txt: `${MARKUP}` }, {}, MARKUP, '.bb_shared_link'],
  [
    { base_string: `${MARKUP} see %1`, link_count: 1, one: { stub: '%1', link: 'home', txt: 'this' } },
    { parsed: BOSS },
    `${MARKUP} see this`,
    '.bb_shared_link',
  ],
  [null as never, {}, '', ''],
])('in the letter %j only the link into the game is markup', async (msg, more, seen, link) => {
  server.answers['get_clan_messages/'] = { msgs: [letter(msg, more)] };
  await open();
  expect(words()).toEqual([seen]);
  expect($('.words img, .words a').length).toBe(link ? 1 : 0);
  expect($(`.words ${link || 'p'}`)).toHaveLength(link ? 1 : 0);
});

test('a conversation ends with the latest letter, and going back leads to the inbox', async () => {
  server.answers['get_clan_messages/'] = { msgs: [letter('two'), letter('one')] };
  server.answers['get_message_conversation/7/squad'] = {
    fu_id: 7,
    name: 'Ylva the Red',
    msgs: [own('b'), letter('a')],
  };
  await open();
  expect(words()).toEqual(['two', 'one']);
  await tap('.bb-message-reply');
  expect([title(), words(), texts('.letter h3')]).toEqual(['Ylva the Red', ['a', 'b'], ['Ylva', 'Kari']]);
  await tap('#chat_back_button');
  expect([title(), words()]).toEqual(['Messages', ['two', 'one']]);
  await tap('#chat_back_button');
  expect($('#chat_modal_wrapper')).toHaveLength(0);

  await compose('renderPrivateMessageComposer');
  await tap('#chat_back_button');
  expect([title(), OrrinMobile.getCurrentContext()]).toEqual(['Chat', 'chat_view']);
});

/** Sends two letters. The server holds back its answer to the first, so the second has to wait. */
async function sendTwo() {
  const first = held({ txn: true });
  server.answers.send_message = first;
  await compose('renderPrivateMessageComposer');
  for (const letter of ['one', 'two']) {
    write(letter);
    await aMoment();
  }
  return first;
}

test('letters are sent one after the other, and a refused one returns to the field', async () => {
  const first = await sendTwo();
  expect([words(), $('.sealed').length, field()]).toEqual([['one', 'two'], 0, '']);
  expect([sent(), document.activeElement?.id]).toEqual([['one'], 'messageInput']);
  $('#messageInput').val('three').trigger('input');
  server.answers.send_message = { txn: false, msg: 'The ravens are asleep.' };
  first.release();
  await idle();
  expect([sent(), words(), texts('.sealed .words')]).toEqual([['one', 'two'], ['one'], ['one']]);
  expect([field(), text('.refusal')]).toEqual(['two three', 'The ravens are asleep.']);
  expect(server.requests.at(-1)?.data).toMatchObject({ old_ts: '50', msg_type: 'squad', to_user_id: '7' });
});

test('a waiting letter is not sent after another player has signed in', async () => {
  const first = await sendTwo();
  player().set({ u_id: 1002 });
  first.release();
  await idle();
  expect(sent()).toEqual(['one']);
  await compose('renderPrivateMessageComposer');
  expect(field()).toBe('');
  player().set({ u_id: ME });
  await compose('renderPrivateMessageComposer');
  expect(field()).toBe('two');
});

test('after a lost answer, the conversation shows whether the letter has arrived', async () => {
  server.answers.send_message = fails(500);
  await compose('renderPrivateMessageComposer');
  const talk = 'get_message_conversation/7/squad';
  // The conversation lists "gone", too, but that one is older.
  server.answers[talk] = { fu_id: 7, ts: 100, msgs: [own('here', { raw_ts: 101 }), own('gone', { raw_ts: 99 })] };
  await write('here');
  expect([texts('.sealed .words'), field()]).toEqual([['here'], '']);
  await write('gone');
  expect([words(), field(), text('.refusal')]).toEqual([['here'], 'gone', "Your message wasn't sent."]);
  // Of two letters with the same text, only the first has arrived.
  await write('here');
  expect([words(), field()]).toEqual([['here'], 'here']);
  // The server may escape what players type.
  server.answers[talk] = { fu_id: 7, ts: 100, msgs: [own('Odd &amp; I', { raw_ts: 102 })] };
  await write('Odd & I');
  expect([words(), field()]).toEqual([['here', 'Odd & I'], '']);
});

test('a letter is still shown while it is being sent, and a refusal reaches players on other screens', async () => {
  const answer = held({ txn: false, msg: 'No.' });
  server.answers.send_message = answer;
  await compose('renderPrivateMessageComposer');
  write('slow');
  chat().hardClose();
  chat().renderPrivateMessageComposer(YLVA);
  await vi.waitFor(() => expect($('.letters')).toHaveLength(1));
  expect(words()).toEqual(['slow']);
  chat().hardClose();
  answer.release();
  await idle();
  expect(text('.toast')).toContain('No.');
  await compose('renderPrivateMessageComposer');
  expect([words(), field()]).toEqual([[], 'slow']);
});

test('a public letter has up to three ready replies, and stays in the inbox until it is answered', async () => {
  server.answers.send_message = { txn: false, msg: 'Too loud.' };
  await compose('renderPublicMessageComposer');
  expect($('#bb_send_message').is(':disabled')).toBe(true);
  await choose('0,1', '0,1', '1,hot', '0,0', '1,cold');
  expect(texts('#public_message > p')).toEqual([expect.stringContaining('(3/3)'), 'Well met.', 'Hot', 'Good winds!']);
  await tap('#bb_send_message');
  expect([sent(), text('.refusal')]).toEqual([['0,1:1,hot:0,0'], 'Too loud.']);
  await tap('#message_view_public');
  expect(words()).toEqual([]);

  server.answers.send_message = { txn: true, msgs: [own('Well met.')] };
  await compose('renderPublicMessageComposer');
  await choose('0,1', '1,hot');
  await tap('#bb_send_message');
  expect([words(), texts('#public_message > p').length]).toEqual([['Well met.'], 1]);
  expect(OrrinMobile.framework.getObject('public_msgs')).toEqual({
    7: expect.objectContaining({ tu_id: 7, fu_id: ME, msg: '0,1:1,hot', public: true }),
  });

  // One group of replies no longer exists, and another player wrote long ago.
  const msgs = [letter('old', { fu_id: 8 })];
  server.answers['get_public_messages/'] = { msgs, responses: { Greetings: RESPONSES.Greetings } };
  await tap('#message_view_public');
  expect([words(), text('.letter:first h3')]).toEqual([['Well met.', 'old'], 'Ylva']);
  player().set({ u_id: 1002 });
  await tap('#message_view_public');
  expect(words()).toEqual(['old']);
  player().set({ u_id: ME });
  server.answers['get_public_messages/'] = { msgs: [letter('Ahoy')], responses: RESPONSES };
  await tap('#message_view_public');
  expect(words()).toEqual(['Ahoy']);

  server.answers['get_public_messages/'] = { responses: RESPONSES };
  await tap('#message_view_public');
  await tap('.bb-message-more');
  expect($('#bb_mute_player')).toHaveLength(0);
  await tap('#bb_delete_message_local');
  expect([words(), OrrinMobile.framework.getObject('public_msgs')]).toEqual([[], {}]);
});

test('only the tapped letter is deleted, even if others have the same time', async () => {
  server.answers['delete_message/7/60/public'] = {};
  server.answers['block_user_message/7'] = {};
  server.answers['get_public_messages/'] = { msgs: [letter('one'), own('two'), letter('three')] };
  await open();
  await tap('#message_view_public');
  await tap('.own .bb-message-more');
  await tap('#bb_delete_message');
  expect([words(), $('#message_panel_contents').length]).toEqual([['one', 'three'], 0]);
  await tap('.bb-message-more');
  await tap('#bb_mute_player');
  expect([requestedPaths().at(-1), $('#message_panel_contents').length]).toEqual(['block_user_message/7', 0]);
});

test('only invitations can be accepted, and a refused mute is not shown as done', async () => {
  const msgs = [letter('one', { invite_code: null as never, parsed: [] as never })];
  server.answers['get_public_messages/'] = { msgs };
  server.answers['block_user_message/7'] = { response: { txn: false, msg: 'They are kin.' } } as never;
  await open();
  await tap('#message_view_public');
  expect([words(), texts('.letter .buttons')]).toEqual([['one'], ['Reply']]);
  await tap('.bb-message-more');
  await tap('#bb_mute_player');
  expect([text('.toast'), text('#attribute_response_panel_contents')]).toEqual(['', expect.stringContaining('kin')]);
});

test.each([
  ['.bb_accept_invite', 'do_accept_invite/7', { txn: true, msg: 'Come in &amp; sit.' }, 'Come in & sit.'],
  ['.bb_accept_invite', 'do_accept_invite/7', { txn: true }, 'Join us!'],
  ['.bb_ignore_invite', 'do_ignore_invite/7', { txn: false, msg: 'Come in &amp; sit.' }, 'Join us!'],
] as const)('%s answers an invitation and deletes its letter', async (button, path, response, wordsThen) => {
  server.answers[path] = { response };
  server.answers['delete_message/7/60/public'] = {};
  server.answers['get_clan_messages/'] = { msgs: [letter('Join us!', { invite_code: 'Y' })] };
  await open();
  await tap(button);
  expect([words(), $('.bb_accept_invite, .bb_ignore_invite').length]).toEqual([[wordsThen], 0]);
  expect(requestedPaths().slice(-2)).toEqual([path, 'delete_message/7/60/public']);
  expect(text('#inline_card_container').includes('Come in')).toBe(!response.txn);
});

test('deleting the last letter does not reopen an inbox that the player has closed', async () => {
  const gone = held({});
  server.answers['delete_message/7/60/squad'] = gone;
  server.answers['get_clan_messages/'] = { msgs: [letter('one')] };
  await open();
  await tap('.bb-message-more');
  tap('#bb_delete_message');
  chat().hardClose();
  gone.release();
  await idle();
  expect($('#chat_modal_wrapper')).toHaveLength(0);
});

test('an answer without ready replies keeps the earlier ones', async () => {
  server.answers['get_public_messages/'] = { msgs: [letter('Ahoy')], responses: RESPONSES };
  server.answers['get_message_conversation/7/public'] = { fu_id: 7, msgs: [] };
  server.answers.send_message = { txn: '1', msgs: { 0: own('Hot') } } as never;
  await open();
  await tap('#message_view_public');
  await tap('.bb-message-reply');
  await choose('1,hot');
  await tap('#bb_send_message');
  expect([sent(), words(), texts('#public_message > p').length]).toEqual([['1,hot'], ['Hot'], 1]);
});

test.each([
  ['arrived', [own('Hot')], [['Hot'], 0, '']],
  ["didn't arrive", [], [[], 1, "can't be reached"]],
])('after a lost answer, a public letter %s', async (_what, msgs, [shown, chosen, refusal]) => {
  server.answers.send_message = fails(500);
  await compose('renderPublicMessageComposer');
  await choose('1,hot');
  server.answers['get_message_conversation/7/public/1'] = { ...YLVA, fu_id: 7, msgs, responses: RESPONSES };
  await tap('#bb_send_message');
  expect([words(), texts('#public_message > p').length - 1, text('.refusal')]).toEqual([
    shown,
    chosen,
    expect.stringContaining(`${refusal}`),
  ]);
});

test('after a lost answer to an invitation, the letters are loaded again', async () => {
  const invitation = letter('Join us!', { invite_code: 'Y' });
  server.answers['do_accept_invite/7'] = fails(500);
  server.answers['refresh_user/'] = {};
  server.answers['get_clan_messages/'] = { msgs: [invitation] };
  await open();
  server.answers['get_clan_messages/'] = { msgs: [{ ...invitation, invite_not_available: 'You are in.' }] };
  await tap('.bb_accept_invite');
  expect([text('.letter'), $('.bb_accept_invite').length]).toEqual([expect.stringContaining('You are in.'), 0]);
});

test('after a lost answer to a deletion, the letters are loaded again', async () => {
  server.answers['delete_message/7/60/squad'] = fails(500);
  server.answers['refresh_user/'] = {};
  server.answers['get_clan_messages/'] = { msgs: [letter('one'), letter('two')] };
  await open();
  await tap('.bb-message-more');
  server.answers['get_clan_messages/'] = { msgs: [letter('two')] };
  await tap('#bb_delete_message');
  expect([words(), $('#message_panel_contents').length]).toEqual([['two'], 0]);
});

test('a public letter does not return to the inbox if the answer to its deletion is lost', async () => {
  const talk = 'get_message_conversation/7/public/1';
  Object.assign(server.answers, {
    send_message: { txn: true, msgs: [own('Well met.', { raw_ts: 60 })] },
    'delete_message/7/60/public': fails(500),
    'refresh_user/': {},
  });
  await compose('renderPublicMessageComposer');
  await choose('0,1');
  await tap('#bb_send_message');
  await tap('.own .bb-message-more');
  await tap('#bb_delete_message');
  expect([requestedPaths().at(-1), words()]).toEqual([talk, []]);
  await tap('#message_view_public');
  expect(words()).toEqual([]);
});

const ticket = (state: number, ...messages: [user: number, msg: string][]): { data: SupportTicket } => ({
  data: {
    _id: 't1',
    state,
    admin_id: 1,
    alias: 'Kari L.',
    messages: messages.map(([user, msg]) => ({ user, msg, ts: 9 })),
  },
});

test.each([
  ['is in the ticket when it arrived', [ticket(1, [1, 'Your boot?'], [ME, 'No'])], ['Your boot?', 'No'], ''],
  ["stays in the field when it didn't", [ticket(2, [1, 'Your boot?'], [1, 'Hello?'])], ['Your boot?'], 'No'],
])('after a lost answer, a letter to support %s', async (_what, msgs, shown, left) => {
  server.answers['get_admin_messages/'] = { msgs: [ticket(2, [1, 'Your boot?'])] };
  server.answers.send_supportpm_message = fails(500);
  player().set({ has_admin: true });
  await open('admin');
  await tap('.bb-supportpm-reply');
  server.answers['get_admin_messages/'] = { msgs };
  await write('No');
  expect([words(), field()]).toEqual([shown, left]);
});

test('the player and support take turns in a ticket', async () => {
  const admin_data = { name: 'Harbour Office' };
  const asks: [number, string] = [
    1,
    '<p>Your <b onclick="x">boot</b>?</p><br><a href="https://example.com/lost">A list</a>',
  ];
  server.answers['get_admin_messages/'] = { msgs: [ticket(2, asks)], admin_data };
  server.answers.send_supportpm_message = { txn: true, c_id: 't1', msgs: [ticket(1, asks, [ME, 'No'])], admin_data };
  player().set({ has_admin: true });
  await open('admin');
  expect([text('.letter'), text('.bb-supportpm-reply')]).toEqual([expect.stringContaining('Harbour Office'), 'Reply']);
  await tap('.bb-supportpm-reply');
  expect([text('#support_pm_status'), words()]).toEqual(['Pending Player Response', ['Your boot?A list']]);
  expect($('.words br + a').attr('href')).toBe('https://example.com/lost');
  await write('No');
  expect([text('#support_pm_status'), words()]).toEqual(['Pending Admin Response', ['Your boot?A list', 'No']]);
  expect([$('#chatFooter').is('.hide'), server.requests.at(-1)?.data]).toEqual([
    true,
    expect.objectContaining({ conv_id: 't1', message: 'No', user_id: `${ME}` }),
  ]);
  await tap('#chat_back_button');
  expect(text('.bb-supportpm-reply')).toBe('Reply');
});
