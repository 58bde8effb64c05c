export { KeptPlace } from './kept-place';
export { type Page, PagedList, type PagedListOptions } from './paged-list';
export { addRows, drawRows } from './rows';
