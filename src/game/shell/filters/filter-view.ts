import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import type { Section, TemplateId } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import type { ScrollOptions } from '../../application/navigation/scrolling';
import { isSameId } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { openChoices, rectOf } from './choices';

/** Keys are compared as text: 7 equals "7", and an array equals its elements joined by commas. */
export type FilterKey = string | number | readonly (string | number)[];

export interface FilterItem {
  key: FilterKey;
  name: string;
  /** Any truthy value makes this the initial choice. */
  default?: unknown;
  badge?: number;
}

type KindOf<S> = S extends `filter_${infer Kind}` ? Kind : never;

export interface FilterOptions {
  filter_item_list: FilterItem[];
  /** Names the section of texts: "news" uses "filter_news". */
  view_name: KindOf<Section>;
  /** Id of the element that the bar is drawn into. */
  filter_div: string;
  /** Id of the element that the open list covers. The default is the whole game. */
  target_div?: string;
  /** Runs after a choice. If it returns false or a promise that resolves to false, the previous choice is restored. */
  callback?(key: FilterKey): unknown;
  callback_obj?: Callback<[key: FilterKey]>;

  /** Title of the bar. The default is the name of the chosen item. */
  header_title?: string;
  /** Keeps the title when the player chooses an item. */
  no_title_update?: boolean;
  lowercase_override?: boolean;
  /** Hides the word beside the arrows, such as "SORT". */
  disable_sort?: boolean;
  show_count?: boolean;
  count?: number | string | null;
  count_class?: string;
  bg_class?: string;
  border_class?: string;

  /** Distance of the list from the top and bottom, in pixels. By default it begins right below the bar. */
  top_position?: number;
  bottom_position?: number;
  z?: number;
  height?: number;
  horiz_padding?: number | false;
  /** Distance of the list's arrow from the right edge, in pixels. */
  arrow_offset?: number;
  has_badges?: boolean;
  hide_dd_bg?: boolean;
  /** Position to scroll to when the list opens. The default is the top of the page. */
  scroll_to?: Pick<ScrollOptions, 'target_id' | 'scroll_id'>;
}

const DEFAULTS: Partial<FilterOptions> = {
  filter_item_list: [],
  count_class: 'alert-yellow',
  bg_class: 'bg-boost-header',
  border_class: 'border-boost-header',
  bottom_position: 50,
  z: 2020,
  arrow_offset: 30,
};

/** A bar that shows the current choice and opens a list of all choices. All screens share this view. */
@view<FilterView>({ events: { click: 'openFilter' } })
export class FilterView extends ZEPView {
  settings!: FilterOptions;
  active_filter?: FilterItem;
  /** The choice that the screen really shows. It is restored when a new choice fails to load. */
  private displayed?: FilterItem;
  private list = $();

  postInit(options: FilterOptions): void {
    this.settings = { ...DEFAULTS, ...options };
    this.view_name = options.view_name;
    const { filter_item_list: items } = this.settings;
    this.active_filter = this.displayed = items.find((item) => item.default) ?? items[0];
  }

  override render(): void {
    const { filter_div, header_title, show_count, count } = this.settings;
    const vars = { title: header_title ?? this.active_filter?.name, show_count: show_count && count != null };
    this.setElement($(this.draw('filter_header_template', vars)));
    this.$el.prependTo(`#${filter_div}`);
  }

  openFilter(): void {
    const { filter_item_list, target_div = 'game_container', scroll_to, top_position } = this.settings;
    if (scroll_to?.target_id && scroll_to.scroll_id) OrrinMobile.scrollTo(scroll_to);
    else this.$el.closest('#page_wrapper').scrollTop(0);
    const items = filter_item_list.map((item) => ({ ...item, active: item === this.active_filter }));
    this.list.remove();
    this.list = openChoices(this, `#${target_div}`, this.draw('filter_content_template', { items }));
    const top = top_position ?? rectOf(this.$el).bottom - rectOf(this.list).top;
    this.list.children().css({ top });
    this.$('.filter-category').addClass('filter-header-blue');
  }

  setActive(tap: ViewEvent): void {
    tap.preventDefault();
    this.setActiveByKey($(tap.currentTarget).attr('data-key') ?? '');
  }

  /** Chooses an item and runs the callback. An unknown key runs it with the current choice. */
  setActiveByKey(key: FilterKey): void {
    const { filter_item_list, callback, callback_obj } = this.settings;
    this.select(filter_item_list.find((item) => isSameId(item.key, key)));
    const active = this.getActive();
    if (active === undefined) return;
    if (callback_obj) callback_obj.execute([active]);
    else this.awaitOutcome(callback?.(active));
    this.close();
  }

  private async awaitOutcome(outcome: unknown): Promise<void> {
    const chosen = this.active_filter;
    const isShown = (await outcome) !== false;
    if (this.active_filter !== chosen) return;
    if (isShown) this.displayed = chosen;
    else this.select(this.displayed);
  }

  private select(item?: FilterItem): void {
    if (!item) return;
    this.active_filter = item;
    if (!this.settings.no_title_update) this.$('#filter_header_state').text(item.name);
  }

  getActive(): FilterKey | undefined {
    return this.active_filter?.key;
  }

  close(): void {
    this.list.remove();
    this.$('.filter-category').removeClass('filter-header-blue');
  }

  destroy_view(): void {
    this.close();
    this.remove();
  }

  private draw(template: TemplateId, vars: object): string {
    return this.markup(template, `filter_${this.settings.view_name}`, { ...this.settings, ...vars });
  }
}
