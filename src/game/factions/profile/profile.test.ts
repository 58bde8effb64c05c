/*
 * Plays through a guild's profile in a started game with a simulated server: its tabs, joining,
 * quests, the war and sharing. Most tests first set the server's answers by path with `answer`,
 * then draw the profile with `show` or load it through `faction()`, tap as a player would, and
 * compare the texts on the page. The game and the server are new for each test, but spies aren't,
 * so the tests that set them also restore them. Two tests at the war call its functions directly
 * or wait for real countdowns.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { faction, inlineCard } from '../../application/navigation/screens';
import type { GuildAnswer } from '../answers';
import { warButtons, warCountdownEnd } from './war';

/**
 * The name looks like markup on purpose. If it were inserted unescaped, the heading's text would
 * read "null" instead of showing the tags.
 */
const GUILD: GuildAnswer = { f_id: 7, name: '<b>null</b>', tag: 'OAR', recruiting: '1', can_request_join: true };
/**
 * The path that `joinFaction` builds for guild 7. It has to change together with that method, or
 * the tests' answers no longer reach the request.
 */
const ASK = 'do_send_faction_request/7/0/0/1';

let server: GameServer;
beforeEach(async () => {
  server = await startGame();
  // Starting the game sends requests of its own. Without them, `requestedPaths()` lists just what
  // the test has caused.
  server.requests.length = 0;
});
/**
 * Merges into the answers that are already set, so a second call in a test replaces the same path
 * and keeps the others.
 */
const answer = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);
const show = (more: GuildAnswer = {}) => faction().render({ ...GUILD, ...more });
const action = () => text('#faction_membership_action');
const card = () => text('#inline_card_container');

test.each<[string, GuildAnswer]>([
  ['Join Guild', {}],
  ['Join Guild', { auto_invite: 1 }],
  ['Cancel Request', { can_request_join: false }],
  ['not recruiting', { recruiting: 'yes' as never, can_request_join: false }],
  ['', { is_in_faction: true }],
])('the profile shows "%s" for %o', (offer, more) => {
  show(more);
  // An empty offer stands for a member, who gets no button for joining but does get the link to
  // the settings. The other rows expect the reverse.
  expect([action(), text('.hero h2'), $('.bb_faction_settings').length]).toEqual([offer, '<b>null</b>', offer ? 0 : 1]);
});

test('a link to the quests of a guild without any opens the first tab', async () => {
  answer({ 'load_faction/7': GUILD });
  // The last argument asks for the quests, but `GUILD` has no `faction_quest`, so there is no such
  // tab to open.
  faction().renderFactionExternal(7, false, false, true);
  await server.idle();
  expect([text('.tabs .chosen'), $('#faction_info_container').is('.hide')]).toEqual(['Info & Stats', false]);
});

test('running quests open first, and complete ones show 100% even if their progress is lower', async () => {
  const quests = [
    {
      id: 1,
      num: 1,
      title: 'Row',
      state: 'complete',
      progress: 7,
      goal: 10,
      percent: 70,
      rewards: [{ title: 'Gold' }],
    },
    { id: '2', num: 2, locked: true, title: 'Hidden' },
  ];
  const event_info = { event_active: true, complete_quests: '1', total_quests: 2, time_left: 65 };
  show({ is_in_faction: true, faction_quest: { event_info, quests } });
  expect([text('.tabs .chosen'), text('#faction_quest_timer')]).toEqual(['Quests!', '1:05']);
  // The first quest has reached 7 of 10 and reports 70 percent, but its state is 'complete', so it
  // shows 100%. The second is locked and comes without progress or goal, which gives 0 and a
  // question mark.
  expect(texts('.guild-quest .note')).toEqual(['100%', '0/? (0%)']);
  expect(text('#faction_awards_container')).not.toContain('Hidden');
  await tap('.guild-quest .icon-info');
  expect(card()).toContain('QUEST REWARD');
});

test('flags and numbers may come as texts, and missing records as empty lists', () => {
  // In JavaScript the text '0' is truthy, so a plain check would take the quest for locked and the
  // guild for enrolled in the war. The null for `time_left` must leave out the timer instead of
  // showing one at zero.
  const event_info = { event_active: '1', time_left: null as never };
  const quest = { id: 1, num: 1, title: 'Row', state: 'active', locked: '0' as never, percent: '70' };
  const war_data = { enrolled: '0', is_active: '0' } as never;
  show({ is_in_faction: true, war_data, faction_quest: { event_info: event_info as never, quests: [quest] } });
  expect([text('.tabs .chosen'), $('.guild-quest .gauge').attr('style')]).toEqual(['Quests', '--done: 70']);
  expect([text('#faction_war_button_container'), $('#faction_quest_timer').length]).toEqual(['View War Join War', 0]);
  const nothing = { faction_quest: [], faction_raids: [], rewards: [], campaign_rewards: {} } as object;
  show(nothing);
  expect([texts('.tabs a'), card()]).toEqual([['Info & Stats', 'War Status'], '']);
});

