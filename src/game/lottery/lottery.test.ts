/*
 * Plays the lottery against a simulated server: a test sets the answers, taps buttons, and checks
 * the texts on the screen and the requests sent. Before each test a new game opens the lottery and
 * waits until the server is idle. Answers have to be set with `reply` before the tap that asks for
 * them. Most tests go through the page, while the rules for picking numbers are also checked on
 * `Picks` alone.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../testing/game';
import { tap, text, texts } from '../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../testing/server';
import { OrrinMobile } from '../application';
import { lottery } from '../application/navigation/screens';
import type { LotteryAnswer, MyTickets, TicketPurchase, Validation } from './answers';
import { Picks } from './picks/picks';

/**
 * Keeps the numbers as texts with their leading zeros: '01 18' gives the stones '01' and '18'.
 */
const stones = (numbers: string) => numbers.split(' ').map((ticket_number) => ({ ticket_number }));
/**
 * Mixes numbers and texts on purpose of coverage: the stone 7 has to appear as '07', and the one
 * with an empty number is left out, so six entries give five stones.
 */
const LOTTERY: LotteryAnswer = {
  lottery_data: {
    current_jackpot: '1234.9',
    my_tickets_alert_number: '1',
    ticket_count: '3',
    last_draw_id: 411,
    last_draw_winning_numbers: [{ ticket_number: 7 }, ...stones('01 18 12 03'), { ticket_number: '' }],
    current_draw_id: 412,
  },
  estimated_next_draw_in: '61',
};
const BOUGHT: TicketPurchase = { txn_result: '1', purchased_tickets: [{ ticket_numbers: stones('01 02 03 04 05') }] };

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ answers: { 'load_lottery_data/': LOTTERY } });
  lottery().showLottery();
  await server.idle();
  // Drops the requests of the setup, so that tests can count their own from zero.
  server.requests.length = 0;
});

/**
 * Merges into the present answers, so paths that a test doesn't name keep their earlier answer.
 */
const reply = (answers: Replies) => Object.assign(server.answers, answers);
const sent = (path: string) => server.requests.find((request) => request.path === path)?.data;
/**
 * Gives an empty text if no card is open, which tests use to check that a card has closed.
 */
const title = () => text('#lottery_modal h2:first-child');
const notice = () => text('#attribute_response_panel_contents');
/**
 * Setting a value by code fires no event, so the change has to be triggered as well.
 */
const choose = (select: string, value: string) => $(select).val(value).trigger('change');

test('the screen shows the jackpot and the next draw, whether the server sends numbers or texts', () => {
  expect(text('.clock')).toBe('1,234 FP');
  expect(texts('#lottery_content .stones b')).toEqual(['07', '01', '18', '12', '03']);
  // The badge shows the ticket count 3, not the alert flag '1', and 61 seconds read as 1:01.
  expect([text('#my-tickets-button .badge'), text('#next-draw-timer')]).toEqual(['3', '1:01']);
});

test.each([
  ['after a draw the lottery is reloaded', 1, '1:01', 1],
  ['without a time for the next draw nothing is reloaded', 0, 'In Progress...', 0],
])('%s', async (_, estimated_next_draw_in, time, requests) => {
  // Only the timeouts are faked, so `Date` runs on in real time. `vi.waitFor` moves the faked
  // timers forward as it polls.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  lottery().launchInit({ ...LOTTERY, estimated_next_draw_in });
  await vi.waitFor(() => expect(text('#next-draw-timer')).toBe('In Progress...'), { timeout: 4000 });
  // Passes a minute at once, so that a reload planned for after the draw would happen now. Real
  // timers have to be back before waiting for the server.
  vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  await server.idle();
  // In the first case the reload brings `LOTTERY` with its 61 seconds, so a new countdown starts.
  // In the second, the minute passes without a request.
  expect([text('#next-draw-timer'), requestedPaths().length]).toEqual([time, requests]);
});

