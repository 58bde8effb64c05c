/*
 * Tests the life of the card layer: how cards replace each other, what a dismissal does to
 * callbacks, context and events, and what happens when an answer is late or broken. `open` starts
 * a game and stores its framework, card view and event list in shared variables. A test that needs
 * other answers calls it again, which replaces all three. A container of length 0 means that no
 * card is on the page.
 */
import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../framework/index';
import { startGame } from '../../testing/game';
import { tap } from '../../testing/player';
import { fails, garbled, held } from '../../testing/server';
import { OrrinMobile } from '../application';
import type { InlineCardView } from './inline-card-view';
import type { InlineCardRequest } from './table';

let framework: Framework;
let card: InlineCardView;
/** Events sent on the channel "app". */
let sentEvents: string[];

beforeEach(async () => {
  await open();
});

async function open(answers?: NonNullable<Parameters<typeof startGame>[0]>['answers']) {
  const server = await startGame({ answers: { 'refresh_user/': {}, ...answers } });
  framework = OrrinMobile.framework;
  card = framework.fetchView('inline_card') as InlineCardView;
  sentEvents = [];
  // Subscribes after the start, so events sent while `startGame` runs aren't recorded.
  framework.subscribe({ handleEvent: (...[event]) => void sentEvents.push(event) }, 'app');
  return server;
}

const container = () => $('#inline_card_container');
const tapCard = (selector: string) => tap(`#inline_card_container ${selector}`);
const callback = (fn: () => void) => framework.newCallback({ fn, scope: card, args: [] });

test('the callback of a replaced card runs when the new card closes', () => {
  const closed = vi.fn();
  card.render('modal', { msg: 'First', close_callback: callback(closed) });
  // This card brings no callback. `render` neither runs nor clears the one it finds, so the first
  // card's callback keeps waiting.
  card.render('modal', 'Second');
  expect(container().text().trim()).toBe('Second');
  expect([container().length, sentEvents, closed.mock.calls.length]).toEqual([1, [], 0]);

  tapCard('.bb_close_inline_card');
  // No card is open any more. The event is sent a second time, but the callback was cleared by the
  // first dismissal and doesn't run again.
  card.dismissCard();
  expect([container().length, closed.mock.calls.length]).toEqual([0, 1]);
  expect(sentEvents).toEqual(['inline_card_dismissed', 'inline_card_dismissed']);
});

test('the callback of a closing card can open the next card, with a callback of its own', () => {
  const closed = vi.fn();
  // `dismissCard` clears the old callback before running it. In the other order, it would wipe out
  // the one that this card sets.
  const next = () => card.render('modal', { msg: 'Second', close_callback: callback(closed) });
  OrrinMobile.setInlineContext('quest_list_view');
  OrrinMobile.setModalContext('profile_modal_view');
  card.render('modal', { msg: 'First', close_callback: callback(next) });
  tapCard('#bb_inline_card_modal');
  expect(container().text().trim()).toBe('Second');

  tapCard('#bb_inline_card_modal');
  expect([container().length, closed.mock.calls.length]).toEqual([0, 1]);
  // The first tap didn't revert the context, because another card was open after the callback. The
  // second tap did.
  expect(OrrinMobile.getCurrentContext()).toBe('quest_list_view');
});

test("the close button doesn't scroll with a card that is taller than the screen", () => {
  card.render('modal', { msg: 'Much to read. '.repeat(400) });
  const cross = () => container().find('.alert-close')[0]?.getBoundingClientRect().top;
  const before = cross();
  container().scrollTop(500);
  // Reading 500 back proves that the container really scrolled. With a shorter card the position
  // would stay lower, and an unmoved button would prove nothing.
  expect([container().scrollTop(), cross()]).toEqual([500, before]);
});

test('a silent dismissal keeps the current context and sends no event', () => {
  OrrinMobile.setModalContext('profile_modal_view');
  // Drops whatever setting the context has sent.
  sentEvents = [];
  card.render('modal', 'Hello');
  // Only the value `true` is silent. A tap calls the same method with an event object, which has
  // to count as an ordinary dismissal.
  card.dismissCard(true);
  expect([container().length, sentEvents]).toEqual([0, []]);
  expect(OrrinMobile.getCurrentContext()).toBe('profile_modal_view');
});

test('a panel that opens without a card on the screen keeps the current context', () => {
  OrrinMobile.setModalContext('profile_modal_view');
  // The event does reach `dismissCard`, but no layer was on the page before, so the context isn't
  // reverted.
  framework.notify('launching_energy_panel', 'panel');
  expect(OrrinMobile.getCurrentContext()).toBe('profile_modal_view');
});