test('the notice about automatic joining appears over the page that the player has opened', async () => {
  const social = [{ u_id: 5, alias: 'Ylva', msg: 'Soup!', ts: '2m' }];
  const guild = { ...GUILD, is_in_faction: true, display_auto_invite_notice: '1' };
  answer({ 'load_faction/7': guild, load_faction_msg_board: { social } });
  faction().renderFactionExternal(7, false, true);
  await server.idle();
  // Both are checked together: the message board has been drawn with its post, and the notice lies
  // over it as a card.
  expect([text('.said p'), card()]).toEqual(['Soup!', expect.stringContaining('without approval')]);
});

test('the back button reopens the profile on the same tab', async () => {
  const faction_quest = { event_info: { event_active: true }, quests: [] };
  answer({ 'load_faction/7': { ...GUILD, faction_quest }, 'load_faction_members_new/7': { count: 1, members: {} } });
  await faction().loadFaction(7);
  // The quests are active and would open first, so choosing the other tab shows that going back
  // restores the player's choice rather than the default.
  await tap('#faction_info_button');
  await tap('.bb_faction_members');
  OrrinMobile.revertContext();
  await server.idle();
  expect([text('.tabs .chosen'), $('.hero').length]).toEqual(['Info & Stats', 1]);
});

test('if neither the guild nor the list can be loaded, the links of the current page still work', async () => {
  // The list is the fallback when a guild can't be loaded. With both failing, the page drawn by
  // `show` stays, and its links must still respond.
  const lost = { 'load_faction/7': fails(500), 'load_sorted_faction_list/1/member_count/0': fails(500) };
  answer({ ...lost, 'load_faction_members_new/7': { count: 1, members: { leader: { u_id: 1, name: 'Odd' } } } });
  show();
  await faction().loadFaction(7);
  await server.idle();
  await tap('.bb_faction_members');
  expect(texts('.ranked h3')).toEqual(['Odd']);
});

// Each row gives the reply, the words on the card and the button afterwards. An `f_id` in the
// `faction_response` marks the request as received, so the button changes to cancelling; a reply
// without it leaves "Join Guild". The row with an empty `requests` list checks that the message
// wins over opening a list with nothing in it.
test.each<[string, object, string, string]>([
  ['is sent', { faction_response: { msg: 'We will see.', f_id: 7 } }, 'We will see.', 'Cancel Request'],
  ['is refused', { faction_response: { msg: 'Full.' } }, 'Full.', 'Join Guild'],
  ['is refused in the usual form', { response: { txn: false, msg: 'Full.' } }, 'Full.', 'Join Guild'],
  [
    'is the first one',
    { requests: [], faction_response: { msg: 'We will see.', f_id: 7 } },
    'We will see.',
    'Cancel Request',
  ],
  [
    'comes from a member of another guild',
    { code: 'in_faction', requests: [] },
    'You can only be in one Guild at a time. Please leave your current Guild before attempting to join another',
    'Join Guild',
  ],
])(
  'the answer to a request that %s is shown, and the button changes accordingly',
  async (_how, reply, words, offer) => {
    answer({ [ASK]: reply });
    show();
    await tap('.bb_faction_join');
    expect([card(), action()]).toEqual([words, offer]);
  },
);

test('after an unclear answer to a request the profile is loaded again', async () => {
  // This answer has neither a message, a refusal nor a list of requests, so nothing can be told to
  // the player. The reloaded guild then decides which button appears.
  answer({ [ASK]: { user: {} }, 'load_faction/7': { ...GUILD, can_request_join: false } });
  show();
  await tap('.bb_faction_join');
  expect([card(), action()]).toEqual(['', 'Cancel Request']);
});

test('a player with several requests sees all of them', async () => {
  const requests = [7, 8].map((id) => ({ id, tag: `G${id}`, name: `Guild ${id}` }));
  // Guild 7 is among the requests, so the button under the list changes too, although the answer
  // has no `faction_response`.
  answer({ [ASK]: { in_faction: false, requests } });
  show();
  await tap('.bb_faction_join');
  expect([texts('#generic_modal_content h3'), action()]).toEqual([['[G7] Guild 7', '[G8] Guild 8'], 'Cancel Request']);
});

