import { type DropdownGroup, MultiDropdownView } from '../../shell';

/** Keys under which the device stores the chosen order. The filter isn't stored. */
export const STORED = { key: 'helper_raid_sort_value', direction: 'helper_raid_sort_direction' };

const DIRECTIONS = ['asc', 'desc'] as const;
const KEYS = ['join', 'health', 'time', 'participants', 'actions'] as const;
const FILTERS = ['all', 'alive', 'defeated'] as const;
export type Direction = (typeof DIRECTIONS)[number];
export type SortKey = (typeof KEYS)[number];
export type Filter = (typeof FILTERS)[number];

type OptionKey = Direction | SortKey | Filter;

/** Bar with the sort order and filter of the raids. */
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
    keys: readonly OptionKey[],
    chosen?: string | false,
  ): DropdownGroup {
    return {
      key,
      name: this.getText(`raid_sort.${name}`),
      header_title: this.getText(`raid_sort.${name}_by`),
      data: keys.map((option) => ({
        key: option,
        name: this.getText(`raid_sort.${option}`),
        default_selection: option === chosen,
      })),
    };
  }
}
