import $ from 'jquery';
import { OrrinMobile } from '../../application';

/** How it went: won, lost, neither, or a triumph. */
export type OutcomeColor = 'moss' | 'ember' | 'frost' | 'gold';

/** How long the slash is seen where nothing moves. */
const STATIC_SLASH_MS = 1000;

/** Draws the slash over whom the blow hits: an element that has a position. It goes by itself. */
export function showSlash(target: JQuery): void {
  const { framework } = OrrinMobile;
  target.children('#battle_response_slash').remove();
  const mark = target.prepend(framework.html('battle_response_slash_template')).children('#battle_response_slash');
  if (OrrinMobile.shouldDisableAnimations()) setTimeout(() => mark.remove(), STATIC_SLASH_MS);
  else mark.one('animationend', () => mark.remove()).addClass('battle-slash');
}

/** Lets a panel with the class "outcome" rise in the colour of how it went. The class "hide" puts it away again. */
export function showOutcome(panel: JQuery, mood: OutcomeColor): void {
  panel
    .removeClass('hide moss ember frost gold')
    .addClass(mood)
    .toggleClass('rising', !OrrinMobile.shouldDisableAnimations());
}

/** The player stands on the left of a `duel`. */
export type Side = 'user' | 'target';

/** Strikes the loser of a `duel` down, unless the blow was blocked, and lets the winner shine. */
export function markWinner(duel: JQuery, winner: Side, words: { won: string; lost: string }, hasStruck = true): void {
  clearDuel(duel);
  mark(duel, winner, 'won', words.won).find('.fighter-face').addClass('rays');
  const loser = mark(duel, winner === 'user' ? 'target' : 'user', 'lost', words.lost);
  if (hasStruck) showSlash(loser);
}

/** For the next blow on the same one. */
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
