import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import type { EventOn } from '../../../framework/events';
import type { Framework } from '../../../framework/index';
import type { Platform } from '../../../platform';
import { openPage, phone } from '../../../testing/page';
import { type Call, recordScreens } from '../../../testing/screens';
import { fails, type GameServer, held, type Replies, requestedPaths, serve } from '../../../testing/server';
import { OrrinMobile } from '../index';
import type { ContextModel } from './context-model';

let framework: Framework;
let contexts: ContextModel;
let server: GameServer;
let calls: Call[];
/** The contexts that closed and those that became current, in order. */
let story: string[];

async function open(device?: Platform): Promise<void> {
  framework = await openPage(device);
  OrrinMobile.framework = framework;
  contexts = framework.fetchObject('context', 'ContextModel') as ContextModel;
  contexts.init(framework);
  server = serve({});
  calls = recordScreens(framework);
  story = [];
  const handleEvent = (...[event, data]: EventOn<'app'>): void => {
    if (event === 'context_changed') story.push(`${data.context} is current`);
  };
  framework.subscribe({ handleEvent }, 'app');
}
beforeEach(() => open());

const logs = (text: string) => framework.newCallback({ fn: () => story.push(text), scope: contexts, args: [] });
const back = (...args: Parameters<ContextModel['revertContext']>) => {
  story = [];
  contexts.revertContext(...args);
  return story;
};

test('closing a card leaves the screen below as it was', () => {
  contexts.setInlineContext('quest_list_view');
  contexts.setModalContext('rewards_modal_view', logs('card closes'));
  expect(back()).toEqual(['card closes', 'quest_list_view is current']);
  expect(requestedPaths()).toEqual([]);
});

test('a screen may leave its context while it closes, whichever way it is closed', () => {
  const close = framework.newCallback({
    fn: () => contexts.revertContext(),
    scope: contexts,
    args: [],
    persistent: true,
  });
  contexts.setInlineContext('quest_list_view');
  contexts.setInlineContext('fight_list_view');
  contexts.setModalContext('profile_modal_view', close);
  expect(back()).toEqual(['fight_list_view is current']);
  contexts.setFullscreenContext('battle_response_view', close);
  contexts.setInlineContext('news_view');
  expect(story).toEqual(['fight_list_view', 'battle_response_view', 'news_view'].map((name) => `${name} is current`));
  expect(requestedPaths()).toEqual([]);
});

test('a screen that was covered is reloaded', async () => {
  server.answers = { load_rivals: { rivals: [] } };
  contexts.setInlineContext('fight_rival_list_view');
  contexts.setFullscreenContext('boss_battle_response_view', logs('boss closes'));
  expect(back()).toEqual(['boss closes', 'fight_rival_list_view is current']);
  await server.idle();
  expect(requestedPaths()).toEqual(['load_rivals']);
});

test('the player can return to some screens only from certain contexts', () => {
  contexts.setInlineContext('gifts_share_view');
  contexts.setFullscreenContext('quest_response_view', logs('result closes'), {
    revertable_targets: ['profile_modal_view'],
  });
  // The list only limits inline screens: the player can return from any card.
  contexts.setModalContext('bank_modal_view');
  expect(back()).toEqual(['quest_response_view is current']);

  contexts.setInlineContext('gifts_wishlist_view', null, { dont_trigger_outgoing_cb: true });
  expect(back()).toEqual(['result closes', 'gifts_share_view is current']);
  expect(calls).toContainEqual(['gifts_view.render', 'share']);
});

test("the way back skips contexts that the player can't return to", () => {
  contexts.setInlineContext('gifts_share_view');
  contexts.setFullscreenContext('battle_arena_view', null, { revertable: false });
  contexts.setFullscreenContext('leaderboard_view');
  expect(back()).toEqual(['gifts_share_view is current']);
});

test('a context can keep the screen below and run a callback on the way back', () => {
  contexts.setInlineContext('gifts_share_view');
  contexts.setInlineContext('gifts_wishlist_view', logs('wishes close'), {
    prevent_redirect: true,
    revert_cb: logs('share is back'),
  });
  expect(back()).toEqual(['wishes close', 'share is back', 'gifts_share_view is current']);
  expect(calls.map(([operation]) => operation)).not.toContain('gifts_view.render');
});

