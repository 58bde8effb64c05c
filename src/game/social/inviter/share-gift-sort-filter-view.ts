import { player } from '../../application';
import { type DropdownGroup, MultiDropdownView } from '../../shell';

/** Either `sort` or `filter` is empty, because the server can't do both at once. */
export interface Order {
  sort: string;
  filter: string;
}

const OPTIONS = ['sort_alias', 'sort_level', 'sort_a_ts', 'filter_all', 'filter_is_top', 'filter_faction'] as const;

/** The menu that sorts or filters the allies who can get a gift. */
export class ShareGiftSortFilterView extends MultiDropdownView {
  override postInit({ callback }: { callback?(groups: DropdownGroup[]): unknown }): void {
    const isInGuild = Boolean(player().get('faction_id'));
    const keys = OPTIONS.filter((key) => key !== 'filter_faction' || isInGuild);
    const options: DropdownGroup = {
      key: 'sort_filters',
      name: this.getText('inviter.options'),
      header_title: this.getText('inviter.options'),
      data: keys.map((key) => ({ key, name: this.getText(`inviter.${key}`) })),
    };
    super.postInit({
      multi_dropdown_div: 'sort_filter_wrapper',
      view_name: this.getText('inviter.filter_all'),
      multi_dropdown_content: [options],
      header_update_key: 'sort_filters',
      callback,
    });
  }

  get order(): Order {
    const [kind = '', ...parts] = (this.selected_values.sort_filters ?? '').split('_');
    const value = parts.join('_');
    return kind === 'sort' ? { sort: value, filter: '' } : { sort: '', filter: value };
  }
}
