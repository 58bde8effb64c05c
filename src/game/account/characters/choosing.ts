import $ from 'jquery';
import type { RequestOptions } from '../../../framework/network';
import { player } from '../../application';
import { isRefused, refuse } from '../../shell';
import type { Tapped } from '../../views/buying';
import type { ZEPView } from '../../views/zep-view';
import type { ChosenCharacter } from './answers';

/** The answer, once the player is that character. Else they have been told why not. */
export async function choose(
  view: ZEPView,
  tap: Tapped,
  id: string | number,
  options?: RequestOptions,
): Promise<ChosenCharacter | undefined> {
  const answer = await view.buy(tap, `do_char_select/${id}`, options);
  if (!answer) return undefined;
  if (typeof answer !== 'object') refuse(view.getText('char.unchanged'));
  else if (!isRefused(answer)) {
    showFace();
    return answer;
  }
  return undefined;
}

/** The header draws the player's picture only once. */
function showFace(): void {
  $('.user-skill-action > img:first-child').attr('src', player().get('src') ?? '');
}
