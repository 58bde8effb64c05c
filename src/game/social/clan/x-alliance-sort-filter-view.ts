import type { TextKey } from '../../../framework/names';
import { MultiDropdownView } from '../../shell';
import { FILTERS, savedOrder } from './order';
import { list } from './screens';

/** The menu that sorts and filters the allies. It begins with the player's last choice. */
export class XAllianceSortFilterView extends MultiDropdownView {
  override postInit(): void {}

  override render(): void {
    const order = savedOrder();
    const nameOf = (key: string) => this.getText(`sort_filter.${key}` as TextKey);
    const group = (kind: 'sort' | 'filter', keys: readonly string[]) => ({
      key: `${kind}_values`,
      name: nameOf(kind),
      header_title: nameOf(`${kind}_header`),
      data: keys.map((key) => ({ key, name: nameOf(key), default_selection: key === order[kind] })),
    });
    super.postInit({
      multi_dropdown_div: 'sort_filter_wrapper',
      view_name: nameOf(order.filter),
      header_update_key: 'filter_values',
      multi_dropdown_content: [group('sort', this.framework.config('alliance_sort_keys')), group('filter', FILTERS)],
      callback: () => {
        const { sort_values: sort = '', filter_values: filter = '' } = this.selected_values;
        return list().sort({ sort, filter });
      },
    });
    super.render();
  }
}
