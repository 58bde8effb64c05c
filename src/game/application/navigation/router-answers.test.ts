import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../../testing/game';
import { type Call, recordScreens } from '../../../testing/screens';
import { OrrinMobile } from '../index';
import { Router } from './router';

let asked: Call[];

beforeEach(async () => {
  await startGame();
  asked = recordScreens(OrrinMobile.framework);
});

const opened = () => asked.filter(([operation]) => !/^(footer|goals)\./.test(operation));

test.each([
  ['the screen of the first matching key', { inventory: [], quests: [] }, 'quest_view.load'],
  ['no screen for an empty key', { quests: 0, land: '', inventory: [] }, 'shop_view.loadInventory'],
  ['the hit list before the rivals', { battle: [], type: 'hitlist', rivals: [] }, 'battle_view.loadHitlist'],
  ['rivals before other fights', { battle: [], type: 'x', rivals: [] }, 'battle_view.loadRivals'],
  ['rivals for counter attacks', { counter_attacks: [] }, 'battle_view.loadRivals'],
  ['the screen of an empty list', { clan: null, chat: {} }, 'clan_view.loadInvite'],
  ['rewards before home', { rewards: {}, chat: {} }, 'goals_view.render'],
  ['home for an unexplained refusal', { generic_error: true, response: {} }, 'home_view.render'],
  ['home for everything else', {}, 'home_view.render'],
])('an answer opens %s', (_what, answer, operation) => {
  Router.redirect(answer);
  expect(opened().map((call) => call.slice(0, 2))).toEqual([[operation, answer]]);
});

test.each([
  ['card.render', { generic_error: 1, response: { msg: 'Too late' } }],
  ['attribute_response_panel_view.render', { response: { txn: false, msg: 'Too late' } }],
])('a refusal is shown with %s', (operation, answer) => {
  Router.redirect(answer);
  expect(opened().at(-1)?.[0]).toBe(operation);
});

test('the new screen scrolls to the element that the caller names', () => {
  $('#game_content').html(
    '<div id="list" style="height:50px;overflow:auto"><p style="height:99px"></p><p id="row" style="height:99px"></p></div>',
  );
  Router.redirect({ quests: [], scroll_to_object: { scroll_id: '#list', target_id: '#row' } });
  expect($('#list').scrollTop()).toBeGreaterThan(90);
});

test('without a player the loading panel appears, except on the login screen', () => {
  const panel = () => $('#loading_panel').is(':visible');
  OrrinMobile.resetUser();
  OrrinMobile.triggerLoadedFn();
  OrrinMobile.askLogin('invalid_server_response');
  asked.length = 0;
  Router.redirect({ invalid: true, quests: [] });
  expect([panel(), opened()]).toEqual([false, []]);
  OrrinMobile.setInlineContext('quest_list_view');
  Router.redirect({ quests: [] });
  expect([panel(), opened()]).toEqual([true, []]);
});