// Each case gives another reason for the refusal and another form of absent data: no field, an
// empty object and null.
test.each<LotteryAnswer>([
  { lottery_closed: '1', lottery_error_msg: 'Come back at noon.' },
  { valid_level_requirement: '0', lottery_data: {}, lottery_error_msg: 'Come back at noon.' },
  { invalid_lottery_version: true, lottery_data: null, lottery_error_msg: 'Come back at noon.' },
])('%o draws the available data and shows the reason', async (answer) => {
  lottery().launchInit(answer);
  expect([notice(), text('#next-draw-timer')]).toEqual(['Come back at noon. Continue', 'In Progress...']);
  // The first step back closes only the notice and leaves the lottery open below it.
  OrrinMobile.catchBackButton();
  expect([OrrinMobile.getCurrentContext(), notice()]).toEqual(['lottery_view', '']);
});

test('players can buy several quick picks, which are then added to the number of tickets', async () => {
  reply({ buy_quick_picks: BOUGHT });
  choose('#quick_pick_select', '5');
  expect(text('#quick-pick-button')).toBe('Buy 5 Quick Pick(s)');
  await tap('#quick-pick-button');
  // The view holds the number 5, but the request is compared in its sent form, where it is a text.
  expect(sent('buy_quick_picks')).toMatchObject({ numberOfTickets: '5', req_id: 'LotteryView.buyQuickPick' });
  expect(texts('#lottery_modal .stones')).toEqual(['0102030405']);
  // Has to be set before going back, because closing the card reloads the lottery.
  reply({ 'load_lottery_data/': { lottery_data: { my_tickets_alert_number: true, ticket_count: 8 } } });
  OrrinMobile.catchBackButton();
  await server.idle();
  // The badge takes the new count of 8, while the chosen 5 quick picks survive the reload.
  expect([title(), text('#my-tickets-button .badge'), text('#quick-pick-count')]).toEqual(['', '8', '5']);
});

// Missing points take precedence if there are more than 0; with 0 the server's message is shown.
// The last case has no `txn_result` at all and is still a refusal.
test.each<[TicketPurchase, string]>([
  [{ txn_result: false, points_needed: '12' }, 'NOT ENOUGH FP! You need 12 more. Continue'],
  [{ txn_result: '0', points_needed: 0, lottery_error_msg: 'Not today.' }, 'Not today. Continue'],
  [{ valid_level_requirement: false, lottery_error_msg: 'Not today.' }, 'Not today. Continue'],
])('a purchase that is refused with %o shows the reason', async (answer, reason) => {
  reply({ buy_quick_picks: answer });
  await tap('#quick-pick-button');
  expect([notice(), title()]).toEqual([reason, '']);
});

test('the daily limit is shown in a toast', async () => {
  // The status alone identifies the limit here, as there is neither a message nor a number of
  // points.
  reply({ buy_quick_picks: { txn_result: false, status: 'purchased_exceed_limit' } });
  await tap('#quick-pick-button');
  expect(text('.toast')).toBe('Daily Purchase Limit Exceeded');
});

/**
 * `:contains` also finds parts of a text, so the numbers must be given with two digits: '1' would
 * match '01', '10' and more.
 */
const pick = (numbers: string) => {
  for (const number of numbers.split(' ')) $(`.lottery-number-select:contains(${number})`).trigger('click');
};

