import $ from 'jquery';
import { expect, test } from 'vitest';
import { chatMessage, linkMessage, openChat, startChat } from '../../../testing/chat';
import { tap, text } from '../../../testing/player';
import { fails, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';

/** Opens the job room with one message. */
async function read(message: object, answers?: Replies) {
  const chat = await startChat(answers);
  await openChat('job');
  chat.says('history', [message], 0);
  const before = requestedPaths().length;
  return { ...chat, news: () => requestedPaths().slice(before) };
}

test.each([
  ['a boss', 'boss/view/5/12/1700', {}, ['do_load_boss_new/12/5/1700/']],
  ['a raid', '/boss/raid/77', {}, ['do_load_raid/77/']],
  ['a raid with a code', 'boss/raid/77?invite=x9&t=1', {}, ['do_load_raid/77']],
  ['a minigame', 'minigame/help_friend/3/5/1700', {}, ['minigame_help_friend/3/5/1700']],
  ['another minigame', 'minigame/play/3/5/1700', {}, []],
  ['a player', 'profile/view/5', {}, ['view_profile/5']],
  ['nobody', 'profile/view/0', {}, []],
  ['a guild', 'factions/profile/102', {}, ['load_faction/102']],
  ['an ally', 'profile/view/5', { invite_code: 'K1' }, ['do_submit_invite_code/']],
  // These links try to send other requests in the reader's name.
  ['a boss elsewhere', 'boss/view/../../x', {}, []],
  ['a raid elsewhere', 'boss/raid/..', {}, []],
  ['a minigame elsewhere', 'minigame/help_friend/3/%2E%2E/1', {}, []],
  ['a player elsewhere', 'profile/view/..', {}, []],
  ['a guild elsewhere', 'factions/profile/..%2Fleave', {}, []],
])('a link to %s sends the right request', async (_what, path, more, expected) => {
  const nothing = Object.fromEntries(expected.map((asked) => [asked, {}])) as Replies;
  const { news } = await read(linkMessage('Come', path, more), nothing);
  await tap('.game-link');
  expect(news().slice(0, expected.length || 1)).toEqual(expected);
});

test.each<[string, string, object, Replies, string]>([
  [
    'yes',
    'x',
    { invite_code: 'K1' },
    { 'do_submit_invite_code/': { submit_code_response: { txn: true, msg: 'Welcome <3' } } },
    'Welcome <3',
  ],
  [
    'no',
    'x',
    { invite_code: 'K1' },
    { 'do_submit_invite_code/': { submit_code_response: { txn: false, msg: 'Too late' } } },
    'Too late',
  ],
  ['nothing', 'minigame/help_friend/3/5/1', {}, { 'minigame_help_friend/3/5/1': {} }, "You can't do that right now."],
])('the answer "%s" replaces the link', async (_says, path, more, answers, words) => {
  const { says } = await read(linkMessage('Come', path, more), answers);
  // Another message of the same player and second.
  says('chat', linkMessage('Other', path, more));
  await tap('.game-link');
  expect([text('.bubble:first p'), text('.bubble:last p')]).toEqual([words, 'Other']);
});

test('after a lost answer the link and the chat stay open', async () => {
  await read(linkMessage('Come', 'boss/view/5/12/1700'), { 'do_load_boss_new/12/5/1700/': fails(500) });
  await tap('.game-link');
  expect([text('#chat_messages .game-link'), OrrinMobile.getCurrentContext()]).toEqual(['Come', 'chat_view']);
});

test('web links open outside the game, and other addresses do nothing', async () => {
  await read(chatMessage('<a>https://a.test/x</a>'));
  const opened: unknown[] = [];
  OrrinMobile.framework.openWebPage = (address: string) => void opened.push(address);
  $('.bb_external').clone().attr('data-url', 'javascript:alert(1)').addClass('bad').appendTo('.bubble p');
  await tap('.bad');
  expect([opened, $('#chat_modal_wrapper').length]).toEqual([[], 1]);
  await tap('.bb_external');
  expect([opened, $('#chat_modal_wrapper').length]).toEqual([['https://a.test/x'], 0]);
});

test('a tap on a name opens the profile over the chat, but not in the world room', async () => {
  const profile = { profile: { u_id: 7, name: 'Ylva' } };
  const { says, news } = await read(chatMessage('hi'), { 'view_profile/7': profile });
  await tap('.bb-profile-link');
  expect(text('#inline_card_container')).toContain('Ylva');
  OrrinMobile.revertContext();
  expect([$('#inline_card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'chat_view']);
  await openChat('world');
  says('history', [chatMessage('hi')], 0);
  await tap('.bb-profile-link');
  expect(news().filter((path) => path.startsWith('view'))).toEqual(['view_profile/7']);
});
