import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { phone } from '../../../testing/page';
import type { GameServer } from '../../../testing/server';
import { ZEPView } from '../../views/zep-view';
import { OrrinMobile, Router } from '../index';
import { addLayer } from './layers';
import { enterContext } from './opening';
import { inlineCard } from './screens';

let server: GameServer;
beforeEach(async () => {
  server = await startGame({ device: { device: phone }, answers: { 'load_offers_new/': { offers: {} } } });
  OrrinMobile.setInlineContext('quest_list_view');
});

/** Adds a layer with this z-index. */
function addTestLayer(id: string, level: number, stays = false): void {
  const view = new ZEPView({ el: $(`<div id="${id}" class="layer" style="position: absolute; z-index: ${level}">`) });
  addLayer(Object.assign(view, { $el: view.$el.prependTo('#game_container') }), {
    close: () => view.$el.remove(),
    stays,
  });
}
const layers = () =>
  $('.layer, #inline_card_container')
    .map((_, { id }) => id)
    .get()
    .sort()
    .join(' ');
const context = () => OrrinMobile.getCurrentContext();

test('going back closes the layer that the player sees on top, not the latest one', () => {
  addTestLayer('panel', 2030);
  addTestLayer('news', 1701);
  addTestLayer('second', 2030);
  const seen = [];
  for (let i = 0; i < 4; i++) {
    seen.push([layers(), context()]);
    OrrinMobile.revertContext();
  }
  expect(seen).toEqual([
    ['news panel second', 'quest_list_view'],
    ['news panel', 'quest_list_view'],
    ['news', 'quest_list_view'],
    ['', 'quest_list_view'],
  ]);
  expect(context()).toBe('home_view');
});

test('going back closes a visible card before a notice that waits for it', () => {
  addTestLayer('prize', 1600);
  $('#prize').addClass('shade').html('<div class="card"></div>');
  inlineCard().render('daily_quest_complete', {});
  OrrinMobile.revertContext();
  expect(layers()).toBe('inline_card_container');
  OrrinMobile.revertContext();
  expect(layers()).toBe('');
});

test('a link that opens a screen closes both the chat and the profile over it', async () => {
  class Chat extends ZEPView {
    open(): void {
      this.$el.attr('id', 'chat').addClass('cover layer').prependTo('#mobile_wrapper');
      enterContext(this, 'fullscreen', 'chat_view', { revertable_targets: ['profile_modal_view'] });
    }
    close(): void {
      this.$el.remove();
    }
  }
  const chat = new Chat();
  const showProfile = () => {
    inlineCard().render('modal', 'Ylva');
    enterContext(inlineCard(), 'modal', 'profile_modal_view');
  };
  chat.open();
  showProfile();
  OrrinMobile.catchBackButton();
  expect([layers(), context()]).toEqual(['chat', 'chat_view']);

  // A link that opens no screen keeps the chat open.
  showProfile();
  Router.redirectFromStub('play/nothing');
  expect([layers(), context()]).toEqual(['chat', 'chat_view']);

  showProfile();
  Router.redirect({ offers: {} });
  await server.idle();
  expect([layers(), context()]).toEqual(['', 'shop_view']);
});

test('closing a card keeps the card below it open', () => {
  const articles = OrrinMobile.framework.getPersistentView('support_view', 'SupportView') || undefined;
  articles?.render();
  inlineCard().render('modal', 'Copied');
  inlineCard().dismissCard();
  expect(context()).toBe('support_view');
  OrrinMobile.catchBackButton();
  expect([$('#support_modal_wrapper').length, context()]).toEqual([0, 'quest_list_view']);
});

test('a notice stays visible over the next screen', () => {
  addTestLayer('news', 1701, true);
  addTestLayer('panel', 2030);
  OrrinMobile.setInlineContext('shop_view');
  expect(layers()).toBe('news');
});

test('a soft context closes when the screen below it is left', () => {
  const close = vi.fn();
  const callback = OrrinMobile.framework.newCallback({ fn: close, scope: {}, args: [] });
  OrrinMobile.setSoftContext('panel_view', callback);
  OrrinMobile.setInlineContext('shop_view');
  expect(close).toHaveBeenCalledOnce();
  OrrinMobile.setSoftContext('panel_view', callback);
  OrrinMobile.resetSoftContext('panel_view');
  OrrinMobile.revertContext();
  expect(close).toHaveBeenCalledOnce();
  expect(context()).toBe('quest_list_view');
});