test('the way back leads from a closed minigame to the list of games, and from there home', () => {
  contexts.resetContext('home_view');
  for (const name of ['mini_game_view', 'mini_game_shooter_play_view', 'news_view'] as const) {
    contexts.setInlineContext(name);
  }
  back();
  expect(calls).toContainEqual(['quest_view.showMinigame']);
  contexts.setInlineContext('mini_game_view');
  expect(back()).toEqual(['home_view is current']);
});

test('the way back from the chat leads to the screen below it, even after a link has replaced that', async () => {
  server.answers = { load_rivals: { rivals: [] } };
  contexts.setInlineContext('fight_rival_list_view');
  contexts.setFullscreenContext('chat_view', null, { prevent_redirect: true });
  contexts.setInlineContext('boss_battle_response_view');
  expect(back()).toEqual(['chat_view is current']);
  expect(back()).toEqual(['fight_rival_list_view is current']);
  await server.idle();
  expect(requestedPaths()).toEqual(['load_rivals']);
});

test("entering a context closes the previous one if both can't be open together", () => {
  const enter = { inline: 'setInlineContext', modal: 'setModalContext', fullscreen: 'setFullscreenContext' } as const;
  const kinds = ['inline', 'modal', 'fullscreen'] as const;
  /** Returns which callback runs: none, the ordinary one, or the one for the kind of the next context. */
  const closed = (
    from: (typeof kinds)[number],
    to: (typeof kinds)[number],
    isQuiet = false,
    hasOwnCallback = false,
  ) => {
    contexts.resetContext('home_view');
    contexts[enter[from]](
      'news_view',
      logs('closes'),
      hasOwnCallback ? { [`${to}_cb`]: logs('closes for the next kind') } : {},
    );
    story = [];
    contexts[enter[to]]('squad_view', null, { dont_trigger_outgoing_cb: isQuiet });
    return story.slice(0, -1).join();
  };
  const table = kinds.flatMap((from) =>
    kinds.map((to) => [from, to, closed(from, to), closed(from, to, false, true), closed(from, to, true, true)]),
  );
  expect(table).toEqual([
    // Both kinds, then what runs by default, with a callback for the next kind, and with `dont_trigger_outgoing_cb`.
    ['inline', 'inline', '', '', ''],
    ['inline', 'modal', '', 'closes for the next kind', ''],
    ['inline', 'fullscreen', '', '', ''],
    ['modal', 'inline', 'closes', 'closes for the next kind', ''],
    ['modal', 'modal', '', 'closes for the next kind', ''],
    ['modal', 'fullscreen', 'closes', 'closes for the next kind', 'closes for the next kind'],
    ['fullscreen', 'inline', 'closes', 'closes for the next kind', ''],
    ['fullscreen', 'modal', '', 'closes for the next kind', ''],
    ['fullscreen', 'fullscreen', '', 'closes for the next kind', ''],
  ]);
});

test('nothing changes when the current context is entered again, or another one is left', () => {
  contexts.setInlineContext('gifts_share_view');
  contexts.setInlineContext('gifts_wishlist_view');
  story = [];
  contexts.setFullscreenContext('gifts_wishlist_view');
  expect(back('news_view')).toEqual([]);
  contexts.revertModalContext();
  expect(story).toEqual([]);
  expect(back('gifts_wishlist_view')).toEqual(['gifts_share_view is current']);
});

test('if there is no way back, the player goes home, but not from the login screen', async () => {
  server.answers = { 'load_home_new/': {} };
  contexts.setInlineContext('initial_login_view');
  contexts.revertContext();
  await server.idle();
  expect(requestedPaths()).toEqual([]);
  contexts.resetContext('chat_view');
  contexts.revertContext();
  await server.idle();
  expect(requestedPaths()).toEqual(['load_home_new/']);
});

