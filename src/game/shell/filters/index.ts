export { FilterView } from './filter-view';
export { type DropdownGroup, MultiDropdownView } from './multi-dropdown-view';
export { showFilter } from './show-filter';