test('chosen numbers are sent in the order of picking', async () => {
  reply({ 'buy_manual_pick/': BOUGHT });
  await tap('#select-picks-button');
  pick('07 01 18 12');
  // Four of five numbers are chosen, so the ticket can't be bought yet.
  expect($('#buy-tickets-button-link').hasClass('disabled')).toBe(true);
  // '03' fills the ticket, and '09' is ignored as a sixth number.
  pick('03 09');
  expect(text('#lottery_pick')).toBe('0701181203');
  await tap('#new-button-span');
  // Picked in falling order, so that sorting the numbers would make the test fail.
  pick('05 04 03 02 01');
  expect(text('#buy-tickets-button-link')).toBe('2 Tickets for 4 FP');
  await tap('#buy-tickets-button-link');
  // jQuery adds the brackets to the name when it sends an array. Each ticket is one text with its
  // numbers separated by spaces.
  expect(sent('buy_manual_pick/')).toMatchObject({ 'ticket_numbers[]': ['07 01 18 12 03', '05 04 03 02 01'] });
  expect(title()).toBe('Congratulations');
});

// The second value is the title left after the refusal. Lacking points close the card, while the
// other two refusals keep it and the chosen numbers.
test.each<[TicketPurchase, string]>([
  [{ txn_result: false, points_needed: 2 }, ''],
  [{ txn_result: false, invalid_lottery_version: 1, lottery_error_msg: 'Too old.' }, 'SELECT YOUR NUMBERS'],
  [{ txn: false, msg: 'Ask again.' } as TicketPurchase, 'SELECT YOUR NUMBERS'],
])('after a refusal with %o the screen below can be used', async (answer, left) => {
  reply({ 'buy_manual_pick/': answer, 'load_lottery_draw_results/': {} });
  await tap('#select-picks-button');
  pick('07 01 18 12 03');
  await tap('#buy-tickets-button-link');
  expect([title(), notice()]).toEqual([left, expect.stringMatching(/./)]);
  // One step back closes the notice, and a second is needed where the card is still open.
  OrrinMobile.catchBackButton();
  if (left) OrrinMobile.catchBackButton();
  await server.idle();
  await tap('#draw-results-button');
  expect(title()).toBe('Draw Results');
});

test('after a lost answer the card closes and the number of tickets is reloaded', async () => {
  await tap('#select-picks-button');
  pick('07 01 18 12 03');
  // Set after the picking but before the purchase, so that the reload after the failure finds the
  // new count of 4.
  reply({
    'buy_manual_pick/': fails(500),
    'load_lottery_data/': { lottery_data: { my_tickets_alert_number: true, ticket_count: 4 } },
  });
  await tap('#buy-tickets-button-link');
  await server.idle();
  expect([title(), text('#my-tickets-button .badge')]).toEqual(['', '4']);
  // The card goes away through `leave`, which doesn't reload. Using `close` there would add a
  // second request.
  expect(requestedPaths().filter((path) => path === 'load_lottery_data/')).toHaveLength(1);
});

test('a full ticket takes no sixth number, and removing one closes the gap', () => {
  // Five places on a ticket and at most two tickets.
  const picks = new Picks(5, 2);
  for (const number of ['07', '01', '18', '12', '03', '09']) picks.toggle(number);
  // The sixth number '09' was ignored, so taking '01' out of 07 01 18 12 03 leaves four numbers in
  // their order.
  picks.toggle('01');
  expect([picks.current, picks.isFull]).toEqual([['07', '18', '12', '03'], false]);
  // Has no effect while the ticket has an empty place, so there is still one ticket.
  picks.add();
  expect(picks.tickets).toHaveLength(1);
  picks.toggle('05');
  picks.add();
  for (const number of ['01', '02', '03', '04', '05']) picks.toggle(number);
  // The second ticket is full, but the limit of two is reached.
  expect([picks.isFull, picks.canAdd]).toEqual([true, false]);
  // Drops the second ticket and returns to the first with its numbers intact.
  picks.remove();
  expect(picks.current).toEqual(['07', '18', '12', '03', '05']);
  // Removing the last ticket leaves an empty one, so there is always a ticket to fill.
  picks.remove();
  expect(picks.tickets).toEqual([[]]);
});

/**
 * Without winning numbers the list is empty, as for a draw that is still to come.
 */
