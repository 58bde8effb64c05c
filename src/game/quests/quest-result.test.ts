/*
 * Plays the result screen from the first tap in the list and checks results, refusals, lost
 * answers, raid keys and calls for help. `doQuest` prepares the answers, starts the game and taps
 * the quest, so each test begins with one finished attempt unless its answer is held or the energy
 * is too low. The opened cards are only recorded by key, not drawn. A test changes
 * `server.answers` between taps to give the next attempt another outcome.
 */
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile, Router } from '../application';
import { inlineCard } from '../application/navigation/screens';
import type { Mastery, Quest, QuestOutcome, QuestRefusal } from './answers';

const ACH: Mastery = { current_completes: 1, star_count: 3, target_achieved: false, is_complete: false, img: '/x.png' };
/**
 * Fulfils both conditions for leaving the result: a star was just earned, and the quest is
 * complete.
 */
const MASTERED: Mastery = { ...ACH, current_completes: 3, target_achieved: true, is_complete: true };
const WOLVES: Quest = { id: 7, name: 'Hunt the Grey Wolves', en: 5, cash_val: 90, xp: '+6 XP', rate: 40, ach: ACH };
const DONE: QuestOutcome = { txn: true, cash: '+90', xp: '+6 XP' };
const CLOAK = { name: 'Wolf Cloak', src: '/x.png', qty: 1, att: 1, def: 6, own: 3 };
/**
 * Has 10 energy, enough for a quest that costs 5. The next point arrives after 60 seconds, and
 * each later one after another 60.
 */
const PLAYER = { u_id: 1001, char_sel: false, en: 10, en_max: 20, en_curr: 60, en_step: 60 } as const;

let server: GameServer;
/** Keys of the opened cards. */
let cards: string[];

/** Taps a quest in the list, which opens the result screen. */
async function doQuest(quest_response?: QuestOutcome | QuestRefusal, more: Replies = {}, ach = ACH): Promise<void> {
  const answers: Replies = {
    'load_user/': { user: PLAYER },
    // The server sends lists with gaps as maps.
    'do_quest/7': { quests: { 3: { ...WOLVES, id: '7', rate: 60, ach } }, quest_response } as object,
    load_quest: { quests: [] },
    'load_quest/': { quests: [] },
    ...more,
  };
  // The entries in `more` were spread last, so they replace default answers with the same path.
  server = await startGame({ answers });
  cards = [];
  // Has to follow the start of the game, because the spy is set on the card view of that game.
  vi.spyOn(inlineCard(), 'render').mockImplementation((...[key]) => void cards.push(key));
  Router.redirect({ quests: [WOLVES] });
  // Drops the requests of the start, so that the first recorded one is that of the tap.
  server.requests.length = 0;
  await tap('.quest-action');
}
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const isOpen = (panel: string) => !$(panel).hasClass('hide');
const RESULT = '#quest_response_results_container';
const AGAIN = '#bb_quest_do_quest_again';

test('a tap does the quest and shows its result, and the next tap does it again', async () => {
  await doQuest({ ...DONE, kills: 2, inv_out: [CLOAK] });
  // Cash, kills, XP and the spent energy come first, then the item with its number, attack 1,
  // defense 6 and how many the player owns.
  expect(text(RESULT)).toBe('+90+2 Kills+6 XP-5 Energy x1 Wolf Cloak 1 6 (3 owned)');
  // The list was drawn with 40%, so the 60% come from the answer, whose quest has the id '7' as a
  // string.
  expect(text('#quest_progress_contents')).toBe('60% Complete');
  expect($('.quest-star.earned')).toHaveLength(1);
  await tap(RESULT);
  expect(isOpen(RESULT)).toBe(false);
  await tap(AGAIN);
  expect(isOpen(RESULT)).toBe(true);
  // The button must not move while the result slides up.
  const place = $(AGAIN).offset();
  $(AGAIN)[0]?.scrollIntoView();
  // The offset would differ if the sliding panel had moved the button or made the page scroll.
  expect($(AGAIN).offset()).toEqual(place);
  expect(requestedPaths()).toEqual(['do_quest/7', 'do_quest/7']);

  await tap('#bb_quest_back_to_list');
  expect(requestedPaths().at(-1)).toBe('load_quest/');
  expect($('#quest_response_container')).toHaveLength(0);
});

