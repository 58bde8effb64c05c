import $ from 'jquery';
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap } from '../../../testing/player';
import { fails, type GameServer, held } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import type { MobileSettings } from './answers';

const SAVED: MobileSettings = {
  medic_enabled: false,
  user_loadouts: [
    { name: 'Loadout A', attack: 5, defense: 5, active: true },
    { name: 'Loadout B', attack: 9, defense: 3 },
  ],
  first_name: 'Kari',
  email: 'kari@example.com',
  has_email: true,
  subscribed: false,
  trans_notif_prefs: {
    trans_master_enabled: true,
    show_trans_master_toggle: true,
    trans_groups: [
      { group_name: 'fights', title: 'Fights', desc: '', enabled: true },
      { group_name: 'raids', title: 'Raids', desc: '', enabled: false },
    ],
  },
};
const ALL = 'toggle_all_transactional_notification_preference';
const GROUP = 'toggle_transactional_notification_preference';

let server: GameServer;
let effects: MockInstance;

beforeEach(async () => {
  server = await startGame({ answers: { 'get_mobile_settings/': SAVED } });
  effects = vi.spyOn(OrrinMobile, 'playSoundEffect');
});
afterEach(() => {
  vi.restoreAllMocks();
});

async function open(card: 'game_settings' | 'fight_settings' = 'game_settings'): Promise<void> {
  inlineCard().render(card);
  await server.idle();
}
const tapCard = (selector: string) => tap(`#settings_card ${selector}`);
const isOn = (selector: string) => $(`#settings_card ${selector}`).prop('checked');
const stored = () => OrrinMobile.framework.getObject('settings');
const asked = (path: string) => server.requests.filter((request) => request.path.startsWith(path));
const slide = (slider: string, value: number) =>
  $(slider)
    .val(value)[0]
    ?.dispatchEvent(new Event('input', { bubbles: true }));

test('changes to the sound take effect at once and are stored', async () => {
  const media = vi.spyOn(OrrinMobile.framework, 'plugin');
  const heard = (operation: string) =>
    media.mock.calls.filter(([, name]) => name === operation).map(([, , args]) => args);
  await open();
  expect(stored()).toEqual({ audio: { music: true, snd_fx: true, music_volume: 0.5, snd_fx_volume: 0.5 } });

  slide('#music_slider', 7);
  expect(heard('qSetVolume')).toEqual([
    ['bg_music', 0.7],
    ['bg_atmosphere', 0.7],
  ]);
  tapCard('#music_toggle');
  expect(heard('qPause')).toHaveLength(1);
  tapCard('#snd_fx_toggle');
  expect(effects).not.toHaveBeenCalled();
  tapCard('#snd_fx_toggle');
  expect(effects).toHaveBeenCalledExactlyOnceWith('attribute_refill');

  OrrinMobile.initializeSettings();
  expect(stored()).toEqual({ audio: { music: false, snd_fx: true, music_volume: 0.7, snd_fx_volume: 0.5 } });
  await open();
  expect([isOn('#music_toggle'), isOn('#snd_fx_toggle'), $('#music_slider').val()]).toEqual([false, true, '7']);
});

test('settings from an older version are completed or replaced', async () => {
  const { framework } = OrrinMobile;
  framework.writeObject('settings', { audio: { music: false } });
  OrrinMobile.initializeSettings();
  await open();
  expect([isOn('#music_toggle'), $('#sfx_slider').val()]).toEqual([false, '5']);
  framework.writeObject('settings', { graphics: {} });
  OrrinMobile.initializeSettings();
  expect(OrrinMobile.isFeatureEnabled('audio.music')).toBe(true);
});

test('alerts are switched off on the device', async () => {
  await open();
  expect($('#bp_alerts_toggle')).toHaveLength(0);
  for (const off of [true, false]) {
    tapCard('#fight_alerts_toggle');
    expect([isOn('#fight_alerts_toggle'), localStorage.getItem('fight_alert_disabled')]).toEqual([!off, String(off)]);
  }
});

test('a double tap saves the loadout and the medic only once', async () => {
  server.answers['save_fight_settings/1/1'] = { ...SAVED, medic_enabled: true };
  await open('fight_settings');
  expect($('#fight_settings_pane').is(':visible')).toBe(true);
  tapCard('[data-name="Loadout B"]');
  tapCard('#personal_medic_toggle');
  tapCard('#save_fight_settings');
  tapCard('#save_fight_settings');
  await server.idle();
  expect(asked('save_fight_settings/')).toHaveLength(1);
  expect($('#fight_settings_pane').text()).toContain('Your settings are saved.');
  expect(isOn('#personal_medic_toggle')).toBe(true);
});