const draw = (draw_id: number, winning = '') => ({
  draw_id,
  winning_numbers: winning ? stones(winning) : [],
  tickets: [
    {
      tickets: [
        { number: 7, status: 'matched' },
        { number: '01', status: 'sunk "x"' },
      ],
    },
  ],
});
/**
 * Draw 412 is still to come, and 411 waits for validation. The current id is a text while the
 * draws have numbers, so comparing them strictly would lose the time in the heading.
 */
const TICKETS: MyTickets = {
  lottery_draw_tickets: [{ draw_id: 412 }, { draw_id: 411 }],
  user_lottery_tickets: [draw(412), draw(411, '07 02 03 04 05')],
  unvalidated_user_tickets: [draw(411, '07 02 03 04 05')],
  total_unvalidated_tickets: '1',
  current_draw_id: '412',
  next_draw_in: '5h 2m',
};
/**
 * Sections that aren't selected stay in the page with the class `hide`, so they have to be
 * filtered out.
 */
const shown = () => texts('#lottery_tickets section:not(.hide) h3');

test('a free ticket is shown until a draw is selected', async () => {
  reply({ my_tickets_data: { ...TICKETS, free_ticket: { draw_id: 412, ticket_numbers: stones('01 02 03 04 05') } } });
  await tap('#my-tickets-button');
  // The free ticket belongs to none of the options, so the select has no value until the player
  // chooses a draw.
  expect([shown(), $('#draw-tickets-select').val()]).toEqual([['Draw #412'], null]);
  expect(text('#lottery_tickets')).toContain('1 Free Daily Lottery Ticket!');
  choose('#draw-tickets-select', '412');
  expect(shown()).toEqual(['Draw #412 ( in 5h 2m )']);
  choose('#draw-tickets-select', '411');
  expect(shown()).toEqual(['Draw #411']);
  expect(texts('#lottery_tickets section:not(.hide) .matched')).toEqual(['07']);
});

// All of these count as no free ticket, including the empty array and the empty object, which are
// truthy in JavaScript.
test.each([[], {}, false, null])('with %o in place of a free ticket the first draw is shown', async (free_ticket) => {
  reply({ my_tickets_data: { ...TICKETS, free_ticket } as MyTickets });
  await tap('#my-tickets-button');
  expect(shown()).toEqual(['Draw #412 ( in 5h 2m )']);
});

// Covers null, a missing list, an empty one and an object in place of a list.
test.each<MyTickets>([
  { user_lottery_tickets: null },
  { user_lottery_tickets: [], unvalidated_user_tickets: {} as never },
])('players without tickets see a message on both tabs: %o', async (answer) => {
  reply({ my_tickets_data: { current_draw_id: 412, ...answer } });
  await tap('#my-tickets-button');
  expect(texts('#lottery_modal .empty')).toEqual(Array(2).fill('No Lottery Draws were found'));
});

/**
 * Both answers are set first, because the tickets are loaded before the validation and may be
 * loaded again after it.
 */
async function validate(answer: Validation | ReturnType<typeof fails>): Promise<void> {
  reply({ my_tickets_data: TICKETS, 'validate_tickets/': answer });
  await tap('#my-tickets-button');
  await tap('#unvalidated-tab');
  await tap('.validate_ticket');
}

test('winners see each prize and the number of other winners', async () => {
  await validate({
    winner: '1',
    rewards: [
      { type: 'cash', value: 1234567 },
      { type: 'offer_points', value: '51' },
      { type: 'goat' as never, value: 1 },
    ],
    reward_matches: { 5: 1 },
    prize_table_draw_matches: { draw_size: '1284.7', match_5: '1', match_2: 0 },
    validated_tickets: [draw(411)],
  });
  expect(sent('validate_tickets/')).toMatchObject({ draw_id: '411' });
  // The unknown kind of prize is left out, and the points come before the cash although the server
  // sent them the other way round.
  expect(texts('.won-line')).toEqual(['51 Bonus FPs', '$1,234,567.00 Bonus Cash']);
  expect(text('.lottery-win')).toContain('Jackpot Winner!');
  // The cells run together: 'x1', '5/5' and '1,284 FP' for five matches, then 'x0', '4/5' and '50
  // FP', where the missing `match_4` counts as 0. The slice skips the heading row.
  expect(texts('.prize-table tr').slice(1, 3)).toEqual(['x15/51,284 FP', 'x04/550 FP']);
  expect(texts('.prize-table .won')).toEqual(['x1']);
});