test('the list shows the new progress if the player has left the result before the answer', async () => {
  const answer = held({ quests: [{ ...WOLVES, id: '7', rate: 60 }], quest_response: DONE });
  // Not awaited here, because its answer is still held. The test polls the page until it is
  // released.
  const done = doQuest(undefined, { 'do_quest/7': answer, 'load_quest/': { quests: [WOLVES] } });
  await expect.poll(() => $('#quest_response_container').length).toBe(1);
  $('#bb_quest_back_to_list').trigger('click');
  await expect.poll(() => text('.quest-li')).toContain('40%');
  answer.release();
  await done;
  // The reloaded list still said 40%, so the late answer has to update it although the result
  // screen is gone.
  expect(text('.quest-li')).toContain('60%');
});

test('regenerated energy can be spent, but not before it is there', async () => {
  // Fakes only the timers and the clock, so that promises still settle by themselves.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  await doQuest(DONE, { 'load_user/': { user: { ...PLAYER, en: 3 } }, 'get_polled_data/0/0/0/0': {} });
  // One point has arrived after 61 seconds, which makes 4 of the 5 needed.
  vi.advanceTimersByTime(61_000);
  await tap(AGAIN);
  // One card is from opening the screen with 3 energy, the other from the tap with 4.
  expect(cards).toEqual(['no_energy', 'no_energy']);
  expect(requestedPaths()).not.toContain('do_quest/7');
  // After 122 seconds in total the second point is there, and exactly 5 is enough.
  vi.advanceTimersByTime(61_000);
  await tap(AGAIN);
  expect(requestedPaths()).toContain('do_quest/7');
});

// The first two cases fix the priorities: data wins over the icon even if it is empty, and the
// icon wins over the class.
test.each<[QuestRefusal['act'], string[]]>([
  [{ data: {}, icon: 'en' }, ['missing_quest_items']],
  [{ icon: 'en', class: 'quest-buy-items' }, ['no_energy']],
  [{ class: 'quest-missing-items' }, ['missing_quest_items']],
  [undefined, []],
])('a refusal with the action %o opens %j', async (act, opened) => {
  await doQuest({ txn: false, act });
  expect(cards).toEqual(opened);
  expect(isOpen(RESULT)).toBe(false);
});

// The message may be next to the response or inside it. The flag '0' is a string and still has to
// count as a refusal.
test.each<[string, object]>([
  ['outside of the response', { quest_response: { txn: '0' }, msg: 'The wolves sleep.' }],
  ['without a response', { quest_response: null, msg: 'The wolves sleep.' }],
  ['in the response', { quest_response: { txn: false, act: null, msg: 'The wolves sleep.' } }],
])('a refusal without a card shows its message, which comes %s', async (_, answer) => {
  await doQuest(undefined, { 'do_quest/7': answer });
  expect(text('#attribute_response_panel_contents')).toContain('The wolves sleep.');
});

test('a quest without found items succeeds', async () => {
  await doQuest({ ...DONE, txn: 1, inv_out: null, raid_drop: null } as object as QuestOutcome);
  expect(text(RESULT)).toBe('+90+6 XP-5 Energy');
  // A `raid_drop` of null means a quest without raid keys, unlike false, so the button stays free.
  expect($(AGAIN).hasClass('disabled')).toBe(false);
});

test.each([
  ["an answer with nothing but the player's record", { user: { en: 5 } }, '-5 Energy', ''],
  ['a lost answer', fails(502), '', 'We lost the connection'],
])('after %s the progress is loaded from the server', async (_title, answer, result, notice) => {
  await doQuest(undefined, {
    'do_quest/7': answer,
    'refresh_user/': {},
    'load_quest/': { quests: [{ ...WOLVES, rate: 60 }] },
  });
  // Neither answer contains quests, so the 60% can only come from the list that is loaded
  // afterwards.
  expect(text('#quest_progress_contents')).toBe('60% Complete');
  expect([text(RESULT), text('#attribute_response_panel_contents')]).toEqual([result, expect.stringContaining(notice)]);
});

test('the player is told about a lost answer, and can do the quest again', async () => {
  await doQuest(DONE, { 'do_quest/7': fails(502), 'refresh_user/': {} });
  expect($('#attribute_response_panel_contents')).toHaveLength(1);
  // Replaces the failing answer, so the tap shows that the button still works after the loss.
  server.answers['do_quest/7'] = { quest_response: DONE };
  await tap(AGAIN);
  expect(isOpen(RESULT)).toBe(true);
});