test("the cards of completed daily quests follow the guild's answer, once each", async () => {
  // The quests come as a record with numbers for keys, not as an array, and must be read all the
  // same.
  const daily_quest_complete = { 0: { name: 'Join a guild', types: [12] }, 1: { name: 'Talk to five', types: [3] } };
  answer({ [ASK]: { faction_response: { msg: 'Come in.', f_id: 7 }, user: { daily_quest_complete } } });
  show();
  await tap('.bb_faction_join');
  expect(card()).toBe('Come in.');
  const completed = [];
  // Each tap closes one card and may bring up the next, until no card is left. A quest shown twice
  // would appear twice in the list, and sorting makes the order of the cards irrelevant.
  for (await tap('.alert-close'); card(); await tap('.alert-close')) completed.push(text('#inline_card_container h3'));
  expect(completed.sort()).toEqual(['Join a guild', 'Talk to five']);
});

test('after a lost answer the profile is loaded again', async () => {
  // A failed request gives no answer to read, but the guild may still have received it. The
  // reloaded guild says that it has, hence "Cancel Request".
  answer({ [ASK]: fails(500), 'refresh_user/': {}, 'load_faction/7': { ...GUILD, can_request_join: false } });
  show();
  await tap('.bb_faction_join');
  expect(action()).toBe('Cancel Request');
});

test('joining without approval needs a confirmation, and opens the guild', async () => {
  const path = 'send_auto_join_request/7/0/0/1/0';
  // The refusal names guild 7 as well, to check that `txn_result` decides and not the presence of
  // an id. The later success has no `faction_id`, so the guild to open comes from the confirmed
  // button.
  answer({ [path]: { txn_result: 0, message: 'Every bench is taken.', faction_id: 7 }, 'load_faction/7': GUILD });
  show({ auto_invite: true });
  const join = async () => {
    await tap('#bb_faction_join_auto');
    await tap('.bb_auto_join_faction_confirm');
    return [card(), $('.bb_faction_settings').length];
  };
  expect(await join()).toEqual(['Every bench is taken.', 0]);
  answer({ [path]: { txn_result: '1', message: 'Welcome!' }, 'load_faction/7': { ...GUILD, is_in_faction: true } });
  await tap('.alert-close');
  show({ auto_invite: true });
  // Set after the refused attempt, so the count covers just the successful one. The mock also
  // keeps a real handshake from running.
  const refreshHandshake = vi.spyOn(OrrinMobile, 'refreshHandshake').mockResolvedValue();
  expect(await join()).toEqual(['Welcome!', 1]);
  // The new handshake gives the player access to the guild's chat.
  expect(refreshHandshake).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
});

test("the guild's welcome message doesn't cover the new member's reward", async () => {
  const campaign_rewards = { campaign_id: 3, can_collect: { result: true }, reward_bundles: [] };
  const answers = { 'send_auto_join_request/7/0/0/1/0': { txn_result: 1, message: 'Welcome!' } };
  // The collectable reward makes the profile open a card on arrival. The welcome message therefore
  // has to appear as a toast, leaving that card in place.
  answer({ ...answers, 'load_faction/7': { ...GUILD, is_in_faction: true, campaign_rewards } });
  show({ auto_invite: true });
  await tap('#bb_faction_join_auto');
  await tap('.bb_auto_join_faction_confirm');
  expect([card(), text('.toast')]).toEqual([expect.stringContaining('Collect Reward'), 'Welcome!']);
});

test('a request can be cancelled from the profile, which stays open', async () => {
  answer({ 'cancel_faction_request/7': {}, 'load_faction/7': GUILD });
  show({ can_request_join: false });
  await tap('.bb_faction_cancel_join');
  expect([text('.toast'), action()]).toEqual(['Request Cancelled', 'Join Guild']);
});

test('only members can enter or join the war, and countdowns end in the future', () => {
  // The order is enrolled and running, enrolled and waiting, not enrolled and running, not
  // enrolled and waiting. The expected lists follow it.
  const ways = [true, false].flatMap((enrolled) => [true, false].map((is_active) => ({ enrolled, is_active })));
  expect(ways.map((war) => warButtons(war, true).go)).toEqual(['enter_war', 'view_war', 'go_to_wars', 'view_war']);
  expect(ways.map((war) => warButtons(war, false).go)).toEqual(Array(4).fill('go_to_wars'));
  const moments = [
    warCountdownEnd({ is_active: true, end_ts: '200' }, 100),
    warCountdownEnd({ is_active: true, end_ts: 30 }, 100),
    warCountdownEnd({ is_active: false, end_ts: 200, start_ts: 150 }, 100),
    warCountdownEnd({}, 100),
  ];
  // With the time at 100, a running war ends at 200. An end at 30 is more than 60 seconds past, so
  // no countdown remains. A war that isn't running ignores its end and counts to the start at 150,
  // and a war without times gives nothing.
  expect(moments).toEqual([200, undefined, 150, undefined]);
});

