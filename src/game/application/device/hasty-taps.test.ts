import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startGame } from '../../../testing/game';

/** The taps take as long as the machine is busy, so the clock has to stand still. */
let now = performance.now();
const pass = (time: number) => {
  now += time;
  vi.advanceTimersByTime(time);
};
const pause = async (time = 450) => {
  // The game hears of what is new right after it has come.
  await Promise.resolve();
  pass(time);
};
let pointer = 'touch';
const stamp = (event: MouseEvent) => {
  // The second half of a double click comes a little later.
  if (event.detail > 1) pass(100);
  Object.defineProperties(event, { timeStamp: { value: now }, pointerType: { value: pointer } });
};
const tap = (id: string, position?: { x: number; y: number }) => {
  pass(10);
  return userEvent.click(document.getElementById(id) as HTMLElement, { position });
};

let heard: string[] = [];
/** Beside the game, which may draw its own screen anew meanwhile. */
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
  window.addEventListener('click', stamp, { capture: true });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('what has just appeared under the finger hears no tap yet', async () => {
  const screen = show('<p id="row"><button id="again" data-again>+1</button></p>').on('click', '#again', () =>
    // The row is drawn anew with each tap, as a count is.
    $('#row').html('<button id="again" data-again>+1</button><button id="buy">Buy</button>'),
  );
  await tap('again');
  await pause();
  await tap('again');
  await tap('again');
  await tap('buy');
  expect(heard).toEqual(['again', 'again']);
  await pause();
  await tap('buy');
  // Both were there before, too, and have only been drawn anew.
  await tap('again');
  await tap('buy');
  expect(heard).toEqual(['again', 'again', 'buy', 'again', 'buy']);

  // A card goes by itself, and leaves what lay below under the finger, unless the next one takes its place.
  const cards = $('<div><p class="card">Loading...</p></div>').appendTo(screen);
  await pause();
  cards.html('<p class="card">Break the bank!</p>');
  await tap('buy');
  expect(heard).toHaveLength(6);
  await pause();
  cards.empty();
  await tap('again');
  expect(heard).toHaveLength(6);
  await pause();
  await tap('again');
  expect(heard).toHaveLength(7);
});

test('who closes a card taps at once what lies below, if not at the same spot', async () => {
  show('<button id="below">Go</button><div class="shade static"><button id="close">×</button></div>');
  $('#close').on('click', () => $('.shade').remove());
  await pause();
  await tap('close');
  await tap('below');
  expect([heard, $('.shade.static').length]).toEqual([['below'], 0]);
});

test('the next tab hears at once, though the answer to the first has drawn both anew', async () => {
  const row = (id: string) => `<button id="${id}">${id}</button>`;
  const draw = (chosen: string, ware: string) =>
    `<p class="${chosen}">${row('loyalty')}${row('crates')}</p><ul><li>${ware} <button id="buy">Buy</button></li></ul>`;
  const screen = show(draw('one', 'Goat'));
  await pause();
  await tap('loyalty');
  screen.html(draw('two', 'Axe'));
  await tap('crates');
  // What it buys is another thing by now.
  await tap('buy');
  expect(heard).toEqual(['loyalty', 'crates']);
});

test('two skills that are raised in turn count each tap, though it draws both anew', async () => {
  const skills: Record<string, number> = { energy: 12, health: 100 };
  const draw = () =>
    Object.entries(skills).map(
      ([id, count]) => `<li>${count} <button id="${id}" data-again data-to="${count + 1}">+1</button></li>`,
    );
  const screen = show(draw().join('')).on('click', 'button', ({ currentTarget: { id } }) => {
    skills[id] = Number(skills[id]) + 1;
    screen.html(draw().join(''));
  });
  await pause();
  for (const id of ['energy', 'health', 'energy', 'health', 'energy', 'health']) {
    await tap(id);
    await pause(140);
  }
  expect(skills).toEqual({ energy: 15, health: 103 });
});

test('what a late answer has drawn anew is paid once, until it can have been seen', async () => {
  const draw = (hired: number) => `<p>${hired} of 12 <button id="hire">10 FP</button></p>`;
  const screen = show(draw(3));
  await pause();
  await tap('hire');
  await pause(600);
  screen.html(draw(6));
  await tap('hire');
  expect(heard).toEqual(['hire']);
  await pause();
  await tap('hire');
  expect(heard).toEqual(['hire', 'hire']);
});

test('a panel that has been hidden is new when it shows, also where it is drawn in two steps', async () => {
  const screen = show('<div class="invisible"><p>Loading... <button id="cancel">Cancel</button></p></div>');
  await pause();
  const panel = screen.children().removeClass('invisible');
  panel.html('<p><button id="remove">Remove Member</button> <button id="cancel">Cancel</button></p>');
  await tap('remove');
  await tap('cancel');
  expect(heard).toEqual([]);
});

test('two quick taps at one spot are one, whatever has moved there', async () => {
  const row = (id: string) => `<button id="${id}" style="display: block; width: 90px; height: 30px">Unmute</button>`;
  show(['grim', 'ylva', 'odd'].map(row).join('')).on('click', '#grim', ({ currentTarget }) => currentTarget.remove());
  await pause();
  const low = { x: 45, y: 27 };
  await tap('grim', low);
  await pause(250);
  await tap('ylva', low);
  expect(heard).toEqual(['grim']);
  // The one beside it hears at once, however near.
  await tap('odd', { x: 45, y: 2 });
  await pause(250);
  await tap('odd', low);
  await pause(200);
  await tap('odd', low);
  expect(heard).toEqual(['grim', 'odd', 'odd']);
});

test('a label, a keyboard and a script tap as often as they like', async () => {
  show('<label id="label">Sound <input type="checkbox" id="switch" /></label><button id="go">Go</button>');
  await pause();
  const isOn = () => $('#switch').prop('checked');
  await tap('label');
  expect(isOn()).toBe(true);
  await pause(200);
  await tap('label');
  expect(isOn()).toBe(true);
  const go = document.getElementById('go') as HTMLElement;
  go.focus();
  await userEvent.keyboard('{Enter}{Enter}');
  go.click();
  go.click();
  expect(heard).toHaveLength(4);
});

test('a mouse is heard at once on what is new, but two clicks at one spot are one there, too', async () => {
  pointer = 'mouse';
  show('<button id="next">Next</button>').on('click', '#next', ({ delegateTarget }) =>
    $(delegateTarget).html('<button id="leave">Leave</button> <button id="buy">Buy</button>'),
  );
  await tap('next');
  await tap('leave');
  await tap('buy');
  await pause(10);
  await userEvent.dblClick(document.getElementById('buy') as HTMLElement);
  expect(heard).toEqual(['next', 'buy']);
});

test('the strip of chat opens it also while somebody is speaking', async () => {
  const opened = vi.fn();
  const strip = $('<div id="strip" class="chat-strip"><p>Who has my kettle?</p></div>').on('click', opened);
  strip.appendTo(document.body);
  await pause();
  strip.html('<p>The one with the soup?</p>');
  await tap('strip');
  expect(opened).toHaveBeenCalledOnce();
});

test('the host of the tutorial goes on as soon as "Next" shows', async () => {
  const host = show('<div id="host_char_contents"><button id="onward" class="hide">Next</button></div>');
  for (const _text of ['So the sea gave you back!', 'There is soup.']) {
    await pause(1000);
    host.find('#onward').removeClass('hide');
    await pause(250);
    await tap('onward');
    host.find('#onward').addClass('hide');
  }
  expect(heard).toEqual(['onward', 'onward']);
});
