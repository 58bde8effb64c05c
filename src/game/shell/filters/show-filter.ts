import { OrrinMobile } from '../../application';
import type { FilterOptions } from './filter-view';

/** Draws the filter bar of a list, with its initial choice. */
export function showFilter(options: FilterOptions): void {
  const filter = OrrinMobile.framework.getPersistentView('filter_view', 'FilterView', options);
  if (filter) filter.render();
}
