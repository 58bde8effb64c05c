/*
 * Draws the quest list from answers given in each test, then checks its order, buttons, travel,
 * scroll position and how it copes with odd data. `open` starts the game and draws the list, and
 * the tests then tap in it and read the page. Requests are counted from the moment the list is
 * drawn. Answers that a tap will need are passed to `open` up front.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text, texts } from '../../testing/player';
import type { GameServer, Replies } from '../../testing/server';
import { fails, requestedPaths } from '../../testing/server';
import { player, Router } from '../application';
import type { Journey, Quest, QuestList } from './answers';

const BEAR: Quest = { id: 7, name: 'Outstare the Bear', en: 5, cash_val: 12000, xp: '+6 XP', rate: 40 };
const place = (loc_id: number, loc_name: string, locked?: string) => ({ loc_id, loc_name, loc_src: '/x.png', locked });
/**
 * The current location is the string '1' while the ids of the places are numbers, so the two have
 * to match across types.
 */
const JOURNEY: Journey = {
  current: '1',
  loc_name: 'Home Fjord',
  loc_prog: 25,
  loc_complete: false,
  loc_item: [place(1, 'Home Fjord'), place(2, 'Frost Bay'), place(3, 'Iron Wood', 'Come back at level 4.')],
};
const location = { loc_name: 'Frost Bay', loc_img: '/bay.png' };

let server: GameServer;

/**
 * Fields in `list` replace the defaults, so a test names just what differs. The player has 5
 * energy, exactly what the default quest costs.
 */
async function open(list: Partial<QuestList>, answers?: Replies): Promise<void> {
  const user = { u_id: 1001, char_sel: false, en: 5, gen_friend: 1, gen_max_friend: 1 } as const;
  server = await startGame({ answers: { 'load_user/': { user }, ...answers } });
  // Forgets the requests of the start, so that `requestedPaths` lists only what the test itself
  // causes.
  server.requests.length = 0;
  Router.redirect({ quests: [BEAR], location, loc_data: JOURNEY, ...list });
}
const names = () => texts('#quest_collection h3');

// The place after the current one is offered: Frost Bay after '1', Iron Wood after 2, and nothing
// after 3.
test.each<[string, Partial<Journey>, string[], string]>([
  ['is listed last', {}, [BEAR.name, 'Frost Bay'], 'Travel to Frost Bay'],
  ['is listed first after all quests are done', { loc_complete: true }, ['Frost Bay', BEAR.name], 'DO ADVENTURE!'],
  ['can be locked', { current: 2 }, [BEAR.name, 'Iron Wood'], 'Location Locked'],
  ['is missing at the last location', { current: 3 }, [BEAR.name], 'DO ADVENTURE!'],
])('the next location %s', async (_where, more, order, lastButton) => {
  await open({ loc_data: { ...JOURNEY, ...more } });
  expect(names()).toEqual(order);
  // Checks the order a second time through the button. With all quests done the last entry is a
  // quest, so its button says 'DO ADVENTURE!'.
  expect(text('#quest_collection > :last-child .button')).toBe(lastButton);
});

const axe = { id: 1, name: 'Axe', src: '/axe.png', qty: 2, need: 1, cost: 90 };

// Only the first case may send a request. The missing item opens a card instead, and for the
// locked quest `#quest_content` just shows that the list is still there.
test.each<[string, Partial<Quest>, string, string, string[]]>([
  ['can be done', { inv_in: [axe] }, 'DO ADVENTURE!', '#quest_response_container', ['do_quest/7']],
  ['lacks an item', { inv_in: [{ ...axe, is_short: true }] }, 'DO ADVENTURE!', '#inline_card_container', []],
  ['is locked', { locked: { msg: 'Level 9' } }, 'LOCKED', '#quest_content', []],
])('a quest that %s', async (_state, more, button, opened, requests) => {
  await open({ quests: [{ ...BEAR, ...more }] }, { 'do_quest/7': {} });
  expect(text('.quest-li .button')).toBe(button);
  await tap('.quest-li .button');
  expect($(opened)).toHaveLength(1);
  expect(requestedPaths()).toEqual(requests);
});

