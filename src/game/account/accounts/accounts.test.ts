/*
 * Plays the accounts screen in a started game with scripted server answers, and checks what the
 * player sees. Tests call `open` to start the game with a given record and network and draw the
 * screen, then tap buttons, wait for `server.idle()` and read the page, the context or the
 * device's storage. Answers are looked up when a request is made, so a test changes
 * `server.answers` before the tap that needs the new answer. The tests go from drawing the rows
 * and guest buttons, through switching and signing out, to securing a guest's account.
 */
import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { startGame, type Visit } from '../../../testing/game';
import { phone } from '../../../testing/page';
import { tap, texts } from '../../../testing/player';
import { fails, type GameServer } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { accounts } from '../../application/navigation/screens';
import { showCard } from '../../application/navigation/show-card';
import { AppConfig } from '../../config';
import type { PlayerRecord } from '../../models/player-record';

afterEach(() => {
  vi.restoreAllMocks();
});

const PLAYER = {
  u_id: 1001,
  name: 'Liv',
  src: 'liv.png',
  lvl: 12,
  char_sel: false,
  gen_friend: 1,
  gen_max_friend: 1,
} as const;

/**
 * Fields in `record` override those of `PLAYER`, and `visit.answers` is spread last, so a test can
 * also replace `load_user/` as a whole. The screen is drawn after the start because it needs the
 * network and the player's record.
 */
async function open(record: Partial<PlayerRecord> = {}, visit: Visit = {}): Promise<GameServer> {
  const answers = { 'load_user/': { user: { ...PLAYER, ...record } }, ...visit.answers };
  const server = await startGame({ ...visit, answers });
  accounts().render();
  return server;
}
/**
 * The current account comes first, then the networks to switch to. A row without a saved account
 * ends with its button's label, "Login".
 */
const rows = () => texts('#server_settings_content .row');

// The current network is left out of the accounts to switch to. A guest's network isn't one of the
// switchable ones, so nothing is left out and "anon" has three rows instead of two.
test.each([
  ['fb', ['Liv Level 12 · Facebook (Server 1)', 'Tessel Play (Server 2) Login']],
  ['pass', ['Liv Level 12 · Tessel Play (Server 2)', 'Facebook (Server 1) Login']],
  ['anon', ['Liv Level 12 · Tessel Play (Server 2)', 'Facebook (Server 1) Login', 'Tessel Play (Server 2) Login']],
] as const)('the accounts screen for a player from network "%s"', async (network, expected) => {
  await open({}, { network, device: { device: phone } });
  expect(rows()).toEqual(expected);
});

// A pending address wins over `has_email: true`, so the second guest can still ask for another
// e-mail. The last player has no address either, but the panel is for guests only.
test.each([
  ['anon', { has_email: false }, '#server_settings_secure'],
  ['anon', { has_email: true, tp_pending: true }, '#server_settings_send_again'],
  ['anon', { has_email: true }, undefined],
  ['gg', { has_email: false }, undefined],
] as const)('a player from network "%s" with %o sees the button %s', async (network, record, button) => {
  await open(record, { network, device: { device: phone } });
  // Without a button, jQuery's `attr` gives undefined, which matches the missing selector in the
  // table. Otherwise `slice(1)` cuts off the "#".
  expect($('#guest_server_settings_container button').attr('id')).toBe(button?.slice(1));
});

test('switching to a saved account loads its game, and offers the way back', async () => {
  const server = await startGame({ answers: { 'load_user/': { user: PLAYER } } });
  const saved = { fb: { network: 'fb', ts: 0, response: { access_token: 'fb' } } };
  // Sessions that are already stored are kept, and one for Facebook is added beside them.
  OrrinMobile.framework.writeObject('saved_auth', {
    ...OrrinMobile.framework.getObject<object>('saved_auth'),
    ...saved,
  });
  // Drawing the screen also stores Liv's name, picture and level for her network. The last
  // expectation depends on this: her row is filled from those stored values.
  accounts().render();
  // This must be set before the tap, because the game loads again during the switch and then has
  // to receive the other player.
  server.answers['load_user/'] = { user: { ...PLAYER, u_id: 1002, name: 'Gorm' } };
  tap('#server_connect_to_fb');
  await server.idle();
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
  expect($('#loading_panel').hasClass('hide')).toBe(true);
  accounts().render();
  expect(rows()).toEqual(['Gorm Level 12 · Facebook (Server 1)', 'Liv Level 12 · Tessel Play (Server 2)']);
});

test("players who close Facebook's dialog stay in their account", async () => {
  // The rejection passes through `signIn` into the `catch` of `switchTo`, which shows the message
  // and draws the screen again.
  const login = vi.fn().mockRejectedValue('cancelled');
  const facebook = { login, logout: vi.fn(), status: vi.fn().mockResolvedValue({}) } as never;
  const server = await open({}, { device: { device: phone, facebook } });
  tap('#server_connect_to_fb');
  await server.idle();
  expect($('.toast').text()).toContain('You are still signed in to the same account.');
  expect([$('#loading_panel').hasClass('hide'), rows().length]).toEqual([true, 2]);
  // The key is written only after a successful sign-in, and a missing key reads as false.
  expect(OrrinMobile.framework.getString('server_switch')).toBe(false);

  // Here the dialog ends without an error but also without a sign-in. The player must stay on this
  // screen and must not be sent to the login form.
  login.mockResolvedValue({ authResponse: undefined });
  tap('#server_connect_to_fb');
  await server.idle();
  expect($('#login_content').is(':visible')).toBe(false);
  expect(OrrinMobile.isCurrentContext('server_settings_view')).toBe(true);
});

