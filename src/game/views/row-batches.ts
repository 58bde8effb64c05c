import { ZEPViewManager } from '../plugins/zep-view-manager';
import { runSafely } from './requests';

/** In pixels. Used to estimate how many rows fit on the screen, since almost all are higher. */
const MIN_ROW_HEIGHT = 60;
/** A slow phone can draw this many rows in one frame and still react to taps. */
const ROWS_PER_FRAME = 8;

/** Rows that aren't drawn yet. Each is inserted before the comment node that marks the end of its list. */
const pendingRows: { end: Comment; add(): void }[] = [];

/** Adds the rows that fit on the screen to a list at once, and the others over the next frames. */
export function appendInBatches<R>(list: JQuery, records: readonly R[], draw: (record: R) => Element[]): void {
  const room = Math.ceil(window.innerHeight / MIN_ROW_HEIGHT);
  const end = document.createComment('');
  // Add them in one go, so that the browser computes the layout only once.
  list.append([...records.slice(0, room).flatMap(draw), end]);
  if (!pendingRows.length && records.length > room) afterNextFrame(addNextRows);
  for (const record of records.slice(room)) pendingRows.push({ end, add: () => end.before(...draw(record)) });
}

/**
 * Draws all remaining rows at once. Call it before you measure or look for a row, since rows above it may be missing.
 */
export function drawPendingRows(): void {
  pendingRows.splice(0).forEach(addPendingRow);
}

/** Adds a few rows for each frame, so that the page reacts to taps in between. */
function addNextRows(): void {
  pendingRows.splice(0, ROWS_PER_FRAME).forEach(addPendingRow);
  if (pendingRows.length) afterNextFrame(addNextRows);
}

/** Does nothing if the player has left the list. */
function addPendingRow({ end, add }: (typeof pendingRows)[number]): void {
  if (!end.isConnected || runSafely(add)) return;
  ZEPViewManager.framework.notify('connection_parse', 'system');
}

const afterNextFrame = (callback: () => void): number => requestAnimationFrame(() => setTimeout(callback));

export const painting = {
  /** Waits until the browser has painted the current page. Tests replace it, so that they don't have to wait. */
  waitForNext: () => new Promise<void>(afterNextFrame),
};
