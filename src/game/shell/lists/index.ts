export { type Page, PagedList, type PagedListOptions } from './paged-list';
export { ReturnPosition } from './return-position';
export { addRows, drawRows } from './rows';
