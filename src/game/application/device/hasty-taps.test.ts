/*
 * Taps buttons in a running game by a clock that the tests move, and checks which taps get
 * through. `advance` moves the mocked `performance.now` and the fake timers together, and `stamp`
 * puts the same time on a click before the game's listener reads it, so new elements and taps are
 * measured alike. Buttons made by `show` report to `heard`; an ignored tap is stopped at the
 * document and doesn't get that far.
 */
import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startGame } from '../../../testing/game';

/** The tests control the clock, because taps take longer on a busy machine. */
let now = performance.now();
const advance = (time: number) => {
  now += time;
  vi.advanceTimersByTime(time);
};
/**
 * The default is longer than the reaction time of 400 ms, so whatever was on the page before the
 * pause is no longer new after it.
 */
const pause = async (time = 450) => {
  // The game notices new elements a moment after they appear.
  await Promise.resolve();
  // If the clock moved first, new elements would be marked with the later time and still be new
  // after the pause.
  advance(time);
};
let pointer = 'touch';
const stamp = (event: MouseEvent) => {
  // The second click of a double click comes a little later.
  if (event.detail > 1) advance(100);
  // Both are getters on the prototypes of the event, so assigning to them wouldn't work; own
  // properties hide them.
  Object.defineProperties(event, { timeStamp: { value: now }, pointerType: { value: pointer } });
};
const tap = (id: string, position?: { x: number; y: number }) => {
  // Gives the tap a time of its own. A click with the same time as the last accepted one passes
  // unchecked, as the click that a label passes on to its field.
  advance(10);
  // Clicks made by `userEvent` are trusted, unlike those of `element.click()`, which the game lets
  // through without a check.
  return userEvent.click(document.getElementById(id) as HTMLElement, { position });
};

let heard: string[] = [];
/** Adds buttons outside the game, which may redraw its own screen during the test. */
const show = (markup: string) =>
  $(`<div style="position: fixed; z-index: 9999; top: 40px">${markup}</div>`)
    .appendTo(document.body)
    .on('click', 'button', ({ currentTarget }) => heard.push(currentTarget.id));

