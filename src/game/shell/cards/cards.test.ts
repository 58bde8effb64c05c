import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from '../../../platform';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import type { GameServer } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import type { Unlock } from '../../models/player-record';
import { ZEPView } from '../../views/zep-view';
import type { CardView } from './card-view';

const UPDATE = {
  current: { major: '3', minor: '34', sub: '3', patch: '0' },
  target: { major: '4', minor: '0', sub: '0', patch: '0' },
  can_close: true,
  desc: 'New lands',
  update_bullets: [{ update_details: 'Ships' }],
};

let server: GameServer;
let card: CardView;
beforeEach(async () => {
  server = await startGame();
  card = OrrinMobile.framework.fetchView('card') as CardView;
});
afterEach(() => {
  vi.restoreAllMocks();
});

const tapCard = (selector: string) => tap(`#card_container ${selector}`);

test.each([
  ['.bb_close_upgrade_card', 0],
  ['#update_card_close', 1],
])('a card that is requested during an update opens after it, with its data: %s', (button, visits) => {
  const store = vi.spyOn(OrrinMobile.framework, 'openWebPage').mockReturnValue();
  OrrinMobile.framework.notify('update_available', 'app', UPDATE);
  card.render('connection_lost');
  card.render('modal', 'Only <b>50</b> friends');
  expect(text('#card_container')).toBe('New in v4.0 New lands Ships Update Now');
  expect(player().get('upgrade_pending')).toBe(true);

  tapCard(button);
  expect(store).toHaveBeenCalledTimes(visits);
  expect(text('#card_container')).toBe('Only 50 friends');

  card.render('update', UPDATE);
  tapCard(button);
  expect($('#card_container')).toHaveLength(0);
});

test('the card of a required update stays open after the visit to the store, until another card opens', () => {
  const store = vi.spyOn(OrrinMobile.framework, 'openWebPage').mockReturnValue();
  card.render('update', { ...UPDATE, can_close: false });
  expect($('#card_container .alert-close')).toHaveLength(0);
  tapCard('#update_card_force');
  expect(store).toHaveBeenCalledOnce();
  expect(text('#card_container')).toContain('Update Now');
  card.render('confirm_app_exit');
  expect(text('#card_container')).toContain('Confirm Exit');
});

test('other cards open again once the update card is gone', () => {
  card.render('update', UPDATE);
  card.render('connection_404');
  $('#card_container').remove();
  card.render('confirm_app_exit');
  expect(text('#card_container')).toContain('Confirm Exit');
  card.render('update', UPDATE);
  tapCard('.bb_close_upgrade_card');
  expect($('#card_container')).toHaveLength(0);
});

test('a view of another feature can replace a card, and is cleaned when the card closes', () => {
  class Invitation extends ZEPView {
    readonly injectable = true;
    override render(): void {
      this.$el.html('Join us <b class="bb_close_inline_card_no_redir"></b>');
    }
  }
  const invitation = new Invitation();
  const heard = vi.fn();
  card.render('update', UPDATE);
  card.renderInjectable(invitation);
  invitation.listenTo(player(), 'change', heard);
  expect(text('#card_container')).toBe('Join us');
  tapCard('b');
  player().set({ lvl: 11 });
  expect(heard).not.toHaveBeenCalled();
  expect($('#card_container')).toHaveLength(0);
});

test('the card of a lost connection closes when the connection returns; other failures need a reload', () => {
  const reload = vi.spyOn(page, 'reload').mockReturnValue();
  OrrinMobile.toggleConnectionCard(false);
  expect(text('#card_container')).toContain('An internet connection is required');
  OrrinMobile.toggleConnectionCard(true);
  expect($('#card_container')).toHaveLength(0);

  for (const key of ['connection_404', 'connection_zero', 'connection_timeout', 'connection_parse'] as const) {
    card.render(key);
    OrrinMobile.toggleConnectionCard(true);
    tapCard('#connection_card_close');
  }
  expect(reload).toHaveBeenCalledTimes(4);
});

test('closing a card opens the home screen, except while the player chooses a character', async () => {
  const visits = () => server.requests.filter(({ path }) => path === 'load_home_new/').length;
  const before = visits();
  player().set({ char_sel: 1 });
  card.render('modal', 'Hello');
  tapCard('.alert-close');
  player().set({ char_sel: false });
  for (const key of ['user_id_copy', 'group_chat_url_copy'] as const) {
    card.render(key);
    tapCard('.alert-close');
  }
  await server.idle();
  expect(visits()).toBe(before);

  card.render('modal', 'Hello');
  tapCard('.alert-close');
  await server.idle();
  expect($('#card_container')).toHaveLength(0);
  expect(visits()).toBe(before + 1);
});

test('each unlocked feature is announced once, but world bosses every time', () => {
  const unlock = (...unlocks: Unlock[]) => {
    card.dismissCardNoRedir();
    player().set({ unlocks });
    card.parseUnlockData(player());
    return $('#card_container .row h3')
      .get()
      .map(({ textContent }) => textContent);
  };
  const troll: Unlock = { type: 'coop', title: 'Troll', bid: 12 };
  const kraken: Unlock = { type: 'world', title: 'Kraken', bid: 12 };
  expect(unlock(troll, kraken, { type: 'location', title: 'Alley', theme: 'turfwar' })).toEqual(['Troll', 'Kraken']);
  expect(unlock({ ...troll, bid: '12' }, kraken)).toEqual(['Kraken']);
  expect(unlock({ type: 'feature', feature: 'faction_wars' })).toEqual(['Clan Wars']);
  expect(player().get('unlocks')).toEqual([]);
  expect(unlock(troll)).toEqual([]);
  expect($('#card_container')).toHaveLength(0);
});

test.each([
  [{ type: 'world', bid: 3 }, 'load_bosses_new/world'],
  [{ type: 'location', attrs: [{ name: 'loc', value: 7 }] }, 'do_location/7/quest'],
] as [Unlock, string][])('a tap on an unlocked feature opens it: %o', async (unlock, path) => {
  Object.assign(server.answers, { [path]: {} });
  player().set({ unlocks: [unlock] });
  card.parseUnlockData(player());
  tapCard('.bb_unlock h3');
  await server.idle();
  expect(server.requests.map((request) => request.path)).toContain(path);
  expect($('#card_container')).toHaveLength(0);
});

test('players who stay in the browser are offered the app again after three days', () => {
  const { framework } = OrrinMobile;
  for (const count of [1, 2]) {
    card.render('install_ios_app');
    tapCard('#bb_dismiss_ios_card');
    expect(framework.getInteger('apple_native_install_count')).toBe(count);
  }
  const days = ((framework.getInteger('apple_native_install_ts') || 0) - Date.now() / 1000) / 86400;
  expect(days).toBeCloseTo(3, 2);
});

test.each([
  ['xperia', 'Thank you for installing Skarnvald on your Sony Xperia.'],
  ['og_kv', 'Kestervale'],
  ['fb', 'Thanks <3'],
])('the card thanks players for an installation from %s', (key, words) => {
  card.render('incentivised_install', { key, msg: 'Thanks <3' });
  expect(text('#card_container')).toContain(words);
});
