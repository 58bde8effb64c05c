import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { showSlash } from '../../shell';
import type { Numeric } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';

/** How long the number is seen where nothing moves. */
const STILL = 1000;

/** The boss feels it. */
const FLINCH = [{ filter: 'brightness(1.6)', scale: 1.04 }, { translate: '4px' }, { translate: '-3px' }, {}];

/** A blow, and the damage that jumps out of it. The next one doesn't wait for it. */
export function showHit(view: ZEPView, damage: Numeric = 0): void {
  const place = view.$('#boss_slash_container');
  showSlash(place);
  const text = `-${OrrinMobile.commaSplitNumber(damage)}`;
  const number = $('<b class="boss-hit"></b>').text(text).appendTo(place);
  // Millions are written smaller, so that they stay on the screen.
  number.css({ fontSize: Math.min(48, 460 / text.length) });
  number.css({ left: (0.1 + 0.5 * Math.random()) * ((place.width() ?? 0) - (number.width() ?? 0)) });
  if (OrrinMobile.shouldDisableAnimations()) {
    setTimeout(() => number.remove(), STILL);
    return;
  }
  number.one('animationend', () => number.remove());
  view.$('#boss_bg')[0]?.animate(FLINCH, 250);
}
