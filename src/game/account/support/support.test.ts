/*
 * Plays through the support, help and tutorial pages in a started game with a test server, and
 * checks what the player sees and what is sent. `open` starts the game with the given answers,
 * sets the menu as the screen behind the page and opens support from there; tests that need
 * another way in start the game themselves. The tests share `server`, whose answers can be changed
 * between two taps. Answers arrive later than the tap, so `server.idle()` has to come before a
 * check that depends on one.
 */
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import type { Platform } from '../../../platform';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { tap } from '../../../testing/player';
import { fails, type GameServer, held, type Replies } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { menu, screen } from '../../application/navigation/screens';

const support = screen('support_view', 'SupportView');
const tutorials = screen('tutorial_view', 'TutorialView');

/**
 * The body carries a click handler and a script link, so that the tests can tell whether both are
 * removed while the text stays.
 */
const ARTICLES = [{ id: 7, title: 'Boats', body: '<p onclick="x()">They <a href="javascript:x()">float</a></p>' }];
const FAQ = { articles: ARTICLES, category: { general: true } };

afterEach(() => {
  vi.restoreAllMocks();
});

let server: GameServer;
async function open(faq: object | null = FAQ, device?: Platform, answers: Replies = {}): Promise<void> {
  server = await startGame({ device, answers: { 'load_kayako_faq/general': faq as object, ...answers } });
  // Gives the page a screen to return to, which the tests of the back and close buttons check.
  OrrinMobile.setInlineContext('menu_view');
  menu().menuSupport();
  await server.idle();
}

test('players can contact the support team even if there are no articles', async () => {
  await open(null);
  expect($('#support_msg').length).toBe(1);
  // Removes the first page, so that the field found below can only belong to the one that
  // `showContact` opens.
  OrrinMobile.revertContext();
  // Null counts as an answer here: `showContact` gives up only on undefined, and `render` then
  // falls back to an empty object.
  server.answers['load_kayako_faq/general/true'] = null as never;
  support().showContact();
  await server.idle();
  expect($('#support_msg').length).toBe(1);
});

/**
 * Lists the ids of the marks that are not hidden, in the order of the page.
 */
const marks = () =>
  $('.mark')
    .not('.hide')
    .toArray()
    .map(({ id }) => id);

test('articles unfold, and scripts in them never run', async () => {
  await open();
  expect($('#article_7_body').html()).toBe('<p>They <a>float</a></p>');
  const isOpen = () => document.querySelector('#article_7_body')?.checkVisibility();
  expect(isOpen()).toBe(false);
  tap('#article_7_title');
  expect(isOpen()).toBe(true);
});

test('the back and close buttons lead to the menu, and a late answer does not reopen the page', async () => {
  // This answer is kept back until `release`, so that the page can be closed while the request is
  // still running.
  const late = held({ category: { gameplay: true } });
  await open(FAQ, undefined, { 'load_kayako_faq/gameplay': late });
  OrrinMobile.revertContext();
  expect([$('#support_modal_wrapper').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'menu_view']);
  menu().menuSupport();
  await server.idle();
  tap('[data-category=gameplay]');
  tap('.support-close');
  late.release();
  await server.idle();
  expect([$('#support_modal_wrapper').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'menu_view']);
});

test('a ticket marks missing fields, and keeps its text until the server accepts it', async () => {
  const gameplay = { articles: [], category: { gameplay: true } };
  await open({ ...FAQ, helpshift_enabled: true, first_name: 'Liv' }, undefined, {
    'load_kayako_faq/gameplay': gameplay,
  });
  // An address without a top-level domain and a subject of spaces both count as missing, as does
  // the untouched message. The name is already filled in from the answer, so it gets no mark.
  $('#hs_email').val('liv@example');
  $('#hs_subject').val('  ');
  tap('#hs_support_submit');
  expect(marks()).toEqual(['hs_email_required', 'hs_subject_required', 'hs_message_required']);
  // Only this field fires an input event, so only its mark disappears. The other two keep theirs
  // although they now have a value.
  $('#hs_email').val('liv@example.com').trigger('input');
  $('#hs_subject').val('Goat');
  $('#hs_message').val('Gone');
  expect(marks()).toEqual(['hs_subject_required', 'hs_message_required']);
  // Switching the category replaces just the articles. If it drew the whole page again, the
  // message checked in the loop would be lost.
  tap('[data-category=gameplay]');
  await server.idle();

  // Covers a failed request, a refusal without a reason, which shows the general text, and a
  // refusal whose own reason is shown instead.
  for (const [answer, reason] of [
    [fails(500), "The server can't be reached. Please try again."],
    [{ txn: false }, 'Server Error, Please Try Again'],
    [{ txn: false, msg: 'Wait.' }, 'Wait.'],
  ] as const) {
    server.answers['do_submit_hs_ticket/'] = answer;
    tap('#hs_support_submit');
    await server.idle();
    expect([$('#hs_server_submit_error').text(), $('#hs_message').val()]).toEqual([reason, 'Gone']);
  }
  server.answers['do_submit_hs_ticket/'] = { txn: true };
  tap('#hs_support_submit');
  await server.idle();
  // The FAQ answer contains no ticket categories, so 'Gameplay' comes from the configured ones.
  const ticket = { name: 'Liv', email: 'liv@example.com', category: 'Gameplay', subject: 'Goat', message: 'Gone' };
  expect(server.requests.at(-1)?.data).toMatchObject(ticket);
  expect($('#article_contact_body').text()).toContain('Support Ticket Sent');
});