test('players who close the card during the validation see their prize in a toast', async () => {
  // Holds the answer back until `release`, so that the card can be closed while the validation is
  // under way.
  const slow = held<Validation>({ winner: 1, rewards: [{ type: 'free_ticket', value: 1 }] });
  reply({ my_tickets_data: TICKETS, 'validate_tickets/': slow });
  await tap('#my-tickets-button');
  $('.validate_ticket').trigger('click');
  $('.alert-close').trigger('click');
  reply({ 'load_lottery_data/': { lottery_data: { my_tickets_alert_number: true, ticket_count: 1 } } });
  slow.release();
  await server.idle();
  expect([text('.toast'), title()]).toEqual(['CONGRATS, YOU WIN! 1 Free Tickets', '']);
  expect(text('#my-tickets-button .badge')).toBe('1');
});

// A reward is not shown if `winner` reads as false, and a missing `winner` counts as no win.
test.each<Validation>([{ winner: '0', rewards: [{ type: 'xp', value: 5 }] }, { validated_tickets: [] }])(
  'players who have won nothing see a message, even if fields are missing: %o',
  async (answer) => {
    await validate(answer);
    expect([title(), text('.lottery-win'), text('#lottery_modal .empty')]).toEqual([
      'SORRY, TRY AGAIN!',
      '',
      'No Lottery Draws were found',
    ]);
  },
);

test.each<[string, Validation | ReturnType<typeof fails>, string]>([
  ['refused', { txn: false, msg: 'Done already.' } as Validation, 'Done already. Continue'],
  [
    'out of date',
    { invalid_lottery_version: '1', lottery_error_msg: 'Too old.', validated_tickets: [] },
    'Too old. Continue',
  ],
  ['lost', fails(500), ''],
])('if the validation is %s, the tickets stay open and are reloaded', async (_how, answer, reason) => {
  await validate(answer);
  // A lost answer has no expected text in the table, so its notice isn't compared.
  if (reason) expect(notice()).toBe(reason);
  // 'Unvalidated1' is the tab's label followed by its count of 1. The reload must not switch back
  // to the first tab.
  expect([title(), text('#lottery_modal .tabs .chosen')]).toEqual(['MY TICKETS', 'Unvalidated1']);
  // One request opened the card, and the other is the reload.
  expect(requestedPaths().filter((path) => path === 'my_tickets_data')).toHaveLength(2);
});

test('the numbers of past draws have two digits each', async () => {
  // The first number has lost its leading zero: 701181203 is filled up to 0701181203 and then
  // split into 07 01 18 12 03. A draw without a number shows five times 00.
  const lottery_draw_tickets = [
    { draw_id: 411, winning_number: 701181203, match_4: 2 },
    { draw_id: 410, winning_number: '1002030405' },
    { draw_id: 409 },
  ];
  reply({ 'load_lottery_draw_results/': { lottery_draw_tickets } });
  await tap('#draw-results-button');
  const stonesNow = () => text('#lottery_modal .stones');
  expect([stonesNow(), text('.prize-table .won')]).toEqual(['0701181203', 'x2']);
  // The options are numbered by their position in the list, not by the draw's id.
  choose('#draw-results-select', '1');
  expect([stonesNow(), text('.prize-table .won')]).toEqual(['1002030405', '']);
  choose('#draw-results-select', '2');
  expect(stonesNow()).toBe('0000000000');
});
