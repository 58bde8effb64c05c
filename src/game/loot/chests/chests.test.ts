import $ from 'jquery';
import { expect, test, vi } from 'vitest';
import { startGame } from '../../../testing/game';
import { tap, text, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies } from '../../../testing/server';
import { OrrinMobile, player } from '../../application';
import { shop } from '../../application/navigation/screens';
import type { Chest, ChestList, Treasure } from './answers';
import { totalsOf } from './treasures';

const chest = (_id: number, more?: Partial<Chest>): Chest => ({
  image: '/chest.png',
  name: `Chest ${_id}`,
  count: '2',
  up_cost: 5,
  is_upgradeable: '1',
  rewards: ['Gold'],
  crate: { data: { _id } },
  ...more,
});
const LIST: ChestList = { chests: { ship: chest(7), ship_up: chest(8) }, total_count: '4', chest_history: [] };
const treasure = (name: string, more?: Partial<Treasure['data']>): Treasure => ({
  data: { name, image: '/x.png', ...more },
});
const opening = (...rewards: Treasure[]) => ({ chest_name: 'Chest 7', chest_level: '1', chest_result: { rewards } });

let server: GameServer;

async function open(list: unknown = LIST, answers?: Replies): Promise<void> {
  server = await startGame({ answers: { view_loot_chest_list: list as ChestList, 'refresh_user/': {}, ...answers } });
  shop().showLootChests();
  await server.idle();
}
const names = () => texts('.loot-chests .ware h3');
const isShown = (selector: string) => $(selector).length > 0 && !$(selector).hasClass('hide');

test('an upgraded chest has two stars and no price, and incomplete chests are left out', async () => {
  const half = { ...chest(9), rewards: [] };
  await open({ ...LIST, chests: { half, ...LIST.chests, none: null } });
  expect(names()).toEqual(['Chest 7', 'Chest 8']);
  const rows = [...document.querySelectorAll('.loot-chests .ware')];
  expect(rows.map((row) => row.querySelectorAll('.icon-star.text-gold').length)).toEqual([1, 2]);
  expect(rows.map((row) => row.querySelectorAll('.upgrade-chest').length)).toEqual([1, 0]);
});

test.each<[string, unknown, string, unknown[][]]>([
  ['some chests', LIST, 'My Loot Chests (4)', [['set_loot_chest_count', 4]]],
  ['a count of none', { chests: {}, total_count: '0' }, 'No Loot Chests', [['no_loot_chests']]],
  ['an empty list', { chests: {} }, 'No Loot Chests', [['no_loot_chests']]],
  ['an empty list with a count', { chests: null, total_count: '2' }, 'No Loot Chests', [['no_loot_chests']]],
  ['no list', {}, 'No Loot Chests', [['no_loot_chests']]],
  ['a list without a count', { ...LIST, total_count: null }, 'My Loot Chests', []],
  ['no answer', fails(500), "can't be reached", []],
])('%s: the page shows it, and the goals screen gets the count if it is known', async (_case, list, words, events) => {
  await open();
  const heard = vi.fn();
  OrrinMobile.framework.subscribe({ handleEvent: heard } as never, 'goals');
  server.answers.view_loot_chest_list = list as ChestList;
  shop().showLootChests();
  await server.idle();
  expect(text('#loot_content_container')).toContain(words);
  expect(isShown('#loot_view_header_count')).toBe(events[0]?.[0] === 'set_loot_chest_count');
  expect(heard.mock.calls.map((call) => call.filter((part) => typeof part !== 'object'))).toEqual(events);
});

test('players reveal treasures one by one, while the list behind them is refreshed', async () => {
  const answer = opening(treasure('Axe', { attack: 4, defense: 0 }), treasure('Energy', { quantity: 25, en: true }));
  await open(LIST, { 'open_loot_chest/7': answer });
  server.answers.view_loot_chest_list = { chests: { ship_up: chest(8) }, total_count: 2 };
  await tap('.open-chest');
  expect([names(), OrrinMobile.getCurrentContext()]).toEqual([['Chest 8'], 'open_loot_chest_view']);
  await tap('.prize.down');
  expect([isShown('#bb_reveal_all'), $('.prize.down').length]).toEqual([true, 1]);
  await tap('.prize.down');
  expect([isShown('#bb_reveal_all'), isShown('#bb_reveal_all + .button')]).toEqual([false, true]);
  await tap('#bb_reveal_all + .button');
  expect([$('#inline_card_container').length, OrrinMobile.getCurrentContext()]).toEqual([0, 'shop_loot_view']);
});

test('the list keeps its chests if the refresh after opening one brings no list', async () => {
  await open(LIST, { 'open_loot_chest/7': opening(treasure('Axe')) });
  server.answers.view_loot_chest_list = {};
  await tap('.open-chest');
  expect(names()).toEqual(['Chest 7', 'Chest 8']);
});

