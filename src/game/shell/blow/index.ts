import { OrrinMobile } from '../../application';

/** How it went: won, lost, neither, or a triumph. */
export type Mood = 'moss' | 'ember' | 'frost' | 'gold';

/** How long the slash is seen where nothing moves. */
const STILL = 1000;

/** Draws the slash over whom the blow hits: an element that has a position. It goes by itself. */
export function slash(target: JQuery): void {
  const { framework } = OrrinMobile;
  target.children('#battle_response_slash').remove();
  const mark = target.prepend(framework.html('battle_response_slash_template')).children('#battle_response_slash');
  if (OrrinMobile.shouldDisableAnimations()) setTimeout(() => mark.remove(), STILL);
  else mark.one('animationend', () => mark.remove()).addClass('battle-slash');
}

/** Lets a panel with the class "outcome" rise in the colour of how it went. The class "hide" puts it away again. */
export function raise(panel: JQuery, mood: Mood): void {
  panel
    .removeClass('hide moss ember frost gold')
    .addClass(mood)
    .toggleClass('rising', !OrrinMobile.shouldDisableAnimations());
}
