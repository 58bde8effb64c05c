import $ from 'jquery';
import { OrrinMobile } from '../orrin';

/** An element, or the selector that finds it. */
export type Target = string | HTMLElement | JQuery;

export interface Surroundings {
  /** These containers go dark around the target, and header and footer with them. */
  darken?: string[];
  /** Brings the target to the top of the page. */
  scroll?: boolean;
  /** A container that would cut off the glow. */
  no_overflow_id?: string;
}

/** Shows the player where to tap. */
export function highlight(target: Target, glow: string, { darken, scroll, no_overflow_id }: Surroundings): void {
  const element = $(target as string);
  if (darken) applyBlackOverlay(darken);
  if (scroll) OrrinMobile.scrollTo({ $target: element, $scroll_target: $('#page_wrapper'), offset: -10 });
  if (no_overflow_id) $(no_overflow_id).addClass('overflow-visible-overload');
  element.addClass(glow);
}

/** Keeps taps off the containers, header and footer, until they are drawn anew. */
export function applyBlackOverlay(containers: string[]): void {
  const bright = $(['#game_header', '#footer_contents', ...containers].join()).not(':has(.ftue-black-overlay)');
  // A container may hear taps itself.
  bright.prepend(() => $(OrrinMobile.framework.html('ftue_content_black_overlay')).on('click', false));
}
