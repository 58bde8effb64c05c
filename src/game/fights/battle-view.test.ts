import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { startGame } from '../../testing/game';
import type { GameServer } from '../../testing/server';
import { OrrinMobile, Router } from '../application';
import type { RoutedAnswer } from '../application/answers';
import { fights, inlineCard } from '../application/navigation/screens';

let server: GameServer;

beforeEach(async () => {
  server = await startGame();
});

const title = () => $('#app_title').text();

test.each([
  ['showFight', 'load_battle_list/', { battle: [] }, 'fight_list_view', 'header.battle'],
  ['showHitlist', 'load_hitlist/', { battle: [], type: 'hitlist' }, 'fight_hitlist_list_view', 'header.hitlist'],
  ['showRivals', 'load_rivals/top_rivals', { rivals: [] }, 'fight_rival_list_view', 'header.rivals'],
  ['showBossBattles', 'load_bosses_new/world', { bosses: [] }, 'boss_list_view', 'header.bosses'],
] as const)('%s opens its list when the answer arrives', async (operation, path, answer, context, key) => {
  OrrinMobile.framework.writeString('last_boss_type', 'world');
  Object.assign(server.answers, { [path]: answer });
  const before = title();
  fights()[operation]();
  expect(title()).toBe(before);
  await server.idle();
  expect(title()).toBe(fights().getText(key));
  expect(OrrinMobile.getCurrentContext()).toBe(context);
  expect($('#boss_collection').text()).not.toBe('');
});

test('going back from a fight leads to the row where it was started, and otherwise to the top', () => {
  const battle = Array.from({ length: 20 }, (_, i) => ({ u_id: i + 1, name: `Ylva ${i}`, lvl: 4 }));
  const scrolled = () => Math.round($('#page_wrapper').scrollTop() ?? 0);
  fights().loadFight({ battle });
  $('#page_wrapper').scrollTop(300);
  $('#battle_list .row').trigger('click');
  $('#game_content').html('<div id="fight_response_content"></div>');
  fights().loadFight({ battle });
  expect(scrolled()).toBe(300);
  fights().loadFight({ battle });
  expect(scrolled()).toBe(0);
});

test('a reward in the answer with the bosses does not replace an open card', () => {
  inlineCard().render('achievement', { a_id: 3 });
  Router.redirect({ bosses: [], campaign_rewards: {} });
  expect($('#inline_card_container').text()).toContain('Achievement!');
});

test('the answer with a boss opens its battle', () => {
  Router.redirect({ boss: { id: 7, name: 'Old Snorri' }, raid_invite: 'x9' });
  const battle = OrrinMobile.framework.fetchView('boss_battle_details_view');
  expect(battle).not.toBe(false);
  expect(title()).toBe('BOSSES');
  expect(OrrinMobile.getCurrentContext()).toBe('boss_battle_response_view');
});

test("a refused battle shows the server's message and leaves the player on their screen", () => {
  const before = [title(), OrrinMobile.getCurrentContext()];
  Router.redirect({ boss: {}, response: { txn: false, msg: 'Only allies may join.' } } as RoutedAnswer);
  expect([title(), OrrinMobile.getCurrentContext()]).toEqual(before);
  expect($('#attribute_response_panel_contents').text()).toContain('Only allies may join.');
});