test('the home screen opens if the server refuses the screen on the way back', async () => {
  server.answers = { 'load_quest/': { txn: false, msg: 'Closed.' } as never, 'load_home_new/': {} };
  const page = $('<div id="game_content"></div>').appendTo(document.body);
  contexts.setInlineContext('quest_list_view');
  const close = framework.newCallback({ fn: () => page.empty(), scope: contexts, args: [] });
  contexts.setInlineContext('fight_list_view', close);
  page.html('<p>Rivals</p>');
  contexts.revertContext();
  expect(page.text()).toBe('Rivals');
  await server.idle();
  expect(requestedPaths()).toEqual(['load_quest/', 'load_home_new/']);
});

test('the footer is visible if a screen on the way back fails to load', async () => {
  server.answers = { 'load_home_new/': fails(500) };
  contexts.resetContext('chat_view');
  expect(calls).toContainEqual(['footer.setHidden']);
  calls.length = 0;
  contexts.revertContext();
  await server.idle();
  expect(calls).toContainEqual(['footer.setVisible']);
});

test.each([
  ['boss_list_view', 'load_bosses_new/coop'],
  ['boss_battle_activity_view', 'load_bosses_new/coop'],
  ['faction_view', 'load_home_new/'],
  ['arming_view', 'load_home_new/'],
] as const)('%s is reloaded with %s', async (context, path) => {
  server.answers = { [path]: {} } as Replies;
  contexts.resetContext(context);
  contexts.redirect();
  await server.idle();
  expect(requestedPaths()).toEqual([path]);
});

test('a screen is reloaded even if the previous one is still waiting for its answer', async () => {
  const slow = held({});
  server.answers = { 'load_clan/': slow, 'load_home_new/': {} };
  framework.qAjaxRequest('load_clan/');
  contexts.resetContext('home_view');
  contexts.redirect();
  expect(requestedPaths()).toEqual(['load_clan/', 'load_home_new/']);
  slow.release();
  await server.idle();
});

test('the way back leads to the bosses and the guild that the player saw last', async () => {
  server.answers = { 'load_bosses_new/world': {} };
  framework.writeString('last_boss_type', 'world');
  framework.writeString('last_viewed_faction_id', '55');
  contexts.setCurrentContext('boss_list_view');
  contexts.redirect();
  contexts.setCurrentContext('faction_view');
  contexts.redirect();
  await server.idle();
  expect(requestedPaths()).toEqual(['load_bosses_new/world']);
  expect(calls).toContainEqual(['faction_view.loadFaction', '55']);
});

test('the way back reopens the same guild, and skips screens of a guild that was left', () => {
  const reopen = (text: string) => ({ reopen: () => void story.push(text) });
  contexts.setInlineContext('shop_view');
  contexts.setInlineContext('faction_view', null, reopen('guild 7'));
  contexts.setInlineContext('faction_members', null, reopen('members of 7'));
  contexts.setInlineContext('faction_view', null, reopen('guild 8'));
  expect(back()).toEqual(['members of 7', 'faction_members is current']);
  contexts.abandonContexts(['faction_view', 'faction_members']);
  contexts.setInlineContext('faction_list_view');
  expect(back()).toEqual(['shop_view is current']);
});

test.each<[string, Platform]>([
  ['Android', {}],
  ['Fire OS', { amazonStore: { present: true } }],
])('on %s, going back closes the topmost layer first', async (_system, services) => {
  await open({ device: phone, ...services });
  contexts.setInlineContext('gifts_share_view');
  contexts.setModalContext('profile_modal_view');
  contexts.setSoftContext('filter_dropdown_view', logs('choices close'));
  contexts.setSoftContext('stamina_panel_view', logs('panel closes'));
  expect(back('shop_view')).toEqual(['panel closes']);
  expect(back('shop_view')).toEqual(['choices close']);
  expect(back('profile_modal_view')).toEqual(['gifts_share_view is current']);
});

test.each([
  ['news_view', 'news_view', [['setVisible'], ['updateHighlight'], ['setZIndex', 1500]]],
  ['game_alerts_view', false, [['setVisible'], ['updateHighlight'], ['setZIndex', 1500]]],
  ['chat_view', false, [['setHidden'], ['setZIndex', 1500]]],
] as const)('the state of the footer in %s', (context, lit, expected) => {
  contexts.setInlineContext(context);
  expect(contexts.footer_highlight_context).toBe(lit);
  expect(calls).toEqual(expected.map(([operation, ...args]) => [`footer.${operation}`, ...args]));
});
