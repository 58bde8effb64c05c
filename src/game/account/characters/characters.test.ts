/*
 * Plays the character selector against a scripted server, both as the first screen of a new player
 * and as opened later from a running game or the profile. `arrive` starts the game for a newcomer,
 * while `Router.redirect` opens the selector in the game that `beforeEach` has started. Held
 * answers stop the flow halfway, so that a test can look at the page before the server has
 * replied. The failing answers check that a lost reply neither traps the player nor leaves an old
 * picture on the page.
 */
import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startGame, type Visit } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, garbled, held } from '../../../testing/server';
import { OrrinMobile, Router } from '../../application';
import { profile } from '../../application/navigation/screens';
import type { Character, CharacterChoices } from './answers';

const ACTION = { class: 'red-button', text: 'Select' };
const character = (id: string, more?: Partial<Character>): Character => ({
  id,
  type: 2,
  name: `Hero ${id}`,
  src: `https://cdn.test/${id}.png`,
  action: ACTION,
  ...more,
});
/**
 * The ids "012" and "12" are equal as numbers, so they reveal any comparison that isn't made as
 * text.
 */
const CHOICES: CharacterChoices = { char_items: [character('7'), character('012'), character('12')], close: true };
/**
 * With `char_sel: 1`, the details pass the choice on to the full-page selector. The tutorial step
 * keeps the selector from leading to the home screen afterwards.
 */
const NEWCOMER = {
  u_id: 1001,
  lvl: 1,
  char_sel: 1,
  ftue_key: 'char_select',
  gen_friend: 1,
  gen_max_friend: 1,
} as const;

let server: GameServer;
// Tests that call `start` again replace this game and `server`, so later checks read the newest
// one.
beforeEach(async () => {
  await start();
});
afterEach(() => {
  vi.restoreAllMocks();
});

async function start(answers?: Visit['answers']): Promise<void> {
  server = await startGame({ answers });
}
/**
 * Paths of the choices sent so far, in order, without any other requests.
 */
const asked = () => server.requests.map(({ path }) => path).filter((path) => path.startsWith('do_char_select/'));

/** Starts the game as a new player, who sees the character selector first. */
const arrive = (choices: CharacterChoices, answers?: Visit['answers']) =>
  start({
    'load_user/': { user: NEWCOMER, char_data: choices },
    'ftue_stage_update_trigger/name_change': {},
    'refresh_user/': {},
    ...answers,
  });

// In the first case the portrait opens the details, and the button there makes the choice. In the
// second, `new_char` makes the portrait itself the button. The characters come once as a list and
// once as a record.
test.each([
  ['in the details', { char_items: [character('7')] }, ['#char_7', '#char_info .char-select-action']],
  ['with one tap', { char_items: { a: character('7', { new_char: true }) } }, ['#char_7']],
])(
  'a new player chooses a character %s, sees the celebration, and continues the tutorial',
  async (_, choices, taps) => {
    // This answer has no `txn`: only the player's new record shows the success.
    const answer = held({ user: { char_sel: false, ftue_key: 'name_change', src: '/hero.png' } } as const);
    await arrive(choices, { 'do_char_select/7': answer });
    for (const selector of taps) tap(selector);
    expect(text('#char_selector_response_container')).toContain('You Have Selected ... Hero 7');
    // The celebration can't be closed before the server has answered.
    tap('#char_selector_response_container');
    // Success adds the class `char-chosen` to the celebration, and only then does a tap on it
    // close the selector.
    answer.release();
    await server.idle();
    // The extra tap on the celebration must not have sent a second choice.
    expect(asked()).toEqual(['do_char_select/7']);
    expect(server.requests.at(-1)?.path).toBe('ftue_stage_update_trigger/name_change');
    expect($('.char-chosen .char-calling').is(':visible')).toBe(true);

    tap('#char_selector_response_container');
    expect($('#char_selector')).toHaveLength(0);
  },
);

// A refusal shows the server's own message, while the other two failures each have a text of the
// game.
test.each([
  ['a refusal', { txn: false, msg: 'You need more Favor Points.' }, 'You need more Favor Points.'],
  ['a broken server', fails(500), 'We lost the connection'],
  ['an unreadable answer', garbled('true'), 'Unable to Change Character'],
])('after %s the new player sees the reason and can choose again', async (_, answer, reason) => {
  await arrive({ char_items: [character('7', { new_char: true })] }, { 'do_char_select/7': answer });
  tap('#char_7');
  await server.idle();
  expect(text('#attribute_response_panel_contents')).toContain(reason);
  // The celebration appeared before the answer, so a failure has to remove it. Otherwise it would
  // cover the portraits that the player needs for the next attempt.
  expect($('#char_selector_response_container')).toHaveLength(0);
  server.answers['do_char_select/7'] = { txn: true };
  tap('#char_7');
  await server.idle();
  expect($('.char-chosen')).toHaveLength(1);
});

