/*
 * Checks how chat messages turn into markup and plain text, using real templates on an opened
 * page. Most cases go through `shown`, which passes a text to `parseGameLinks` and puts the result
 * into a paragraph, so that the tests can query elements instead of comparing strings. The last
 * two tests call `parseMessage` and `stripTags` directly. The setup before each test supplies the
 * framework and the player that this code reads globally.
 */
import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { openPage } from '../../../testing/page';
import { OrrinMobile, player } from '../../application';
import { parseGameLinks, parseMessage, stripTags } from './messages';

beforeEach(async () => {
  OrrinMobile.framework = await openPage();
  player().set({ u_id: 1001, name: 'Kari' });
});

const link = (fields: object) => `link${JSON.stringify({ name: 'Come', ...fields })}$`;
/**
 * Author 7 is neither the system (0) nor the signed-in player (1001), so texts count as another
 * player's unless a test passes `by`.
 */
const shown = (text: string, by = 7) => $('<p>').append(parseGameLinks(text, by, 99) ?? '');

test.each([
  ['boss/raid/77?invite=x9&t=1', 'bb_chat_join_raid_battle', { raidid: '77', raidinvite: 'x9' }],
  ['/boss/raid/77', 'bb_chat_join_raid_battle', { raidid: '77' }],
  ['boss/view/5/12/1700', 'bb_chat_join_boss_battle', { bossuid: '5', bossid: '12', bossts: '1700' }],
  [
    'minigame/help_friend/3/5/1700',
    'bb_chat_minigame_help',
    { method: 'help_friend', minigameid: '3', uid: '5', ts: '1700' },
  ],
  ['profile/view/5', 'bb_chat_view_user', { uid: '5' }],
  ['/factions/profile/102', 'bb_chat_view_faction', { fid: '102' }],
  ['home', '', {}],
])('a link to %s has the action %s', (path, action, data) => {
  const anchor = shown(`before ${link({ path })} after`).children();
  expect(anchor.attr('class')?.trim()).toBe(`game-link chat-link no-underline ${action}`.trim());
  // Fields without a value are dropped, such as the empty `raidinvite` of a raid link that has no
  // invite.
  const given = Object.entries({ ...anchor.get(0)?.dataset }).filter(([, value]) => value);
  expect(Object.fromEntries(given)).toEqual({ postts: '99', postuid: '7', ...data });
});

// `invite_code` wins over `gc_code`, and both win over the path. An empty path still gives a link,
// since only a missing one is rejected.
test.each([
  [{ path: 'boss/view/5', invite_code: 'K1', gc_code: 'g' }, 'bb_chat_invite', 'K1'],
  [{ path: '', gc_code: 'g7' }, 'bb_group_chat_invite', 'g7'],
])('a link with %j is an invitation', (fields, action, code) => {
  expect(shown(link(fields)).children(`.${action}`).data('invite')).toBe(code);
});

// The order of the badges matters: the first text contains both "Boss Level" and "/boss/raid" but
// gets BOSS. "Boss (Level 30)" gets none, because the recruit pattern excludes texts with "Boss".
test.each([
  [{ name: 'Old Smoke (Boss Level 9)', path: '/boss/raid/7' }, 'BOSS'],
  [{ name: 'Old Smoke', path: '/boss/raid/7' }, 'RAID'],
  [{ name: 'Ylva (Level 30)', path: 'profile/view/7' }, 'RECRUIT'],
  [{ name: 'Boss (Level 30)', path: 'profile/view/7' }, ''],
  [{ name: 'Odd needs Help', path: 'minigame/help_friend/1/2/3' }, 'HELP'],
  [{ name: 'Oars', path: 'groups', gc_code: 'g7' }, 'JOIN GROUP'],
])('a link with %j has the badge "%s"', (fields, badge) => {
  expect(shown(link(fields)).find('.chat-link-badge').text()).toBe(badge);
});

// A link's JSON can't contain "$", so the unclosed `link{ 5$` is skipped and the search finds the
// complete link after it.
test.each([
  ['words around a link', `Quick! ${link({ path: 'x' })} Run!`, ' Come'],
  ['an opening that nothing closes before', `link{ 5$ ${link({ path: 'x' })}`, ' Come'],
  ['no path', link({}), ''],
  ['no name', link({ name: '', path: 'x' }), ''],
  ['no JSON', 'link{oops}$', ''],
  ['no dollar', 'link{"name":"Come"}', 'link{"name":"Come"}'],
  ['plain signs', '3 < 4 & 5 &gt; 4 "æ" <3 🐟', '3 < 4 & 5 > 4 "æ" <3 🐟'],
  ['markup', '<!-- x --><b>loud</b><img src=x onerror="window.harmed=1"><a href="javascript:1">click</a>', 'loudclick'],
])('a message with %s is shown as readable text', (_what, text, seen) => {
  const line = shown(text);
  expect(line.text().replace(/^\s+/, ' ')).toBe(seen);
  expect(line.find('b, img, [href], .bb_external')).toHaveLength(0);
});

test('unknown fields in a link cannot change what a tap does', () => {
  const anchor = shown(link({ path: 'home', action: 'bb_leave', name: '"><i>', uid: '../7', badge: { text: 'x' } }));
  expect(anchor.find('.bb_leave, i, .chat-link-badge')).toHaveLength(0);
  expect(anchor.children().attr('data-uid')).toBe('');
});

test('a web link opens the address that it shows, except in messages of the system', () => {
  const text = '<a data-url="https://b.test/?x=1&amp;y">https://a.test</a>';
  // Author 0 gets the address from `data-url`, with `&amp;` decoded to `&`. For author 7 the
  // visible text is the address.
  const address = (by: number) => shown(text, by).find('.bb_external').attr('data-url');
  expect([address(7), address(0)]).toEqual(['https://a.test', 'https://b.test/?x=1&y']);
});

test('a message is recognised by the id of its author, not by the name', () => {
  const message = { name: 'System', msg: `<b>"it's"</b>`, ts: Math.floor(Date.now() / 1000) - 120 };
  expect(parseMessage({ ...message, u_id: 7, mobile: true, chat_color: 3 })).toMatchObject({
    ts: '2m',
    raw_ts: message.ts,
    msg: '&quot;it&#x27;s&quot;',
    escaped_msg: '&#34its&#34',
    show_more: true,
    mobile: true,
    chat_color: 3,
  });
  // Neither the system's messages nor the player's own offer more actions.
  for (const u_id of [0, 1001]) expect(parseMessage({ ...message, u_id }).show_more).toBe(false);
  const notice = parseMessage({ ...message, u_id: 0, is_empty_faction: true });
  expect(notice).toMatchObject({ is_empty_faction: true, faction_string: 'Join a Guild' });
});

// A tag needs a letter straight after "<" or "</", so "<3" and "< 3" stay. The two spaces before
// "2" surrounded the removed parts.
test('tags and comments are removed, and texts that only look like them stay', () => {
  expect(stripTags('a <b class="x">bold</b> <3 <!-- secret --><?php echo 1 ?> 2 < 3')).toBe('a bold <3  2 < 3');
  expect([null, 42 as never].map(stripTags)).toEqual(['', '42']);
});
