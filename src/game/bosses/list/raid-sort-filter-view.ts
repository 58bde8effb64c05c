import { type DropdownGroup, MultiDropdownView } from '../../shell';

/** Where the device keeps the player's choice. The filter begins anew each time. */
export const STORED = { key: 'helper_raid_sort_value', direction: 'helper_raid_sort_direction' };

const DIRECTIONS = ['asc', 'desc'] as const;
const KEYS = ['join', 'health', 'time', 'participants', 'actions'] as const;
const FILTERS = ['all', 'alive', 'defeated'] as const;
export type Direction = (typeof DIRECTIONS)[number];
export type SortKey = (typeof KEYS)[number];
export type Filter = (typeof FILTERS)[number];

type Word = Direction | SortKey | Filter;

/** In what order the raids stand, and which of them. */
export class RaidSortFilterView extends MultiDropdownView {
  override postInit({ callback }: { callback?(groups: DropdownGroup[]): void }): void {
    const { framework } = this;
    const key = framework.getString(STORED.key) || 'join';
    super.postInit({
      multi_dropdown_content: [
        this.group('sort_directions', 'order', DIRECTIONS, framework.getString(STORED.direction)),
        this.group('sort_values', 'sort', KEYS, key),
        this.group('filters', 'filter', FILTERS),
      ],
      multi_dropdown_div: 'sort_filter_wrapper',
      header_update_key: 'sort_values',
      callback,
    });
    this.settings.view_name = this.getText(`raid_sort.${this.selected_values.sort_values as SortKey}`);
  }

  private group(
    key: string,
    name: 'order' | 'sort' | 'filter',
    words: readonly Word[],
    chosen?: string | false,
  ): DropdownGroup {
    return {
      key,
      name: this.getText(`raid_sort.${name}`),
      header_title: this.getText(`raid_sort.${name}_by`),
      data: words.map((word) => ({
        key: word,
        name: this.getText(`raid_sort.${word}`),
        default_selection: word === chosen,
      })),
    };
  }
}