test('the profile shows that the war has begun, even if the clock of the device is ahead of the server', async () => {
  // The start is two seconds past by the device's clock, yet the war isn't running. That is within
  // the 60 seconds allowed, so the countdown gets 5 more seconds and then reloads the guild, which
  // the 9 seconds of polling leave room for.
  const war_data = { enrolled: true, is_active: false, start_ts: Date.now() / 1000 - 2 };
  const running = { ...war_data, is_active: true, end_ts: Date.now() / 1000 + 600 };
  answer({ 'load_faction/7': { ...GUILD, is_in_faction: true, war_data: running } });
  show({ is_in_faction: true, war_data });
  const enter = () => text('#faction_war_button_container');
  expect(enter()).toBe("View War You're In");
  await expect.poll(enter, { timeout: 9000 }).toBe('Enter Guild War');
});

test('a countdown that ends below the chat reloads the profile when the chat is closed', async () => {
  answer({ 'load_faction/7': GUILD });
  show({ is_in_faction: true, faction_quest: { event_info: { event_active: true, time_left: 1 }, quests: [] } });
  OrrinMobile.setFullscreenContext('chat_view', null, { prevent_redirect: true });
  await expect.poll(() => text('#faction_quest_timer')).toBe('0:00');
  await server.idle();
  // The countdown has run out under the chat, but nothing may be requested yet, since a reload
  // would draw the profile over the chat.
  expect([OrrinMobile.getCurrentContext(), requestedPaths()]).toEqual(['chat_view', []]);
  OrrinMobile.revertContext('chat_view');
  await server.idle();
  expect(requestedPaths()).toEqual(['load_faction/7']);
});

test('the profile shows that the guild has joined the war', () => {
  show({ is_in_faction: true, war_data: { enrolled: false, is_active: false } });
  expect(text('#faction_war_button_container')).toBe('View War Join War');
  // The notification alone has to change the button and the status: the guild isn't drawn again by
  // the test.
  OrrinMobile.framework.notify('joined_war', 'faction_wars');
  expect([text('#faction_war_button_container'), text('#faction_war_text_status')]).toEqual([
    "View War You're In",
    'In War',
  ]);
});

test('the reward of finished quests is collected once, and a failure is shown once', async () => {
  answer({ faction_quest_collect: { result: false }, trigger_faction_quest_achievements: {} });
  // The points come as the text '0' and must not be listed as a gain, so "+5 XP" is the whole
  // text.
  const achievements = [{ ach_data: { name_text: 'Helper', offer_pts: '0', exp: 5 } }];
  faction().factionQuestViewCollectModal({ event_info: { quests_complete: 2 }, achievements });
  expect(card()).toContain('You completed 2 Guild Quests!');
  expect(text('.gains')).toBe('+5 XP');
  await tap('.collect-faction-quest-rewards');
  // The second tap fails like the first. The message must stand there once and not be added again,
  // and the button must still work for the third try.
  await tap('.collect-faction-quest-rewards');
  expect(text('#fq_collect_failed_response')).toBe('Oh no! Something went wrong!');
  answer({ faction_quest_collect: { result: 1 } });
  await tap('.collect-faction-quest-rewards');
  expect(card()).toContain('Rewards claimed successfully!');
  await tap('.alert-close');
  expect(requestedPaths().filter((path) => path.startsWith('trigger'))).toHaveLength(1);
});

test('the rewards are centred while the error message is hidden', () => {
  faction().factionQuestViewCollectModal({ rewards: [{ title: 'Gold', qty: 5 }], event_info: { quests_complete: 2 } });
  const content = $('#generic_modal_content');
  // `eq(0)` picks the first visible child and `eq(-1)` the last, so these are the margins above
  // and below the visible content. The hidden error message is left out, as it takes up no space.
  const [above, below] = ['margin-top', 'margin-bottom'].map((side, index) =>
    Number.parseFloat(content.children(':not(.hide)').eq(-index).css(side)),
  );
  expect(above).toBeGreaterThan(20);
  expect(below).toBeCloseTo(above ?? 0);
});

test("the shared link mentions the guild's name", async () => {
  const share = vi.spyOn(OrrinMobile.framework, 'plugin').mockReturnValue(undefined as never);
  show();
  // Drawing the profile may call the plugin too. Those calls are dropped, and the one for sharing
  // is then found by its name.
  share.mockClear();
  await tap('#faction_share_link');
  const [, , args] = share.mock.calls.find(([name]) => name === 'ZEPShare') ?? [];
  expect(args).toMatchObject([
    {
      url: expect.stringMatching(/factions\/profile\/7\/\?.*t_2=share_faction/),
      subject: 'Skarnvald: Guild Profile - <b>null</b>',
      message: 'Guild Profile - <b>null</b>',
    },
  ]);
  vi.restoreAllMocks();
  inlineCard().close();
});