test.each([null, '', {}, []])('the quests are shown even if the server sends %j for an empty list', async (none) => {
  // The cast lets the wrong shapes past the type check, since the types promise lists.
  const list = none as never;
  await open({ quests: [{ ...BEAR, inv_in: list }], loc_data: { ...JOURNEY, loc_item: list } }, { 'do_quest/7': {} });
  expect(names()).toEqual([BEAR.name]);
  // A list of needed items that holds nothing must not count as a missing item, so the tap does
  // the quest.
  await tap('.quest-li .button');
  expect(requestedPaths()).toEqual(['do_quest/7']);
});

test('the card for an arrival only shows after travelling from the list, not from the pictures', async () => {
  const arrival: QuestList = { quests: [], location, travel: true };
  // Both taps below get this same answer, so the difference in the card comes from the way of
  // travelling alone.
  await open({}, { 'do_location_new/2/quest': arrival });
  await tap('.bb_travel_location');
  expect(names()).toEqual([]);
  expect(text('#inline_card_container')).toBe('');

  // The first arrival has emptied the list, so it is drawn again before the second way is tried.
  Router.redirect({ quests: [BEAR], loc_data: JOURNEY });
  await tap('.quest_travel');
  expect(names()).toEqual([]);
  expect(text('#inline_card_container')).toContain('You successfully travelled to Frost Bay');
});

test('the quests of a new location are shown even if the answer lacks `travel`', async () => {
  await open({}, { 'do_location_new/2/quest': { quests: [] } });
  await tap('.quest_travel');
  // A missing `travel` is not a refusal: the old quest is gone, but no card announces an arrival.
  expect([names(), text('#inline_card_container')]).toEqual([[], '']);
});

// A refusal can come as `travel: false` or as `txn: false`, and both have to keep the player where
// they are.
test.each([
  ['.bb_travel_location', { travel: false }],
  ['.quest_travel', { txn: false }],
])('a refusal after a tap on %s shows the reason and keeps the list', async (way, verdict) => {
  await open({}, { 'do_location_new/2/quest': { ...verdict, msg: 'The <b>ice</b> is thin.' } });
  await tap(way);
  expect(text('#inline_card_container')).toContain('The ice is thin.');
  expect(names()).toContain(BEAR.name);
});

test('the list is refreshed after the answer to a purchase got lost', async () => {
  const answers = {
    [`do_quest_buy/${BEAR.id}`]: fails(500),
    'refresh_user/': {},
    'load_quest/': { quests: [{ ...BEAR, inv_in: [] }] },
  };
  // The short item gives the row its button for buying, which opens the card with the purchase.
  await open({ quests: [{ ...BEAR, inv_in: [{ ...axe, is_short: true }] }] }, answers as Replies);
  await tap('.quest-buy-items');
  await tap('.bb_buy_quest_items_card');
  // The lost answer can't tell whether the items were bought. The reloaded quest has no short
  // items, so the row swaps the button for buying for the one that does the quest.
  expect([$('.quest-buy-items').length, $('.quest-action').length]).toEqual([0, 1]);
});

test('the quest that the player was looking for is scrolled to the top and highlighted', async () => {
  // Nine rows make the list long enough to scroll.
  const quests = Array.from({ length: 9 }, (_, id) => ({ ...BEAR, id }));
  await open({ quests, l_id: 1, q_id: 4 });
  // Polls because the scrolling may not be finished at once. A precision of 0 digits accepts a
  // difference below half a pixel.
  await expect.poll(() => $('#quest_entry_4').offset()?.top).toBeCloseTo($('#page_wrapper').offset()?.top ?? 0, 0);
  expect($('.border-yellow').attr('id')).toBe('quest_entry_4');
});

