import $ from 'jquery';
import type { ViewName, ViewOf, ViewOptions } from '../../../framework/names';
import { appendInBatches } from '../../views/row-batches';
import type { ZEPView } from '../../views/zep-view';

/**
 * Fills a list with a row view for each record, in place of the rows before:
 *
 *   drawRows(this, '#quest_collection', 'QuestItemView', quests.map((model) => ({ model })), 'No quests here.');
 *
 * The rows are children of `owner`. Those that have left the page since are cleaned too.
 */
export function drawRows<N extends ViewName>(
  owner: ZEPView,
  list: string,
  rowClass: N,
  records: readonly ViewOptions<N>[],
  empty = '',
): ViewOf<N>[] {
  clearRows(owner, list);
  if (!records.length && empty) $('<p class="empty"></p>').text(empty).appendTo(list);
  return addRows(owner, list, rowClass, records);
}

/**
 * Adds rows below those that are there. The list itself may come onto the page later. A long one is seen at once: rows
 * far below are made once the first ones are on the screen, and then join those that this returns.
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

/** Empties a list. Rows that have left the page since go too. */
export function clearRows(owner: ZEPView, selector: string): void {
  const [list] = $(selector);
  const isGone = ({ el }: ZEPView) => !el.isConnected || list?.contains(el);
  const rows = (owner.children as ZEPView[]).filter(isGone);
  owner.children = owner.children.filter((child) => !rows.includes(child as ZEPView));
  for (const row of rows) row.clean();
  $(selector).empty();
}
