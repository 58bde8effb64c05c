import { ZEPViewManager } from '../plugins/zep-view-manager';
import { runSafely } from './requests';

/** Pixels. Hardly a row is lower. */
const ROW = 60;
/** Rows in a frame of a slow phone that still hears taps. */
const FEW = 8;

/** Rows that aren't there yet, each with the end of its list. */
const waiting: { end: Comment; add(): void }[] = [];

/** Adds as many rows to a list as the screen has room for, and the others, in their place, once these are seen. */
export function appendInBatches<R>(list: JQuery, records: readonly R[], draw: (record: R) => Element[]): void {
  const room = Math.ceil(window.innerHeight / ROW);
  const end = document.createComment('');
  // All at once, so that the page is laid out once.
  list.append([...records.slice(0, room).flatMap(draw), end]);
  if (!waiting.length && records.length > room) afterNextFrame(goOn);
  for (const record of records.slice(room)) waiting.push({ end, add: () => end.before(...draw(record)) });
}

/** For who needs all rows now: a place on the page holds only once what stands above it is drawn. */
export function drawPendingRows(): void {
  waiting.splice(0).forEach(addLate);
}

/** A few at a time, so that taps are heard in between. */
function goOn(): void {
  waiting.splice(0, FEW).forEach(addLate);
  if (waiting.length) afterNextFrame(goOn);
}

/** Unless the player has gone on. */
function addLate({ end, add }: (typeof waiting)[number]): void {
  if (!end.isConnected || runSafely(add)) return;
  ZEPViewManager.framework.notify('connection_parse', 'system');
}

const afterNextFrame = (go: () => void): number => requestAnimationFrame(() => setTimeout(go));

export const sight = {
  /** Settles once the player sees what is on the page now. The client's own tests don't wait for it. */
  seen: () => new Promise<void>(afterNextFrame),
};
