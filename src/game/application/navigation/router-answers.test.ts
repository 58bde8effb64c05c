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

const opened = () => asked.filter(([operation]) => !operation.startsWith('footer.'));

test.each([
  ['the first key that fits', { inventory: [], quests: [] }, 'quest_view.load', 'quest_list_view'],
  ['no key without a value', { quests: 0, land: '', inventory: [] }, 'shop_view.loadInventory', 'inventory_view'],
  [
    'the hit list before the rivals',
    { battle: [], type: 'hitlist', rivals: [] },
    'battle_view.loadHitlist',
    'fight_hitlist_list_view',
  ],
  [
    'rivals before other fights',
    { battle: [], type: 'x', rivals: [] },
    'battle_view.loadRivals',
    'fight_rival_list_view',
  ],
  ['who strikes back among the rivals', { counter_attacks: [] }, 'battle_view.loadRivals', 'fight_rival_list_view'],
  ['rewards before home', { rewards: {}, chat: {} }, 'goals_view.render', 'goals_view'],
  ['home for an unexplained refusal', { generic_error: true, response: {} }, 'home_view.render', 'home_view'],
  ['home for all else', {}, 'home_view.render', 'home_view'],
])('an answer opens %s', (_what, answer, operation, context) => {
  OrrinMobile.setInlineContext('raid_help');
  asked.length = 0;
  Router.redirect(answer);
  expect(opened()).toEqual([[operation, answer]]);
  expect(OrrinMobile.getCurrentContext()).toBe(context);
});

test('a refusal is told on a card, over the screen as it is', () => {
  OrrinMobile.setInlineContext('raid_help');
  asked.length = 0;
  Router.redirect({ generic_error: 1, response: { msg: 'Too late' } });
  expect(opened()).toEqual([['card.render', 'modal', 'Too late']]);
  expect(OrrinMobile.getCurrentContext()).toBe('raid_help');
});

test('the new screen scrolls to the place that the caller wants', () => {
  $('#game_content').html(
    '<div id="list" style="height:50px;overflow:auto"><p style="height:99px"></p><p id="row" style="height:99px"></p></div>',
  );
  Router.redirect({ quests: [], scroll_to_object: { scroll_id: '#list', target_id: '#row' } });
  expect($('#list').scrollTop()).toBeGreaterThan(90);
});

test('without a player the page waits, unless the player is just signing in', () => {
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
