/*
 * Plays through the survey in a started game and checks the requests, the panel and the banner in
 * the header. `open` starts a game for a player who is due for the survey and opens it from the
 * header; a test can override parts of the player record, such as `has_email`. `sent` reads the
 * requests of the current `server`, so it reflects only what happened since the last `open`.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { fails, type GameServer } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { header } from '../../application/navigation/screens';
import type { PlayerRecord } from '../../models/player-record';

let server: GameServer;
async function open(record: Partial<PlayerRecord> = {}): Promise<void> {
  const user = {
    u_id: 1001,
    lvl: 12,
    char_sel: false,
    render_nps: true,
    gen_friend: 1,
    gen_max_friend: 1,
    ...record,
  } as const;
  // Returns the submitted rating as text, from which the view has to choose the closing message.
  const submitted = ({ data }: { data: Record<string, unknown> }) => ({ values: { rating: String(data.rating) } });
  server = await startGame({
    answers: { 'load_user/': { user }, 'submit_nps_survey/': submitted, 'skip_nps_survey/': {} },
  });
  // Forgets the requests made while the game was starting.
  server.requests.length = 0;
  header().openNPS();
}
const sent = () =>
  server.requests.filter(({ path }) => path.includes('nps')).map(({ path, data }) => [path, data.rating, data.email]);
const hasBanner = () => $('#header_warning').is('.header_nps_warning_warning');

// The ratings lie at the limits of the messages: 0 is valid although it is falsy, 6 is the last
// poor one and 9 the first high one. 8 stands for the middle.
test.each([
  [0, 'Hearing from unsatisfied players'],
  [6, 'Hearing from unsatisfied players'],
  [8, 'Thanks for taking the time'],
  [9, "We're glad to hear"],
])('tapping the dot of rating %i submits it and shows a fitting message', async (rating, thanks) => {
  await open();
  await tap(`.nps_dot[data-val="${rating}"]`);
  await tap('.nps_got_it');
  expect(sent()).toEqual([['submit_nps_survey/', String(rating), 'false']]);
  expect($('#accept_panel_contents').text()).toContain(thanks);
  expect(hasBanner()).toBe(false);
});

test('the survey asks for a rating if none is chosen', async () => {
  await open();
  await tap('.nps_got_it');
  expect($('#nps_panel_contents .refusal').text()).toBe('Please select a rating before submitting.');
  // The refusal sends nothing and leaves the banner in place. The 11 dots are the ratings from 0
  // to 10.
  expect([sent(), hasBanner(), $('.nps_dot').length]).toEqual([[], true, 11]);
});

test('the slider follows a finger that has left it', async () => {
  await open();
  const slider = $('#nps_survey_slider_content')[0] as HTMLElement;
  // The browser only captures real pointers, not simulated ones.
  let isHeld = false;
  Object.assign(slider, { setPointerCapture: () => (isHeld = true), hasPointerCapture: () => isHeld });
  const { left, width } = slider.getBoundingClientRect();
  // `part` is the position as a share of the slider's width, so 2 and -1 are outside it.
  const point = (type: string, part: number) => {
    slider.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX: left + part * width }));
    return $('.nps-numbers .chosen').text();
  };
  // Nothing has been pressed yet, so the move must not choose a rating.
  expect(point('pointermove', 0.5)).toBe('');
  // Half the width gives 0.5 * 11 = 5.5 and thus 5, while 22 and -11 are limited to 10 and 0.
  expect([point('pointerdown', 0.5), point('pointermove', 2), point('pointermove', -1)]).toEqual(['5', '10', '0']);
});

test('players without an e-mail address can enter one, and submit again after a lost answer', async () => {
  await open({ has_email: false });
  await tap('.nps_dot[data-val="7"]');
  await tap('.nps_got_it');
  // The first tap on the button leads to the e-mail field, and nothing is sent before that step is
  // finished.
  expect(sent()).toEqual([]);
  const answer = server.answers['submit_nps_survey/'];
  server.answers['submit_nps_survey/'] = fails(500);
  $('#nps_email').val('liv@example.com');
  await tap('.nps_got_it');
  // After the failed request the address is still in its field, next to the error.
  expect([$('#nps_email').val(), $('.refusal:visible').length]).toEqual(['liv@example.com', 1]);
  server.answers['submit_nps_survey/'] = answer;
  await tap('.nps_got_it');
  expect(sent().at(-1)).toEqual(['submit_nps_survey/', '7', 'liv@example.com']);
  expect($('#accept_panel_contents')).toHaveLength(1);
});

const RATE = ['.nps_dot[data-val="7"]', '.nps_got_it'];
test.each([
  ['skip the e-mail address', [...RATE, '#nps_skip_email'], ['submit_nps_survey/', '7', 'false']],
  ['press back instead of entering an address', [...RATE, 'back'], ['submit_nps_survey/', '7', 'false']],
  ['skip the survey', ['#nps_skip'], ['skip_nps_survey/', undefined, undefined]],
])('players who %s are not asked again', async (_, taps, request) => {
  await open({ has_email: false });
  for (const selector of taps) {
    // The back button closes the panel without a tap on it, so the rating has to be sent by
    // `close` itself.
    if (selector === 'back') OrrinMobile.catchBackButton();
    else await tap(selector);
  }
  // Comparing the whole list also proves that nothing is sent twice.
  expect(sent()).toEqual([request]);
  expect([$('#panel_contents').length, hasBanner()]).toEqual([0, false]);
});

test('a new survey does not remember the last rating', async () => {
  await open();
  await tap('.nps_dot[data-val="7"]');
  // Closes the panel in its first step. There is no e-mail field yet, so the chosen rating is not
  // sent.
  OrrinMobile.revertContext();
  header().openNPS();
  await tap('.nps_got_it');
  // If the 7 were still remembered, this tap would have submitted it.
  expect(sent()).toEqual([]);
});
