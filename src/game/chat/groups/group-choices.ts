import { ZEPLanguage } from '../../plugins';
import type { DropdownGroup } from '../../shell';
import type { GroupSummary } from '../engine/protocol';

/** Sort orders of the groups, by the server's names. */
export const SORTS = {
  'count-desc': '↓ # of Group Members',
  'count-asc': '↑ # of Group Members',
  'ts-desc': '↓ Date Created',
  'ts-asc': '↑ Date Created',
  'a_ts-desc': '↓ Last Activity',
  'a_ts-asc': '↑ Last Activity',
} as const;
export type Sort = keyof typeof SORTS;
/** Whether all groups are listed, or those of the player. */
export type Listing = 'all' | 'my';

/** Returns the menu's choices: the list of groups, a single group of the player, and the sort order. */
export function choicesOf(own: readonly GroupSummary[], listing: Listing, sort: Sort): DropdownGroup[] {
  const groups = [
    ['all', ZEPLanguage.fetch('chat.all_groups')],
    ['my', ZEPLanguage.fetch('chat.my_groups')],
    ...own.map(({ _id, name }) => [`${_id}`, name]),
  ];
  const marked = (entries: string[][], chosen: string) =>
    entries.map(([key = '', name = '']) => ({ key, name, default_selection: key === chosen }));
  return [
    {
      key: 'group',
      name: ZEPLanguage.fetch('chat.group'),
      header_title: ZEPLanguage.fetch('chat.choose_group'),
      data: marked(groups, listing),
    },
    {
      key: 'sort',
      name: ZEPLanguage.fetch('filter_chat_sort_group.filter_category_string'),
      header_title: ZEPLanguage.fetch('filter_chat_sort_group.sort_by_string'),
      data: marked(Object.entries(SORTS), sort),
    },
  ];
}
