import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import { OrrinMobile } from '../../application';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { openChoices, rectOf } from './choices';

interface DropdownOption {
  key: string;
  name: string;
  default_selection?: boolean;
  /** Whether the option is chosen. The view keeps this up to date for the callback. */
  active?: boolean;
}

export interface DropdownGroup {
  key: string;
  name: string;
  /** Title of the open list. */
  header_title?: string;
  data: DropdownOption[];
}

export interface MultiDropdownOptions {
  multi_dropdown_content: DropdownGroup[];
  /** Id of the element that the bar is drawn into. */
  multi_dropdown_div: string;
  /** Title of the bar. */
  view_name?: string;
  /** Runs after a choice. If it returns false or a promise that resolves to false, the previous choice is restored. */
  callback?(groups: DropdownGroup[]): unknown;
  callback_obj?: Callback<[groups: DropdownGroup[]]>;
  /** Key of the group whose choice becomes the bar's title. */
  header_update_key?: string;
}

const BOTTOM_MARGIN = 10;

/** A bar with several lists of choices, for example one for sorting and one for filtering. */
@view<MultiDropdownView>({ events: { 'click .dropdown-group': 'openDropdown' } })
export class MultiDropdownView extends ZEPView {
  settings!: MultiDropdownOptions;
  /** Key of the chosen option, by the key of its group. */
  selected_values: Readonly<Record<string, string>> = {};
  /** The choices that the screen really shows. They are restored when a new choice fails to load. */
  private displayedValues = this.selected_values;
  private list = $();

  postInit(options: MultiDropdownOptions): void {
    this.settings = options;
    this.view_name = options.view_name ?? null;
    this.selected_values = {};
    for (const group of options.multi_dropdown_content) {
      this.select(group, group.data.find((option) => option.default_selection === true) ?? group.data[0]);
    }
    this.displayedValues = this.selected_values;
  }

  override render(): void {
    this.setElement($(this.framework.html('multi_dropdown_header_template', this.settings)));
    this.$el.prependTo(`#${this.settings.multi_dropdown_div}`);
  }

  openDropdown(tap: ViewEvent): void {
    tap.preventDefault();
    this.close();
    const opener = $(tap.currentTarget);
    const group = this.groupOf(opener);
    if (!group) return;
    OrrinMobile.scrollTo({ $target: this.$el, $scroll_target: this.$el.closest('#page_wrapper') });
    const page = rectOf($('#game_container'));
    const header = rectOf(this.$el);
    const { left, width } = rectOf(opener);
    const list = this.framework.html('multi_dropdown_content_template', {
      ...group,
      top: header.bottom - page.top,
      arrow: left + width / 2 - page.left,
      max_height: window.innerHeight - header.bottom - BOTTOM_MARGIN,
    });
    this.list = openChoices(this, '#game_container', list);
    opener.addClass('filter-header-blue');
  }

  setActive(tap: ViewEvent): void {
    tap.preventDefault();
    const { multi_dropdown_content: groups, callback, callback_obj } = this.settings;
    const row = $(tap.currentTarget);
    const group = this.groupOf(row.closest('[data-group]'));
    const option = group && optionIn(group, row.attr('data-key'));
    if (!group || !option) return;
    this.selectAndShow(group, option);
    if (callback_obj) callback_obj.execute([groups]);
    else this.awaitOutcome(callback?.(groups));
    this.close();
  }

  close(): void {
    this.list.remove();
    this.$('.dropdown-group').removeClass('filter-header-blue');
  }

  destroy_view(): void {
    this.close();
    this.remove();
  }

  private async awaitOutcome(outcome: unknown): Promise<void> {
    const { selected_values, displayedValues } = this;
    const isShown = (await outcome) !== false;
    if (this.selected_values !== selected_values) return;
    if (isShown) this.displayedValues = selected_values;
    else
      for (const group of this.settings.multi_dropdown_content)
        this.selectAndShow(group, optionIn(group, displayedValues[group.key]));
  }

  private selectAndShow(group: DropdownGroup, chosen?: DropdownOption): void {
    this.select(group, chosen);
    if (chosen && group.key === this.settings.header_update_key) {
      this.$('#multi_dropdown_header_title').text(chosen.name);
    }
  }

  private select(group: DropdownGroup, chosen?: DropdownOption): void {
    for (const option of group.data) option.active = option === chosen;
    if (chosen) this.selected_values = { ...this.selected_values, [group.key]: chosen.key };
  }

  private groupOf(element: JQuery): DropdownGroup | undefined {
    return this.settings.multi_dropdown_content.find(({ key }) => key === element.attr('data-group'));
  }
}

const optionIn = ({ data }: DropdownGroup, wanted?: string): DropdownOption | undefined =>
  data.find(({ key }) => key === wanted);
