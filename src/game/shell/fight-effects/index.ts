import $ from 'jquery';
import { OrrinMobile } from '../../application';

/** Colour of a result: moss for a win, ember for a loss, frost for neither, gold for something special. */
export type OutcomeColor = 'moss' | 'ember' | 'frost' | 'gold';

/** Time that the slash stays visible on devices without animations. */
const STATIC_SLASH_MS = 1000;

/** Draws a slash over the fighter who is hit, and removes it after its animation. The element must be positioned. */
export function showSlash(target: JQuery): void {
  const { framework } = OrrinMobile;
  target.children('#battle_response_slash').remove();
  const mark = target.prepend(framework.html('battle_response_slash_template')).children('#battle_response_slash');
  if (OrrinMobile.shouldDisableAnimations()) setTimeout(() => mark.remove(), STATIC_SLASH_MS);
  else mark.one('animationend', () => mark.remove()).addClass('battle-slash');
}

/** Slides up a panel with the class "outcome", in the colour of the result. The class "hide" hides it again. */
export function showOutcome(panel: JQuery, mood: OutcomeColor): void {
  panel
    .removeClass('hide moss ember frost gold')
    .addClass(mood)
    .toggleClass('rising', !OrrinMobile.shouldDisableAnimations());
}

/** The two sides of a `duel`: the player on the left, the opponent on the right. */
export type Side = 'user' | 'target';

/** Highlights the winner of a `duel`, and draws a slash over the loser unless `hasStruck` is false. */
export function markWinner(duel: JQuery, winner: Side, words: { won: string; lost: string }, hasStruck = true): void {
  clearDuel(duel);
  mark(duel, winner, 'won', words.won).find('.fighter-face').addClass('rays');
  const loser = mark(duel, winner === 'user' ? 'target' : 'user', 'lost', words.lost);
  if (hasStruck) showSlash(loser);
}

/** Removes the result of the last blow from a `duel`, before the next one. */
export function clearDuel(duel: JQuery): void {
  duel.find('.rays').removeClass('rays');
  duel.children('.fighter').removeClass('won lost').children('.verdict').remove();
}

function mark(duel: JQuery, side: Side, verdict: 'won' | 'lost', text: string): JQuery {
  const word = $('<b class="verdict"></b>').text(text);
  word.toggleClass('sliding', !OrrinMobile.shouldDisableAnimations());
  const fighter = duel.children(`.${side}`).addClass(verdict);
  fighter.children('h3').before(word);
  return fighter;
}
