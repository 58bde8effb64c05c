import $ from 'jquery';
import type { ViewName, ViewOf, ViewOptions } from '../../../framework/names';
import { safeMarkup } from '../../plugins/safe-markup';
import { appendInBatches } from '../../views/row-batches';
import type { ZEPView } from '../../views/zep-view';

/**
 * Fills a list with a row view for each record, and replaces the previous rows:
 *
 *   drawRows(this, '#quest_collection', 'QuestItemView', quests.map((model) => ({ model })), 'No quests here.');
 *
 * The text for an empty list may come from the server. The rows become children of `owner`. Children that are no longer
 * on the page are cleaned.
 */
export function drawRows<N extends ViewName>(
  owner: ZEPView,
  list: string,
  rowClass: N,
  records: readonly ViewOptions<N>[],
  empty = '',
): ViewOf<N>[] {
  clearRows(owner, list);
  if (!records.length && empty) $('<p class="empty"></p>').html(safeMarkup(empty)).appendTo(list);
  return addRows(owner, list, rowClass, records);
}

/**
 * Adds rows below the existing ones, also to a list that isn't on the page yet. In a long list, the rows below the
 * visible ones are created later, and are then added to the returned array.
 */
export function addRows<N extends ViewName>(
  owner: ZEPView,
  list: string | JQuery,
  rowClass: N,
  records: readonly ViewOptions<N>[],
): ViewOf<N>[] {
  const rows: ViewOf<N>[] = [];
  appendInBatches($(list as string), records, (record) => {
    const row = owner.framework.newView(rowClass, record) as (ViewOf<N> & ZEPView) | false;
    if (!row) return [];
    owner.attachChild(row);
    row.render();
    rows.push(row);
    return [row.el];
  });
  return rows;
}

/** Empties a list, and cleans its rows together with other rows that have left the page. */
export function clearRows(owner: ZEPView, selector: string): void {
  const [list] = $(selector);
  const isGone = ({ el }: ZEPView) => !el.isConnected || list?.contains(el);
  const rows = (owner.children as ZEPView[]).filter(isGone);
  owner.children = owner.children.filter((child) => !rows.includes(child as ZEPView));
  for (const row of rows) row.clean();
  $(selector).empty();
}
