/*
 * Opens each kind of layer that can lie over a screen and checks that it is gone after the player
 * moves on or presses the back button. `failures` walks through the table `LAYERS` in one started
 * game, and the tests repeat that for the platforms in `TARGETS`. Because the layers share that
 * game, one that stays open can disturb those after it. The last two tests cover timing: a card
 * that waits behind a panel, and an old screen that waits for its successor.
 */
import $ from 'jquery';
import { expect, test } from 'vitest';
import type { Markup } from '../framework/names';
import type { Platform } from '../platform';
import { startGame } from '../testing/game';
import { phone } from '../testing/page';
import { tap, text } from '../testing/player';
import { type GameServer, held } from '../testing/server';
import { OrrinMobile, Router } from './application';
import { closeCallback } from './application/navigation/closing';
import { accounts, inlineCard, profileModal, screen } from './application/navigation/screens';
import { openPanel, showRefusal, showResult } from './shell';

const modal = screen('modal_view', 'ModalView');
const fullModal = screen('full_modal', 'FullModalView');
const quickMenu = screen('quick_menu_view', 'QuickMenuView');
const _filter = screen('filter_view', 'FilterView');
const support = screen('support_view', 'SupportView');
const layout = screen('boss_layout_view', 'BossLayoutView');
const leaders = screen('boss_battle_leaderboard_view', 'BossBattleLeaderBoardView');

/** Everything that can lie over a screen: a function that opens it, and the selector of its element. */
const LAYERS: Record<string, [open: () => unknown, selector: string]> = {
  card: [() => inlineCard().render('modal', 'Hello'), '#inline_card_container'],
  'card over the header': [() => inlineCard().render('modal', 'Hello', true), '#inline_card_container'],
  'card with a context': [() => profileModal().setUser({}), '#inline_card_container'],
  panel: [
    () => openPanel('generic_info_panel_view', 'GenericInfoPanelView', (panel) => panel.render('Sale', 'Hurry!')),
    '#bb_bottom_panel_container',
  ],
  'panel that is loading': [() => openPanel('accept_panel', 'AcceptPanelView', () => {}), '#bb_bottom_panel_container'],
  notice: [() => showRefusal('Too late'), '#attribute_response_panel_contents'],
  "purchase's result": [() => showResult({ txn: true, msg: 'Yours' }), '#item_purchase_response_container'],
  modal: [() => modal().render('Skills'), '#modal_container'],
  'full modal': [() => fullModal().render('raid_help', { title: 'Help' }), '#full_modal_container'],
  'quick menu': [() => quickMenu().render(), '#quick_view_menu_wrapper.open'],
  'list of choices': [openFilter, '#filter_contents'],
  'support articles': [() => support().render(), '#support_modal_wrapper'],
  'e-mail dialog': [() => accounts().renderSecureAccountModal(), '#secure_account_bg'],
  'chooser in a boss battle': [openChooser, '.boss-chooser'],
  'screen over a boss battle': [() => leaders().render({ _id: 7, type: 'coop' } as never), '#boss_battle_overlay'],
};

/**
 * The bar needs an element on the page to be drawn into. Only the list that the tap opens is the
 * layer. The tap isn't awaited, because `failures` looks for the list as soon as this function
 * returns.
 */
function openFilter(): void {
  $('#game_content').html('<div id="here"></div>');
  const options = { view_name: 'inventory', filter_div: 'here', filter_item_list: [{ key: 'all', name: 'All' }] };
  const bar = OrrinMobile.framework.getPersistentView('filter_view', 'FilterView', options as never);
  if (bar) bar.render();
  tap('#filter_header');
}

function openChooser(): void {
  $('#game_content').html('<div id="boss_battle_details"></div>');
  layout().render({ name: 'One button', count: '1', tools: [], buttons: [], choose() {} });
}

/**
 * Fire OS differs from Android only by the store object, and the browser has no device at all.
 */
const TARGETS: [string, Platform | undefined][] = [
  ['the browser', undefined],
  ['iOS', { device: { ...phone, platform: 'iOS' } }],
  ['Android', { device: phone }],
  ['Fire OS', { device: phone, amazonStore: { present: true } as never }],
];

let server: GameServer;

/** Opens each kind of layer on a screen and leaves it. Returns those that stayed open or led to the wrong context. */
async function failures(device: Platform | undefined, leave: () => void, context: string): Promise<string[]> {
  server = await startGame({ device, answers: { 'load_battle_list/': { battle: [] } } });
  const failed = [];
  for (const [name, [open, selector]] of Object.entries(LAYERS)) {
    // Leaving the previous layer may have changed the context, so each layer starts from the same
    // one.
    OrrinMobile.setInlineContext('quest_list_view');
    open();
    // Noted before leaving. Otherwise a layer that never opened would pass as one that closed
    // properly.
    const wasOpen = $(selector).length === 1;
    leave();
    await server.idle();
    if (!wasOpen || $(selector).length || OrrinMobile.getCurrentContext() !== context) failed.push(name);
  }
  // Names instead of an expectation inside the loop, so that one run reports all the layers that
  // failed.
  return failed;
}

test.each(TARGETS)('no layer stays open over the next screen on %s', async (_, device) => {
  // The first way has to load the list from the server, the second one brings the answer along.
  // Layers must close in both cases.
  expect(await failures(device, () => Router.redirectFromStub('battle'), 'fight_list_view')).toEqual([]);
  expect(await failures(device, () => Router.redirect({ battle: [] }), 'fight_list_view')).toEqual([]);
});

test.each(TARGETS)('the back button closes only the top layer on %s', async (_, device) => {
  // The context must still be that of the screen below, which shows that the button closed the
  // layer and went no further back.
  expect(await failures(device, () => OrrinMobile.catchBackButton(), 'quest_list_view')).toEqual([]);
});

test('a card with news that arrives together with a panel appears after it', async () => {
  await startGame({ answers: {} });
  // A card that isn't on the page gives undefined rather than false, so the first check below also
  // proves that the card exists and is merely hidden.
  const isSeen = () => $('#inline_card_container')[0]?.checkVisibility();
  inlineCard().render('daily_quest_complete', {});
  openPanel('accept_panel', 'AcceptPanelView', (panel) => panel.render('Thanks' as Markup));
  expect(isSeen()).toBe(false);
  // Closes the panel, which is what lets the waiting card appear.
  OrrinMobile.revertContext();
  expect(isSeen()).toBe(true);
});

test('the old screen stays visible until the previous one has loaded', async () => {
  const list = held({ battle: [] });
  server = await startGame({ answers: { 'load_battle_list/': list } });
  OrrinMobile.setInlineContext('fight_list_view');
  $('#game_content').html('<p id="battle">Won</p>');
  // The callback removes the battle's content, so the presence of `#battle` tells whether the
  // screen has been closed yet.
  OrrinMobile.setFullscreenContext(
    'battle_response_view',
    closeCallback({}, () => $('#battle').remove()),
  );
  OrrinMobile.revertContext();
  // The list's answer is still held. Until it comes, the old content remains on the page but is
  // inert, so the player can see it and not use it.
  expect(text('#game_content [inert]')).toBe('Won');
  list.release();
  await server.idle();
  expect($('#battle')).toHaveLength(0);
});