test('players stay in their account after a wrong password for Tessel Play', async () => {
  // This sign-in goes to a full address, so the whole address is the key of its answer.
  const portal = `${AppConfig.framework_settings.base_url}web/mobile/login_tp_user/` as `http${string}`;
  // The player comes from Facebook, so the button for Tessel Play is on the screen.
  const server = await open({}, { network: 'fb' });
  server.answers[portal] = { result: false };
  tap('#server_connect_to_tp');
  await server.idle();
  tap('.login_submit_login');
  await server.idle();
  expect($('#login_error_response:visible').text()).toContain('Invalid Email');
  // The form lies over the accounts screen, so going back must reveal that screen with both rows.
  tap('#bb_back_to_login_screen');
  expect($('#login_content').is(':visible')).toBe(false);
  expect(OrrinMobile.isCurrentContext('server_settings_view')).toBe(true);
  expect(rows()).toHaveLength(2);
});

test('signing out closes cards and forgets all accounts, and the next player gets their own game', async () => {
  // The login answer is used near the end, when the next player signs in.
  const server = await open({}, { answers: { 'login_tp_user/': { result: true, access_token: 'other' } } });
  showCard('modal', 'A gift!');
  tap('#logout_all_accounts');
  await server.idle();
  expect($('#card_container')).toHaveLength(0);
  // The pattern covers the stored names, pictures and levels of all networks as well as the saved
  // sessions.
  expect(Object.keys(localStorage).filter((key) => /_srv_|saved_auth/.test(key))).toEqual([]);
  expect(OrrinMobile.isCurrentContext('initial_login_view')).toBe(true);
  server.answers['load_user/'] = { user: { ...PLAYER, u_id: 1002, name: 'Gorm' } };
  tap('#tp_login');
  tap('.login_submit_login');
  await server.idle();
  expect(OrrinMobile.isCurrentContext('home_view')).toBe(true);
  accounts().render();
  expect(rows()[0]).toContain('Gorm');
});

/**
 * Fills the inputs in page order: e-mail, password, repeated password. Values left out clear their
 * field, so nothing remains from an earlier attempt. The result is the visible error, or an empty
 * string if none is shown.
 */
const submit = async (server: GameServer, ...values: string[]) => {
  $('#secure_account_modal input').each((index, field) => void $(field).val(values[index] ?? ''));
  tap('#bb_secure_acct_submit');
  await server.idle();
  return $('#sec_acct_error:visible').text();
};

test('a guest can secure the account after correcting mistakes', async () => {
  const guest = { network: 'anon', device: { device: phone } } as const;
  const server = await open({ has_email: false }, guest);
  tap('#server_settings_secure');
  // Emptying the log here lets the check after the three mistakes prove that none of them reached
  // the server.
  server.requests.length = 0;
  // The passwords differ here as well, but the missing address is reported first. In the third
  // attempt both passwords are empty and therefore equal, so only the check for an empty password
  // stops it.
  expect(await submit(server, '', 'a', 'b')).toBe('A valid email address is required.');
  expect(await submit(server, 'liv@example.com', '', 'b')).toBe('The passwords do not match.');
  expect(await submit(server, 'liv@example.com')).toBe('Please use a longer password');
  expect(server.requests).toEqual([]);

  server.answers['secure_account/'] = { txn: false, msg: 'Taken &amp; <b>gone</b>' };
  // The server's message appears as plain text: the entity becomes "&" and the bold tags
  // disappear.
  expect(await submit(server, 'liv@example.com', 'a', 'a')).toBe('Taken & gone');
  // The server has saved the address, but its answer gets lost.
  Object.assign(server.answers, { 'secure_account/': fails(500), 'refresh_user/': { user: { tp_pending: true } } });
  expect(await submit(server, 'liv@example.com', 'a', 'a')).toContain("can't be reached");
  expect([$('#sec_email').val(), $('#card_container').length]).toEqual(['liv@example.com', 0]);
  // The panel behind the dialog follows the record: the refreshed `tp_pending` changes it although
  // the request itself failed.
  expect($('#guest_server_settings_container').text()).toContain('Check Your Email!');

  server.answers['secure_account/'] = { txn: true };
  await submit(server, 'liv@example.com', 'a', 'a');
  expect($('#secure_acct_email_panel').text()).toContain('Verification Email Sent');
  OrrinMobile.revertContext();
  expect($('#secure_account_bg')).toHaveLength(0);
  expect($('#guest_server_settings_container').text()).toContain('Check Your Email!');

  // This answer has no `txn` and still counts as a success, while `txn: false` below is a refusal:
  // it shows the message and opens no dialog.
  server.answers['resend_secure_email/'] = { msg: 'Sent.' };
  tap('#server_settings_send_again');
  await server.idle();
  expect($('#secure_acct_email_panel').text()).toContain('Verification Email Sent');
  OrrinMobile.revertContext();
  server.answers['resend_secure_email/'] = { txn: false, msg: 'It is verified already.' };
  tap('#server_settings_send_again');
  await server.idle();
  expect($('#secure_account_bg')).toHaveLength(0);
  expect($('#attribute_response_panel_contents').text()).toContain('It is verified already.');
});
