import $ from 'jquery';
import { OrrinMobile } from '../orrin';

/** An element or its selector. */
export type Target = string | HTMLElement | JQuery;

export interface Surroundings {
  /** Selectors of the containers to darken around the target. The header and the footer go dark with them. */
  darken?: string[];
  /** Whether to scroll the target to the top of the page. */
  scroll?: boolean;
  /** Selector of a container that would otherwise cut off the glow. */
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

/** Darkens the containers, the header and the footer, and blocks taps on them until they are redrawn. */
export function applyBlackOverlay(containers: string[]): void {
  const bright = $(['#game_header', '#footer_contents', ...containers].join()).not(':has(.ftue-black-overlay)');
  // Stops the taps here, because the container may have handlers of its own.
  bright.prepend(() => $(OrrinMobile.framework.html('ftue_content_black_overlay')).on('click', false));
}
