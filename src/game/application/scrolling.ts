/*
 * Describes a scroll by ids, jQuery objects, offset and duration, all of them optional, and groups
 * five methods that expect an `Orrin` as `this`. A call to one of them throws an Error before it
 * reads its arguments.
 */
import type { Orrin } from './index';

export interface ScrollOptions {
  target_id?: string;
  scroll_id?: string;
  $target?: JQuery;
  $scroll_target?: JQuery;
  offset?: number;
  duration?: number;
}

/** Animated scrolling and page dots. */
export const scrolling = {
  scrollTo(this: Orrin, options: ScrollOptions): void {
    throw new Error('not built');
  },

  scrollToLeft(this: Orrin, options: ScrollOptions): void {
    throw new Error('not built');
  },

  initializeNavDotsListener(this: Orrin, scroller: JQuery, targets: JQuery[]): void {
    throw new Error('not built');
  },

  removeNavDotsScrollListener(this: Orrin, scroller: JQuery): void {
    throw new Error('not built');
  },

  setNavDotHighlight(this: Orrin, index: number): void {
    throw new Error('not built');
  },
};
