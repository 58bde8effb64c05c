import $ from 'jquery';
import { addLayer } from '../../application';
import type { ViewEvent, ZEPView } from '../../views/zep-view';

interface Dropdown extends ZEPView {
  setActive(tap: ViewEvent): void;
  close(): void;
}

/**
 * Opens a list of choices over the page. A tap on an element with a `data-key` chooses it. A tap beside the list, or
 * the back button, closes the list.
 */
export function openChoices(dropdown: Dropdown, target: string, markup: string): JQuery {
  const layer = $(markup).prependTo(target);
  layer.on('click', '[data-key]', (tap) => dropdown.setActive(tap));
  layer.on('click', (tap) => {
    if (!$(tap.target).closest('.options').length) dropdown.close();
  });
  addLayer(dropdown, { el: layer[0] });
  return layer;
}

export const rectOf = (element: JQuery): DOMRect => element[0]?.getBoundingClientRect() ?? new DOMRect();
