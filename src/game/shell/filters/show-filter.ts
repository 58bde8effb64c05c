import { OrrinMobile } from '../../application';
import type { FilterOptions } from './filter-view';

/** Draws a list's bar, and forgets the choice of the screen before. */
export function showFilter(options: FilterOptions): void {
  const filter = OrrinMobile.framework.getPersistentView('filter_view', 'FilterView', options);
  if (filter) filter.render();
}