test('some cards cover header and footer too', () => {
  const place = () => [container().parent().attr('id'), container().hasClass('top-0'), container().hasClass('pt-100')];
  card.render('modal', 'Hello');
  expect(place()).toEqual(['game_container', false, false]);
  // 1 is truthy without being `true`: the layer moves to `#mobile_wrapper` but gets none of the
  // extra classes.
  card.render('modal', 'Hello', 1);
  expect(place()).toEqual(['mobile_wrapper', false, false]);
  card.render('modal', 'Hello', true);
  expect(place()).toEqual(['mobile_wrapper', true, true]);
  // Here the key chooses the parent and the card's own `layer` brings the classes, so `pt-100` is
  // missing.
  card.render('modal_full', 'Hello');
  expect(place()).toEqual(['mobile_wrapper', true, false]);
});

test('a card closes when a panel opens, except for the quick menu', () => {
  card.render('modal', 'Hello');
  // The quick menu isn't among the closing events.
  framework.notify('launching_quick_view_menu_panel', 'panel');
  expect(container().length).toBe(1);
  framework.notify('launching_energy_panel', 'panel');
  expect(container().length).toBe(0);
});

test('buying energy closes only the card that offers it', async () => {
  const server = await open({ 'do_get_energy_cost_and_boosts/': {} });
  card.render('modal', 'A friend has sent you an axe');
  // This card offers no refill, so the event is compared with "undefined_purchased" and doesn't
  // match.
  framework.notify('energy_purchased', 'app_user');
  expect(container().length).toBe(1);

  card.render('no_energy');
  await server.idle();
  framework.notify('energy_purchased', 'app_user');
  expect(container().length).toBe(0);
});

test("an unknown card key doesn't leave the page dimmed", () => {
  card.render('modal', 'Hello');
  card.render('bank');
  // The cast gets an unknown key past the type check. `render` removes the open layer before it
  // looks for the definition, so only a log entry remains.
  card.render('nothing' as 'bank');
  expect(container().length).toBe(0);
});

test("a card that throws while it is drawn doesn't leave the page dimmed", () => {
  // The error still has to reach the caller; only the half-drawn layer must go.
  expect(() => card.render('land_upgrade', { name: 'Half a record' } as never)).toThrow();
  expect(container().length).toBe(0);
});

test.each([
  ['fails', fails(500)],
  ["can't be parsed", garbled('<html>')],
  ['ends the session', { invalid: true }],
])('a loading card closes when its answer %s', async (_how, answer) => {
  const server = await open({ 'do_get_energy_cost_and_boosts/': answer });
  card.render('no_energy');
  // The card can be closed while it is still loading, so the player needn't wait for the answer.
  expect(container().find('.bb_close_inline_card').length).toBe(1);
  await server.idle();
  expect(container().length).toBe(0);
});

test('an answer that comes after its card was closed draws nothing', async () => {
  const answer = held({});
  const server = await open({ 'do_get_energy_cost_and_boosts/': answer });
  card.render('no_energy');
  tapCard('.bb_close_inline_card');
  // With another card open, the late answer must neither draw over it nor close it.
  card.render('modal', 'Hello');
  answer.release();
  await server.idle();
  expect(container().text().trim()).toBe('Hello');
});

test('a message from support keeps simple markup, but no scripts', () => {
  // The bold text stays but loses its handler, and the picture goes altogether.
  card.model.set({ warning_message: 'Be <b onclick="stolen=1">kind</b>.<br><img src=x onerror="stolen=1">' });
  card.render('warning_modal');
  expect(container().find('.card > div').html()).toBe('Be <b>kind</b>.<br>');

  // With an empty message, the card dismisses itself as soon as it is drawn.
  card.model.set({ warning_message: '' });
  card.render('warning_modal');
  expect(container().length).toBe(0);
});

// `Number('1,240')` is NaN because of the comma, so a plain conversion would spoil the price.
test.each<[string, InlineCardRequest]>([
  ['a raid pass', ['raid_pass_modal', { raid_pass_cost: '1,240' }]],
  ['another name', ['change_name', { callback: () => {}, cost: '1,240' }]],
  ['a bounty', ['bounty_confirm', { profile: {}, response: { war_pts: '1,240' } }]],
])('the card of %s shows a number that the server sends as "1,240"', (_what, request) => {
  card.render(...request);
  expect(container().text()).toContain('1,240');
});
