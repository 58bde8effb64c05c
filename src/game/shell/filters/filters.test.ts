import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Framework } from '../../../framework/index';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { OrrinMobile } from '../../application';
import type { FilterOptions } from './filter-view';
import type { DropdownGroup, MultiDropdownOptions } from './multi-dropdown-view';

const phone = { platform: 'Android', model: 'Pixel', version: '14', manufacturer: 'Google', uuid: 'device-7' };

let framework: Framework;
beforeEach(async () => {
  await startGame({ device: { device: phone } });
  framework = OrrinMobile.framework;
  $('#game_content').html('<div id="bar"></div>');
});

const count = (selector: string) => document.querySelectorAll(selector).length;

const items = [
  { key: 'all', name: 'All' },
  { key: 7, name: '<i>Seven</i>' },
  { key: ['a', 'b'], name: 'Two' },
];

function showFilter(options: Partial<FilterOptions> = {}) {
  const defaults: FilterOptions = { view_name: 'inventory', filter_div: 'bar', filter_item_list: items };
  const filter = framework.getPersistentView('filter_view', 'FilterView', { ...defaults, ...options });
  if (!filter) throw new Error('no filter');
  filter.render();
  return filter;
}

test('a choice shows on the bar, runs the callback and is marked when the list opens again', () => {
  const callback = vi.fn();
  showFilter({ callback });
  tap('#filter_header');
  expect(text('#filter_contents .chosen')).toBe('All');
  tap('#filter_contents [data-key="7"]');
  expect(callback.mock.calls).toEqual([[7]]);
  expect(text('#filter_header_state')).toBe('<i>Seven</i>');
  expect(count('#filter_contents')).toBe(0);

  tap('#filter_header');
  tap('#filter_contents [data-key="a,b"]');
  expect(callback).toHaveBeenLastCalledWith(['a', 'b']);
  tap('#filter_header');
  expect(text('#filter_contents .chosen')).toBe('Two');
});

test('a tap beside the list and the back button close it without a choice', () => {
  const callback = vi.fn();
  showFilter({ callback });
  tap('#filter_header');
  tap('#filter_contents h3');
  expect(count('#filter_contents')).toBe(1);
  tap('#filter_contents');
  expect(count('#filter_contents')).toBe(0);

  tap('#filter_header');
  OrrinMobile.revertContext();
  expect(count('#filter_contents')).toBe(0);
  expect(callback).not.toHaveBeenCalled();
});

test.each([
  ['the first item', [{}, {}, {}], 'all'],
  ['the first of two defaults', [{}, { default: true }, { default: 1 }], 7],
])('%s is the initial choice', (_, marks, key) => {
  const filter_item_list = items.map((item, index) => ({ ...item, ...marks[index] }));
  expect(showFilter({ filter_item_list }).getActive()).toBe(key);
});

test("a new screen doesn't inherit the filter options of the previous one", () => {
  const [before, after] = [vi.fn(), vi.fn()];
  const callback_obj = framework.newCallback({ fn: before, scope: {}, args: [] });
  showFilter({ callback_obj, callback: after, header_title: 'Rewards', no_title_update: true, disable_sort: true });
  const filter = showFilter({ callback: after, view_name: 'news' });
  expect(filter.view_name).toBe('news');
  expect(text('#filter_header:first')).toBe('All SORT');
  filter.setActiveByKey('7');
  expect(text('#filter_header_state:first')).toBe('<i>Seven</i>');
  expect(before).not.toHaveBeenCalled();
  expect(after).toHaveBeenCalledOnce();
});

test('a fixed title stays after a choice, and an unknown key runs the callback with the current choice', () => {
  const onChoice = vi.fn();
  const callback_obj = framework.newCallback({ fn: onChoice, scope: {}, args: [] });
  const filter = showFilter({ callback_obj, header_title: 'Other Guilds', no_title_update: true });
  filter.setActiveByKey(7);
  filter.setActiveByKey('gone');
  expect(onChoice.mock.calls).toEqual([[7], [7]]);
  expect(text('#filter_header_state')).toBe('Other Guilds');
  filter.destroy_view();
  expect(count('#filter_header')).toBe(0);
});

const groups = (): DropdownGroup[] => [
  {
    key: 'sort',
    name: 'SORT',
    data: [
      { key: 'join', name: 'Joined' },
      { key: 'time', name: 'Time left' },
    ],
  },
  {
    key: 'filter',
    name: 'FILTER',
    header_title: 'FILTER LIST BY',
    data: Array.from({ length: 30 }, (_, n) => ({ key: `f${n}`, name: `Filter ${n}`, default_selection: n === 2 })),
  },
];

function showDropdowns(options: Partial<MultiDropdownOptions> = {}) {
  const dropdowns = framework.newView('MultiDropdownView', {
    multi_dropdown_content: groups(),
    multi_dropdown_div: 'bar',
    view_name: 'Raids',
    ...options,
  });
  if (!dropdowns) throw new Error('no dropdowns');
  dropdowns.render();
  return dropdowns;
}

test('each group has its own choice, and the callback gets all of them', () => {
  const callback = vi.fn();
  const multi_dropdown_content = groups();
  const active = () => multi_dropdown_content.flatMap(({ data }) => data.filter((option) => option.active));
  const dropdowns = showDropdowns({ multi_dropdown_content, callback, header_update_key: 'sort' });
  expect(active()).toMatchObject([{ key: 'join' }, { key: 'f2' }]);
  tap('#filter_dropdown_item');
  tap('#sort_dropdown_item');
  expect(count('#dropdown_contianer')).toBe(1);
  tap('#dropdown_contianer [data-key="time"]');

  expect(callback.mock.calls).toEqual([[multi_dropdown_content]]);
  expect(active()).toMatchObject([{ key: 'time' }, { key: 'f2' }]);
  expect(dropdowns.selected_values).toEqual({ sort: 'time', filter: 'f2' });
  expect(text('#multi_dropdown_header_title')).toBe('Time left');
  expect(count('#dropdown_contianer')).toBe(0);
});

test('a choice whose list fails to load is undone, unless the player has made another one', async () => {
  const failing = vi.fn(async () => false);
  const filter = showFilter({ callback: failing });
  const dropdowns = showDropdowns({ callback: failing, header_update_key: 'sort' });
  filter.setActiveByKey('7');
  tap('#sort_dropdown_item');
  tap('#dropdown_contianer [data-key="time"]');
  await vi.waitFor(() => expect(text('#filter_header_state')).toBe('All'));
  expect(text('#multi_dropdown_header_title')).toBe('Joined');
  expect(dropdowns.selected_values).toEqual({ sort: 'join', filter: 'f2' });

  filter.setActiveByKey('7');
  failing.mockResolvedValue(true);
  filter.setActiveByKey('a,b');
  await failing.mock.results.at(-1)?.value;
  expect(text('#filter_header_state')).toBe('Two');
});

test('a long list ends above the bottom of the screen and scrolls', () => {
  showDropdowns();
  tap('#filter_dropdown_item');
  const list = $('#options_container')[0] as HTMLElement;
  expect(list.getBoundingClientRect().bottom).toBeLessThan(window.innerHeight);
  expect(list.scrollHeight).toBeGreaterThan(list.clientHeight);
  OrrinMobile.revertContext();
  expect(count('#dropdown_contianer')).toBe(0);
});