test('the result of a quest with a raid key has to be closed before the next attempt', async () => {
  // False means that the quest can drop a key but didn't this time, which is what locks the
  // button.
  await doQuest({ ...DONE, raid_drop: false });
  // Taps on a disabled button reach the row around it.
  for (const place of [RESULT, '#quest_response_buttons']) {
    expect(text(RESULT)).toContain('No key this time.');
    expect($(AGAIN).hasClass('disabled')).toBe(true);
    await tap(place);
    expect([isOpen(RESULT), $(AGAIN).hasClass('disabled')]).toEqual([false, false]);
    // Gives the next round a new result to close. After the last round it leaves one open.
    await tap(AGAIN);
  }
  // Closes that last result, which frees the button for the attempt with a key.
  await tap(RESULT);

  const key = { name: 'Bone Key', src: '/x.png', qty: 1, att: 0, def: 0, own: 2 };
  const raid_info = { count: 2, name: 'Nidhogg' };
  server.answers['do_quest/7'] = { quest_response: { ...DONE, raid_drop: true, inv_out: [key], raid_info } };
  await tap(AGAIN);
  expect(text(RESULT)).toContain('You have unlocked 2 of 4 Keys required to summon Nidhogg Raid Boss!');
  // The usual buttons are gone until the player continues, so the quest can't be repeated before.
  expect(text('#quest_response_buttons')).toBe('View Progress Continue');
  await tap('#quest_response_raid_drop_continue');
  expect(text('#quest_response_buttons')).toBe('Go Back Do Adventure');
});

test("the list opens after the last star, unless it can't be loaded", async () => {
  // With the list failing to load, the mastered quest has to stay on its result with all three
  // stars.
  await doQuest(DONE, { load_quest: fails(500) }, MASTERED);
  expect([isOpen(RESULT), $('.quest-star.earned').length]).toEqual([true, 3]);
  expect(OrrinMobile.getCurrentContext()).toBe('quest_response_view');
  // This path, without the slash at the end, is the one loaded after the last star. Other reloads
  // use `load_quest/`.
  server.answers.load_quest = { quests: [WOLVES] };
  await tap(AGAIN);
  expect($('#quest_collection li')).toHaveLength(1);
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});

test('the result stays open after the last star if it has items', async () => {
  await doQuest({ ...DONE, inv_out: [CLOAK] }, {}, MASTERED);
  // The quest is mastered here too, so the found cloak alone keeps the list from opening.
  expect(text(RESULT)).toContain('Wolf Cloak');
});

test.each([
  [true, 'Sent. Share Help Link'],
  [false, 'Sent.'],
])('the player can share a link only if the call for help was sent (%s)', async (txn, answer) => {
  await doQuest(
    { ...DONE, help_button: { text: 'Ask' } },
    { 'do_ask_for_quest_help/': { response: { txn, msg: 'Sent.' } } },
  );
  // Replaces the plugin call, so that nothing is really shared and the arguments can be read
  // afterwards.
  const share = vi.spyOn(OrrinMobile.framework, 'plugin').mockReturnValue(undefined as never);
  await tap('#bb_ask_for_quest_help');
  expect(server.requests.at(-1)).toMatchObject({ path: 'do_ask_for_quest_help/', data: { quest_id: '7' } });
  // The result is closed because asking for help clears it before the request is sent.
  expect([isOpen(RESULT), text('#quest_help_response_results')]).toEqual([false, answer]);
  // After a refusal there is no such button, and triggering a click on an empty selection does
  // nothing.
  $('#bb_share_quest_link').trigger('click');
  const links = share.mock.calls.filter(([name]) => name === 'ZEPShare').map(([, , args]) => args);
  expect(links).toHaveLength(txn ? 1 : 0);
  // The link names the player 1001 first and the quest 7 second.
  if (txn) expect(links[0]).toMatchObject([{ url: expect.stringContaining('/quests/help/1001/7?') }]);
  // A tap on the link also reaches the panel and closes it. Without the link the panel stays open.
  expect(isOpen('#quest_help_response_results')).toBe(!txn);
});
