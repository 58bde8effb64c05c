import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { showSlash } from '../../shell';
import type { Numeric } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';

/** Milliseconds that the damage is shown if animations are off. */
const STILL_HIT_MS = 1000;

/** Animation of the boss when it is hit. */
const FLINCH_KEYFRAMES = [{ filter: 'brightness(1.6)', scale: 1.04 }, { translate: '4px' }, { translate: '-3px' }, {}];

/** Shows a slash and the damage. The next attack doesn't have to wait for the animation. */
export function showHit(view: ZEPView, damage: Numeric = 0): void {
  const container = view.$('#boss_slash_container');
  showSlash(container);
  const text = `-${OrrinMobile.commaSplitNumber(damage)}`;
  const number = $('<b class="boss-hit"></b>').text(text).appendTo(container);
  // Long numbers get a smaller font, so that they fit on the screen.
  number.css({ fontSize: Math.min(48, 460 / text.length) });
  number.css({ left: (0.1 + 0.5 * Math.random()) * ((container.width() ?? 0) - (number.width() ?? 0)) });
  if (OrrinMobile.shouldDisableAnimations()) {
    setTimeout(() => number.remove(), STILL_HIT_MS);
    return;
  }
  number.one('animationend', () => number.remove());
  view.$('#boss_bg')[0]?.animate(FLINCH_KEYFRAMES, 250);
}