test('going back from a result restores the scroll position, other ways lead to the top', async () => {
  const quests = Array.from({ length: 9 }, (_, id) => ({ ...BEAR, id }));
  const done = { quest_response: { txn: true, cash: '+90', xp: '+6 XP' } } as const;
  await open({ quests }, { 'do_quest/4': done, 'load_quest/': { quests, loc_data: JOURNEY } });
  // Rounded, because browsers may report fractions of a pixel.
  const scrolled = () => Math.round($('#page_wrapper').scrollTop() ?? 0);
  $('#page_wrapper').scrollTop(300);
  // The row stores the scroll position before the result screen replaces the list.
  await tap('#quest_entry_4 .quest-action');
  await tap('#bb_quest_back_to_list');
  expect(scrolled()).toBe(300);

  await tap('#quest_entry_4 .quest-action');
  // Another location arrives while a position is stored. It belongs to the old list and must not
  // be applied.
  Router.redirect({ quests, loc_data: { ...JOURNEY, current: 2 } });
  expect(scrolled()).toBe(0);

  $('#page_wrapper').scrollTop(300);
  await tap('#quest_entry_4 .quest-action');
  // Leaving through the home button has to drop the stored position as well, although the same
  // quests are shown afterwards.
  await tap('#nav_home');
  Router.redirect({ quests });
  expect(scrolled()).toBe(0);
});

test('going back from a boss restores the scroll position too', async () => {
  const quests = Array.from({ length: 9 }, (_, id) => ({ ...BEAR, id }));
  const boss = { id: 9, name: 'The Drain', action: 'attack' } as const;
  const list = { quests, loc_data: { ...JOURNEY, loc_item: [{ ...place(1, 'Home Fjord'), boss }] } };
  await open(list, { 'load_quest/': list });
  $('#page_wrapper').scrollTop(300);
  $('.boss-entry').trigger('click');
  // Draws the boss screen directly, in place of the answer to the tap.
  Router.redirect({ boss });
  await tap('#bb_boss_back_to_list');
  expect(Math.round($('#page_wrapper').scrollTop() ?? 0)).toBe(300);
});

test('the cost in energy is amber while the player has too little', async () => {
  await open({ quests: [{ ...BEAR, en: 6 }] });
  const isAmber = () => $('.quest-energy').hasClass('amber');
  expect(isAmber()).toBe(true);
  // Changes the player without drawing the list again, so the colour has to follow the model. With
  // 5 of 6 energy the cost is amber, with exactly 6 it is not.
  player().set({ en: 6 });
  expect(isAmber()).toBe(false);
});

test.each([
  '<img src=x onerror="window.hacked = true">',
  'Rindfleischetikettierungsüberwachungsaufgabenübertragungsgesetz'.repeat(3),
  'صيد الذئاب الرمادية 🐺🐺🐺 {{name}}',
])('the name "%s" is shown as plain text and fits on the screen', async (name) => {
  const items = [{ ...axe, name, is_short: true }];
  // The name is put into each text that the list can show, including the items and the reason for
  // the lock.
  const quest = { ...BEAR, name, inv_in: items, inv_out: items, locked: { msg: name } };
  const loc_item = [place(1, name, name), place(2, name, name)];
  await open({ quests: [quest], loc_data: { ...JOURNEY, loc_name: name, loc_item } });
  expect(names()).toEqual([name, name]);
  const page = document.querySelector('#page_wrapper') as HTMLElement;
  // Equal widths mean that nothing sticks out sideways, even a long word without a space to break
  // at.
  expect(page.scrollWidth).toBe(page.clientWidth);
  // If the name were inserted as markup, the broken image would run its handler and set this
  // property.
  expect(window).not.toHaveProperty('hacked');
});

test("the location's boss is listed below the quests, with a running countdown", async () => {
  const boss = { id: 9, u_id: 1001, name: 'The Drain', action: 'attack', timer: { time: 90 }, ts: 'soon' } as const;
  const [home, ...others] = JOURNEY.loc_item;
  await open({ loc_data: { ...JOURNEY, loc_item: [{ ...place(1, 'Home Fjord'), ...home, boss }, ...others] } });
  expect(names()).toEqual([BEAR.name, 'The Drain', 'Frost Bay']);
  // 90 seconds are 1:30, and the pattern accepts down to 1:20 for slow runs. The attribute
  // selector is needed because an id that starts with a digit isn't valid after a plain `#`.
  expect(text('[id="9_1001_clock"]')).toMatch(/^1:(30|2\d)$/);
});