beforeEach(async () => {
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  heard = [];
  pointer = 'touch';
  await startGame();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Listens on the window while capturing, so it runs before the game's listener on the document.
  // Adding the same function again before the next test has no effect, so a click is stamped once.
  window.addEventListener('click', stamp, { capture: true });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('taps on buttons that have just appeared are ignored', async () => {
  const screen = show('<p id="row"><button id="again" data-again>+1</button></p>').on('click', '#again', () =>
    // The row is redrawn with each tap, as rows with a count are.
    $('#row').html('<button id="again" data-again>+1</button><button id="buy">Buy</button>'),
  );
  await tap('again');
  await pause();
  await tap('again');
  await tap('again');
  // The row has been redrawn twice, so a former `buy` exists, but that one appeared just 20 ms ago
  // and doesn't count as seen.
  await tap('buy');
  expect(heard).toEqual(['again', 'again']);
  await pause();
  await tap('buy');
  // Both buttons existed before and have only been redrawn.
  await tap('again');
  await tap('buy');
  expect(heard).toEqual(['again', 'again', 'buy', 'again', 'buy']);

  // A card that disappears uncovers the buttons below it, unless another card replaces it.
  const cards = $('<div><p class="card">Loading...</p></div>').appendTo(screen);
  await pause();
  cards.html('<p class="card">Break the bank!</p>');
  await tap('buy');
  expect(heard).toHaveLength(6);
  await pause();
  // Removing a card without a successor marks the whole body as new, so even a button that has
  // been there for long ignores the next tap.
  cards.empty();
  await tap('again');
  expect(heard).toHaveLength(6);
  await pause();
  await tap('again');
  expect(heard).toHaveLength(7);
});

test('after closing a card, players can immediately tap another spot below it', async () => {
  show('<button id="below">Go</button><div class="shade static"><button id="close">×</button></div>');
  $('#close').on('click', () => $('.shade').remove());
  await pause();
  await tap('close');
  // The accepted tap on `close` has set a timer that clears the mark on the body. The 10 ms that
  // `tap` adds let it run before this click.
  await tap('below');
  // `close` isn't in the list, because it has left the container by the time the click bubbles up
  // there.
  expect([heard, $('.shade.static').length]).toEqual([['below'], 0]);
});

test('a tab reacts immediately, even if the answer to the first tap has redrawn all tabs', async () => {
  const row = (id: string) => `<button id="${id}">${id}</button>`;
  const draw = (chosen: string, ware: string) =>
    `<p class="${chosen}">${row('loyalty')}${row('crates')}</p><ul><li>${ware} <button id="buy">Buy</button></li></ul>`;
  const screen = show(draw('one', 'Goat'));
  await pause();
  await tap('loyalty');
  // Replaces all nodes, so `crates` is a new element. Its tap counts because a removed button with
  // the same id and text had been on the page long enough.
  screen.html(draw('two', 'Axe'));
  await tap('crates');
  // The button now buys something else.
  await tap('buy');
  // The text of the row belongs to the identity of a button: 'Axe Buy' doesn't match the former
  // 'Goat Buy', so `buy` is unseen.
  expect(heard).toEqual(['loyalty', 'crates']);
});

test('every tap counts when two skills are raised in turn, even if both are redrawn', async () => {
  const skills: Record<string, number> = { energy: 12, health: 100 };
  // Both numbers change with each redraw. The button is still recognised, because `data-again`
  // leaves its text and `data-to` out of the comparison, and digits are dropped from the text of
  // the row.
  const draw = () =>
    Object.entries(skills).map(
      ([id, count]) => `<li>${count} <button id="${id}" data-again data-to="${count + 1}">+1</button></li>`,
    );
  const screen = show(draw().join('')).on('click', 'button', ({ currentTarget: { id } }) => {
    skills[id] = Number(skills[id]) + 1;
    screen.html(draw().join(''));
  });
  await pause();
  // Taps come 150 ms apart, so from the second on they hit a button younger than 400 ms. They
  // count because an older button with the same id was removed less than 800 ms ago.
  for (const id of ['energy', 'health', 'energy', 'health', 'energy', 'health']) {
    await tap(id);
    await pause(140);
  }
  expect(skills).toEqual({ energy: 15, health: 103 });
});

test('a second tap is ignored if a late answer has just redrawn the button', async () => {
  const draw = (hired: number) => `<p>${hired} of 12 <button id="hire">10 FP</button></p>`;
  const screen = show(draw(3));
  await pause();
  await tap('hire');
  await pause(600);
  screen.html(draw(6));
  // This comes 610 ms after the first tap, too late for a double tap. It is ignored because a
  // redrawn button that was also the last one tapped doesn't count as seen before.
  await tap('hire');
  expect(heard).toEqual(['hire']);
  await pause();
  await tap('hire');
  expect(heard).toEqual(['hire', 'hire']);
});

test('taps on a hidden panel that has just appeared are ignored', async () => {
  const screen = show('<div class="invisible"><p>Loading... <button id="cancel">Cancel</button></p></div>');
  await pause();
  const panel = screen.children().removeClass('invisible');
  panel.html('<p><button id="remove">Remove Member</button> <button id="cancel">Cancel</button></p>');
  await tap('remove');
  // A `cancel` button existed before, but its former parent leads to the panel, which counts as
  // new from the moment it lost `invisible`.
  await tap('cancel');
  expect(heard).toEqual([]);
});

test('two quick taps at the same spot count as one, even if another button has moved there', async () => {
  const row = (id: string) => `<button id="${id}" style="display: block; width: 90px; height: 30px">Unmute</button>`;
  show(['grim', 'ylva', 'odd'].map(row).join('')).on('click', '#grim', ({ currentTarget }) => currentTarget.remove());
  await pause();
  // Near the lower edge of a button 30 pixels high, so a tap at the top of the next one is close
  // by but outside the first.
  const low = { x: 45, y: 27 };
  await tap('grim', low);
  await pause(250);
  // `ylva` has moved up to where `grim` was. The tap comes after 260 ms at the same point, so it
  // counts as the second half of a double tap.
  await tap('ylva', low);
  expect(heard).toEqual(['grim']);
  // The button next to it reacts immediately.
  await tap('odd', { x: 45, y: 2 });
  await pause(250);
  // Exactly 25 pixels below the previous tap (27 - 2) and on the same button, which is still the
  // same spot, so this is ignored after 260 ms.
  await tap('odd', low);
  await pause(200);
  // Ignored taps don't restart the wait: this one comes 470 ms after the last accepted tap, though
  // just 210 ms after the ignored one.
  await tap('odd', low);
  expect(heard).toEqual(['grim', 'odd', 'odd']);
});

test('clicks from labels, the keyboard and scripts always count', async () => {
  show('<label id="label">Sound <input type="checkbox" id="switch" /></label><button id="go">Go</button>');
  await pause();
  const isOn = () => $('#switch').prop('checked');
  await tap('label');
  expect(isOn()).toBe(true);
  await pause(200);
  await tap('label');
  // The second tap is a double tap. Its default action is cancelled as well, otherwise the label
  // would switch the box off again.
  expect(isOn()).toBe(true);
  const go = document.getElementById('go') as HTMLElement;
  go.focus();
  await userEvent.keyboard('{Enter}{Enter}');
  go.click();
  go.click();
  // Two from the Enter key, which have a click count of 0, and two from the script. The label
  // isn't a button and isn't heard.
  expect(heard).toHaveLength(4);
});

test('mouse clicks on new buttons count, but a double click counts as one', async () => {
  pointer = 'mouse';
  show('<button id="next">Next</button>').on('click', '#next', ({ delegateTarget }) =>
    $(delegateTarget).html('<button id="leave">Leave</button> <button id="buy">Buy</button>'),
  );
  await tap('next');
  await tap('leave');
  await tap('buy');
  // `dblClick` bypasses `tap`, so the clock must move here. With the time of the last tap, its
  // first click would be accepted.
  await pause(10);
  await userEvent.dblClick(document.getElementById('buy') as HTMLElement);
  // `leave` took the place of `next` and was hit 10 ms later, so it counts as a double click. The
  // three clicks on `buy` count once.
  expect(heard).toEqual(['next', 'buy']);
});

test('the chat strip opens the chat even if a message has just arrived', async () => {
  const opened = vi.fn();
  const strip = $('<div id="strip" class="chat-strip"><p>Who has my kettle?</p></div>').on('click', opened);
  strip.appendTo(document.body);
  await pause();
  strip.html('<p>The one with the soup?</p>');
  // The tap lands on the new paragraph, but its age is judged by the strip around it, which has
  // been there for 460 ms.
  await tap('strip');
  expect(opened).toHaveBeenCalledOnce();
});

test('a tap on "Next" counts as soon as the host of the tutorial shows it', async () => {
  const host = show('<div id="host_char_contents"><button id="onward" class="hide">Next</button></div>');
  for (const _text of ['So the sea gave you back!', 'There is soup.']) {
    // Long enough that the tap of the second round isn't a double tap at the same spot.
    await pause(1000);
    host.find('#onward').removeClass('hide');
    // Shorter than the reaction time, so a button that appeared outside the host's area would
    // still ignore the tap.
    await pause(250);
    await tap('onward');
    host.find('#onward').addClass('hide');
  }
  expect(heard).toEqual(['onward', 'onward']);
});
