import { ZEPViewManager } from '../plugins/zep-view-manager';
import { succeeds } from './asking';
import type { ZEPView } from './zep-view';

/** Pixels. Hardly a row is lower. */
const ROW = 60;
/** Rows in a frame of a slow phone that still hears taps. */
const FEW = 8;

const waiting: ZEPView[] = [];

/** Draws as many rows as the screen has room for, and the others once these are seen. */
export function drawInTurn(rows: readonly ZEPView[]): void {
  const room = Math.ceil(window.innerHeight / ROW);
  for (const row of rows.slice(0, room)) row.render();
  if (!waiting.length && rows.length > room) afterNextFrame(goOn);
  waiting.push(...rows.slice(room));
}

/** For who needs all rows now: a place on the page holds only once what stands above it is drawn. */
export function drawAll(): void {
  waiting.splice(0).forEach(drawLate);
}

/** A few at a time, so that taps are heard in between. */
function goOn(): void {
  waiting.splice(0, FEW).forEach(drawLate);
  if (waiting.length) afterNextFrame(goOn);
}

/** Unless the player has gone on. */
function drawLate(row: ZEPView): void {
  if (!row.el.isConnected || succeeds(() => row.render())) return;
  ZEPViewManager.framework.notify('connection_parse', 'system');
}

const afterNextFrame = (go: () => void): number => requestAnimationFrame(() => setTimeout(go));

export const sight = {
  /** Settles once the player sees what is on the page now. The client's own tests don't wait for it. */
  seen: () => new Promise<void>(afterNextFrame),
};