test.each([
  ['all treasures are revealed', ['.prize.down', '.prize.down']],
  ['the chest is closed', ['.alert-close']],
])('the header shows the new balance only when %s', async (_when, taps) => {
  const answer = { ...opening(treasure('Rope'), treasure('5 FP', { fp: 1 })), user: { offer_num: 25 } };
  const user = { u_id: 1001, char_sel: false, offer_num: 20 } as const;
  await open(LIST, { 'load_user/': { user }, 'open_loot_chest/7': answer });
  await tap('.open-chest');
  for (const button of taps) {
    expect(text('#fp_value')).toBe('20');
    await tap(button);
  }
  expect(text('#fp_value')).toBe('25');
});

test('"Reveal All" adds up treasures of the same name', async () => {
  const gold = ['1,000', 2, undefined].map((quantity) => treasure('Gold', { quantity, en: true }));
  await open(LIST, { 'open_loot_chest/7': opening(...gold) });
  await tap('.open-chest');
  await tap('#bb_reveal_all');
  expect([$('.prize.down').length, text('.chest-sums')]).toEqual([0, '1,003 Gold']);
  const axe = treasure('Axe', { attack: 4 });
  const shield = treasure('Shield', { attack: null as never, defense: 5 });
  const sums = totalsOf([axe, treasure('Rope', { quantity: 3 }), axe, treasure('5 Favor Points', { fp: 1 }), shield]);
  expect(sums.at(-1)).toMatchObject({ def: 5, qty: undefined });
  expect(sums.slice(0, -1).map(({ name, qty }) => [name, qty])).toEqual([
    ['Axe', 2],
    ['Rope', 3],
    ['5 Favor Points', undefined],
  ]);
});

test.each<[string, object, string]>([
  ['a weapon', { atk: 4, def: 0, quantity: 1 }, 'Thing 4 0'],
  ['a shield', { atk: null, def: 5 }, 'Thing 5'],
  ['food', { atk: null, def: null, quantity: 3 }, 'x3 Thing'],
])('the contents in the history show the right values for %s', async (_what, thing, words) => {
  const opened = { img: '/chest.png', name: 'Chest 7', level: 1, open_ts: 'Today' };
  await open({ ...LIST, chest_history: [{ ...opened, rewards: [{ img: '/x.png', name: 'Thing', ...thing }] }] });
  await tap('.lc-history-content-title');
  expect(text('#generic_modal_content .list')).toBe(words);
});

test.each<[string, unknown, string]>([
  ['a refusal', { txn: false, msg: 'It <b>bites</b>.' }, 'It bites.'],
  ['an empty chest', opening(), "can't do that right now"],
  ['half a chest', opening(treasure('Axe'), {} as Treasure), "can't do that right now"],
  ['no answer', fails(500), 'lost the connection'],
])('%s shows a notice instead of treasures', async (_case, answer, words) => {
  await open(LIST, { 'open_loot_chest/7': answer as never });
  await tap('.open-chest');
  expect($('#inline_card_container')).toHaveLength(0);
  expect(text('#attribute_response_panel_contents')).toContain(words);
  expect(names()).toHaveLength(2);
});

test('an upgrade shows its price, or how many favor points are missing', async () => {
  const data = { name: 'Chest 7', img: '/chest.png' };
  const refusal = { result: { msg: 'You need more Favor Points.' }, data };
  await open(LIST, { 'upgrade_loot_chest/7': refusal });
  player().set({ offer_num: 2 });
  await tap('.upgrade-chest');
  expect(text('#attribute_response_panel_contents')).toContain('3');
  server.answers['upgrade_loot_chest/7'] = { result: { txn: 1 }, data };
  await tap('.upgrade-chest');
  expect(text('#generic_modal_content')).toMatch(/upgraded 1 Chest 7 .* 5 FP/);
});

const CRATE = {
  chest_name: 'Chest 7',
  chest_result: { item_crate_payout: true, txn_result: true, payout: [{ name: 'Rune', src: '/rune.png' }] },
};

test('a crate from a chest opens like any other crate', async () => {
  await open(LIST, { 'open_loot_chest/7': CRATE });
  await tap('.open-chest');
  expect(text('#card_prizes')).toContain('Rune');
});

test.each([
  [opening(treasure('Axe'), treasure('Rope', { quantity: 3 })), 'Chest 7: Axe, 3x Rope'],
  [CRATE, 'Chest 7: Rune'],
])('players who have left the page see the contents in a toast: %j', async (chest, words) => {
  const answer = held(chest);
  await open(LIST, { 'open_loot_chest/7': answer, 'view_daily_quest_list/': { daily_quests: [] } as never });
  tap('.open-chest');
  tap('.show-daily-goals');
  answer.release();
  await server.idle();
  expect($('#inline_card_container')).toHaveLength(0);
  expect(text('.toast')).toContain(words);
});

test('a late list does not cover the other tab, and the page opens on the last tab', async () => {
  const list = held(LIST);
  const quests = { daily_quests: [], quest_maximum: 3, time_to_next_day: 60 } as never;
  await open(LIST, { 'view_daily_quest_list/': quests });
  server.answers.view_loot_chest_list = list;
  shop().showLootChests();
  tap('.show-daily-goals');
  list.release();
  await server.idle();
  expect(text('#loot_content_container h2')).toContain('The Gods Quests');
  shop().showLoot();
  await server.idle();
  expect(text('#loot_content_container h2')).toContain('The Gods Quests');
});
