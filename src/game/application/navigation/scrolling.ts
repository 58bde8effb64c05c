import $ from 'jquery';
import { drawPendingRows } from '../../views/row-batches';
import type { Orrin } from '../orrin';

/** The target to scroll to and the element that scrolls, each as a selector or as elements. */
export interface ScrollOptions {
  target_id?: string;
  scroll_id?: string;
  $target?: JQuery;
  $scroll_target?: JQuery;
  /** In pixels. Below 0, some of the content before the target stays visible. */
  offset?: number;
  duration?: number;
}

/** Animated scrolling and page dots. */
export const scrolling = {
  scrollTo(options: ScrollOptions): void {
    scroll(options, 'top', 'scrollTop');
  },

  scrollToLeft(options: ScrollOptions): void {
    scroll(options, 'left', 'scrollLeft');
  },

  /** Highlights the dot of the page at the left edge while the player scrolls. */
  initializeNavDotsListener(this: Orrin, scroller: JQuery, pages: JQuery[]): void {
    this.setNavDotHighlight(0);
    scroller.on('scroll', () => {
      // Browsers scroll to whole pixels, but pages may start at fractions.
      const reached = pages.filter((page) => Math.round(leftOf(page) - leftOf(scroller)) <= 0);
      if (reached.length) this.setNavDotHighlight(reached.length - 1);
    });
  },

  removeNavDotsScrollListener(scroller: JQuery): void {
    scroller.off('scroll');
  },

  setNavDotHighlight(index: number): void {
    $('.nav-dots').addClass('bg-loot-chest-circle-empty');
    $(`#nav_dot_${index}`).removeClass('bg-loot-chest-circle-empty');
  },
};

function scroll(options: ScrollOptions, edge: 'top' | 'left', property: 'scrollTop' | 'scrollLeft'): void {
  drawPendingRows();
  const { target_id = '', scroll_id = '', offset = 0, duration = 0 } = options;
  const scroller = options.$scroll_target ?? $(scroll_id);
  const start = scroller.offset();
  const end = (options.$target ?? $(target_id)).offset();
  if (!start || !end) return;
  const place = (scroller[property]() ?? 0) + end[edge] - start[edge] + offset;
  // Scroll immediately, because the caller may measure the page right afterwards.
  if (duration) scroller.animate({ [property]: place }, duration);
  else scroller[property](place);
}

const leftOf = (element: JQuery): number => element.offset()?.left ?? 0;