test('the selector closes if the server has saved a choice whose answer got lost', async () => {
  const user = { char_sel: false, ftue_key: 'name_change' } as const;
  // The choice fails, but the refreshed record changes `char_sel` from 1 to false, and the
  // selector listens for that change.
  await arrive({ char_items: [character('7')] }, { 'do_char_select/7': fails(500), 'refresh_user/': { user } });
  tap('#char_7');
  tap('#char_info .char-select-action');
  // The selector closes in a timer after the record's change, so the test has to wait for it.
  await vi.waitFor(() => expect($('#char_selector')).toHaveLength(0));
});

test('the header and the profile show a character that the server has saved, even if its answer got lost', async () => {
  // Holding the refreshed record proves that the game asks for it after the failed choice, before
  // the new picture can arrive.
  const record = held({ user: { src: '/hero.png' } });
  await start({
    'load_user/': { user: { u_id: 1001, char_sel: false, src: '/old.png' } },
    'do_char_select/7': fails(500),
    'refresh_user/': record,
  });
  // The profile is drawn first, with the old picture, and the selector opens over it. Both
  // pictures must then follow the record without a new visit to the page.
  Router.redirect({ profile: {} });
  Router.redirect({ char_data: CHOICES });
  tap('#char_7');
  tap('#char_info .char-select-action');
  await vi.waitFor(() => expect(server.requests.at(-1)?.path).toBe('refresh_user/'));
  record.release();
  await server.idle();
  for (const picture of ['.user-skill-action > img', '#profile_image_wrapper img']) {
    expect($(picture).first().attr('src')).toBe('/hero.png');
  }
});

// A disabled button is hidden next to an unmet requirement, but it is shown when it is the only
// thing that explains the state, as with "Chosen".
test.each([
  ['the requirement', { locked: 'Level 5' }, ['Requires: Level 5', 'Select']],
  [
    'only the requirement if the character cannot be chosen',
    { locked: 'Level 5', action: { ...ACTION, disabled: true } },
    ['Requires: Level 5'],
  ],
  ['that the character is already chosen', { action: { ...ACTION, text: 'Chosen', disabled: true } }, ['Chosen']],
])('the details of a character show %s', (_, more, said) => {
  // `sel` opens the details without a tap. The number 7 finds the character with the id "7".
  Router.redirect({ char_data: { char_items: [character('7', more)], sel: 7 } });
  expect(texts('#char_info > .sunk, #char_info > .button')).toEqual(said);
});

test('outside the tutorial, choosing a character leads to the home screen', async () => {
  await start({ 'do_char_select/7': { txn: true } });
  Router.redirect({ char_data: { char_items: [character('7', { new_char: true })] } });
  // With the page emptied, a home screen found below must have been drawn after the choice.
  $('#game_content').empty();
  tap('#char_7');
  await server.idle();
  expect($('#home_content')).toHaveLength(1);
});

test('the ids "012" and "12" are different characters, and an open selector is not drawn again', () => {
  Router.redirect({ char_data: CHOICES });
  tap('#char_12');
  expect([text('#char_info h2'), $('.char-selected').attr('id')]).toEqual(['Hero 12', 'char_12']);
  const portrait = $('#char_7')[0];
  // The selector is still open, so this changes only the details. Finding the same portrait
  // element afterwards shows that the portraits weren't drawn again, and the count rules out a
  // second selector.
  Router.redirect({ char_data: { ...CHOICES, sel: 7 } });
  expect($('.char-selected')[0]).toBe(portrait);
  expect($('.char-portrait')).toHaveLength(3);
  tap('.char-close');
  expect($('#char_selector')).toHaveLength(0);
});

// The modal closes in both cases, but the profile is loaded only after a success.
test.each([
  ['changes the character', { txn: true, profile: {} }, 1, 'Character Changed'],
  ['is refused', { txn: false, msg: 'Not today.' }, 0, 'Not today.'],
])('choosing a character in the profile %s and closes the modal', async (_, answer, loaded, said) => {
  const page = profile();
  // The spies count the calls and still run the real methods.
  const [load, close] = [vi.spyOn(page, 'loadProfile'), vi.spyOn(page, 'closeModal')];
  server.answers['do_char_select/012'] = answer;
  // The modal's container is put on the page by hand, so the test needs no visit to the profile.
  $('#game_content').html('<div id="profile_modal_contents"></div>');
  const chooser = OrrinMobile.framework.getPersistentView('legacy_char_select_view', 'LegacyCharSelectView');
  if (chooser) chooser.render({ char_data: { ...CHOICES, sel: '012' } });
  tap('#profile_modal_contents .char-select-action');
  await server.idle();
  expect([load.mock.calls.length, close.mock.calls.length]).toEqual([loaded, 1]);
  expect(text('#mobile_wrapper')).toContain(said);
});