test('on Android the mail app opens with the complete message', async () => {
  const openMail = vi.fn();
  await open(FAQ, { device: phone, inAppBrowser: { open: openMail } });
  // The message is still empty, so this tap must do nothing. That is why one call is expected
  // below, not two.
  tap('#support_link');
  // Without encoding, the `&` would start a new parameter and the `#` would cut off the rest of
  // the message.
  $('#support_msg').val('Goats & #hens');
  tap('#support_link');
  const address = new URL(openMail.mock.lastCall?.[0]);
  expect([openMail.mock.calls.length, address.pathname]).toEqual([1, 'skarnvald@tesselplay.example.com']);
  expect(address.searchParams.get('body')).toBe('Goats & #hens');
  // The parts are the device's platform, the network (`Tp` for all but `fb`), the game's version,
  // the system version 14, the player's ID and level, and the device's model.
  expect(address.searchParams.get('subject')).toMatch(/^Bug_pAndroid_nTp_v[\d.]+_14_u1001_l10_dPixel$/);
});

test('on iOS the game server sends the message, which stays in the form after a refusal', async () => {
  await open(FAQ, { device: { ...phone, platform: 'iOS', version: '17.4' } });
  $('#support_msg').val('Goats').trigger('input');
  // The button stays grey because the address is missing, yet the taps below still send:
  // `clickSupport` requires only the message.
  expect($('#support_link').attr('class')).toContain('grey');
  for (const txn_result of [false, true]) {
    server.answers['send_support_email/'] = { txn_result, message: txn_result ? 'On its way' : 'Too short' };
    tap('#support_link');
    await server.idle();
    // A refusal shows its reason and keeps the text; a success clears both.
    expect([$('.refusal').text(), $('#support_msg').val()]).toEqual(txn_result ? ['', ''] : ['Too short', 'Goats']);
  }
  expect($('.toast').text()).toContain('On its way');
});

test('the card about the copied player ID only appears if copying worked', async () => {
  // The first attempt to copy fails and later ones succeed, so the same button shows both results.
  const copy = vi.fn().mockRejectedValueOnce('denied').mockResolvedValue(undefined);
  await open(FAQ, { device: phone, clipboard: { copy } });
  tap('#bb_user_id_copy button');
  await server.idle();
  // After the failure there is a toast and no card.
  expect([$('#card_container').length, $('.toast').length]).toEqual([0, 1]);
  tap('#bb_user_id_copy button');
  await server.idle();
  expect(copy).toHaveBeenLastCalledWith('1001');
  expect($('#card_container').text()).toContain('copied');
});

test('the contact form opens from a feedback card, and leads back to the previous screen', async () => {
  const answers = { 'load_kayako_faq/general/true': { ...FAQ, helpshift_enabled: true } };
  server = await startGame({ answers });
  OrrinMobile.setInlineContext('menu_view');
  OrrinMobile.setModalContext('feedback_view');
  support().showContact();
  // Closes the card while the request is running. This must not count as opening another page, or
  // `isLast` would stop the form from appearing.
  OrrinMobile.revertContext('feedback_view');
  await server.idle();
  // The field is visible at once because `showForm` unfolds the `details` element around the form.
  expect($('#hs_message').is(':visible')).toBe(true);
  OrrinMobile.revertContext();
  expect([$('#support_modal_wrapper').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'menu_view']);
});

test('players can open a help topic and return to the list', async () => {
  const topics = { menu_items: [{ id: 3, icon: 'fight', name: 'Fights' }] };
  // The topic's ID becomes the end of the path, so tapping topic 3 requests `load_kayako_help/3`.
  const answers = { load_kayako_help: topics, 'load_kayako_help/3': { category: 'Fights', articles: ARTICLES } };
  server = await startGame({ answers });
  menu().menuHelp();
  await server.idle();
  tap('.help-menu-button');
  await server.idle();
  expect([$('#support_modal_wrapper h1').text(), $('#article_7_title').text()]).toEqual(['Fights Help', 'Boats']);
  tap('#help_back_arrow');
  await server.idle();
  expect($('.help-menu-button').text()).toBe('Fights');
});

// The server may send an object or an empty string in place of a list. Each of these has to end up
// as an empty list instead of an error.
test.each<object>([{}, [], { menu_items: {} }, { category: 'Fights', articles: '' }])(
  'the help page says that it is empty: %j',
  async (answer) => {
    server = await startGame({ answers: { load_kayako_help: answer } });
    menu().menuHelp();
    await server.idle();
    expect($('#support_modal_wrapper .empty').length).toBe(1);
  },
);

test('only web pages are embedded as videos', async () => {
  await startGame();
  // Only the last address begins with `http`, so it alone passes the filter in `render`.
  const urls = ['about:blank', 'javascript:x()', `${location.origin}/video`];
  tutorials().render({ videos: urls.map((url, id) => ({ id, title: url, url })) });
  expect(
    $('iframe')
      .toArray()
      .map((frame) => frame.getAttribute('src')),
  ).toEqual([`${location.origin}/video`]);
  // Takes the frame out of the document, which also unloads the page inside it.
  $('iframe').remove();
});