test('fields that are missing in the answer keep the values that were just saved', async () => {
  server.answers['save_fight_settings/1/1'] = { txn: true } as MobileSettings;
  await open('fight_settings');
  tapCard('[data-name="Loadout B"]');
  tapCard('#personal_medic_toggle');
  for (const _again of [1, 2]) {
    tapCard('#save_fight_settings');
    await server.idle();
  }
  expect(asked('save_fight_settings/').map(({ path }) => path)).toEqual(Array(2).fill('save_fight_settings/1/1'));
});

test.each([
  // This message is about the e-mail address, which doesn't matter here.
  [{ txn: true, msg: 'No address yet.' }, 'Your settings are saved.'],
  [{ txn: false }, "You can't do that right now."],
])('saving a loadout shows the result: %j', async (answer, said) => {
  server.answers['save_fight_settings/1/0'] = answer as MobileSettings;
  await open('fight_settings');
  tapCard('[data-name="Loadout B"]');
  tapCard('#save_fight_settings');
  await server.idle();
  expect($('#fight_settings_pane').text()).toContain(said);
});

test.each([
  ['a refusal', { ...SAVED, msg: 'That is no e-mail address.' }, 'That is no e-mail address.'],
  ['a broken server', fails(500), "The server can't be reached. Please try again."],
])('after %s the form keeps its text and shows the reason', async (_, answer, reason) => {
  server.answers['save_general_settings/'] = answer;
  await open();
  $('#first_name').val('Kari Lund');
  $('#settings_email').val('kari');
  tapCard('#save_general_settings');
  await server.idle();
  expect([$('#first_name').val(), $('#settings_email').val()]).toEqual(['Kari Lund', 'kari']);
  expect($('#general_settings_pane .refusal:not(.hide)').text()).toBe(reason);
  expect($('#card_container')).toHaveLength(0);
});

test('the button for the newsletter stays until the server accepts', async () => {
  server.answers['subscribe_email/'] = { result: false, msg: 'Not today.' };
  await open();
  tapCard('#sub_email');
  await server.idle();
  expect([$('#sub_email').length, $('#general_settings_pane .refusal').text()]).toEqual([1, 'Not today.']);
  server.answers['subscribe_email/'] = { result: true, msg: 'Welcome.' };
  tapCard('#sub_email');
  await server.idle();
  expect([$('#sub_email').length, $('#email_action_response').text()]).toEqual([0, 'Welcome.']);
});

test('an e-mail address that was deleted is not saved again with the name', async () => {
  server.answers['delete_email/'] = { result: true, msg: 'Gone.' };
  await open();
  tapCard('#delete_email');
  await server.idle();
  expect([$('#settings_email').val(), $('#general_settings_pane .buttons').length]).toEqual(['', 0]);
  expect($('#email_action_response').text()).toBe('Gone.');

  // The answer doesn't repeat the address.
  server.answers['save_general_settings/'] = { txn: true } as MobileSettings;
  tapCard('#save_general_settings');
  await server.idle();
  expect([$('#settings_email').val(), $('#delete_email').length]).toEqual(['', 0]);
});

const push = () => ['#allow_all_push_notifications_toggle', '[data-group=fights]', '[data-group=raids]'].map(isOn);

test('the main switch turns off all groups of push messages and restores them later', async () => {
  let enabled = true;
  server.answers[ALL] = () => ({ enabled: (enabled = !enabled) });
  await open();
  expect(push()).toEqual([true, true, false]);
  tapCard('#allow_all_push_notifications_toggle');
  expect(push()).toEqual([false, false, false]);
  tapCard('[data-group=fights]');
  tapCard('#allow_all_push_notifications_toggle');
  await server.idle();
  expect(push()).toEqual([true, true, false]);
  expect([asked(ALL).length, asked(GROUP).length]).toEqual([2, 0]);
});

test('quick taps on a push switch are all sent, and the switch ends in the state that the server has', async () => {
  const first = held({ group_name: 'raids', enabled: true });
  const answers = [first, () => fails(500)];
  server.answers[GROUP] = () => answers.shift()?.() as never;
  await open();
  tapCard('[data-group=raids]');
  tapCard('[data-group=raids]');
  expect(push()).toEqual([true, true, false]);
  first.release();
  await server.idle();
  expect(asked(GROUP).map(({ data }) => data.group)).toEqual(['raids', 'raids']);
  expect(push()).toEqual([true, true, true]);
  expect($('#card_container')).toHaveLength(0);
});

test('the card closes if the settings cannot be loaded', async () => {
  server.answers['get_mobile_settings/'] = fails(500);
  await open();
  expect($('#inline_card_container')).toHaveLength(0);
});
