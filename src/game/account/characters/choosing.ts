import $ from 'jquery';
import type { RequestOptions } from '../../../framework/network';
import { player } from '../../application';
import { showRefusal } from '../../shell';
import type { Tapped } from '../../views/purchases';
import type { ZEPView } from '../../views/zep-view';
import type { ChosenCharacter } from './answers';

/** The answer, once the player is that character. Else they have been told why not. */
export async function choose(
  view: ZEPView,
  tap: Tapped,
  id: string | number,
  options?: RequestOptions,
): Promise<ChosenCharacter | undefined> {
  const chosen = await view.transact(tap, `do_char_select/${id}`, {
    ...options,
    refused: (msg = view.getText('char.unchanged')) => showRefusal(msg),
    refresh: (isLost) => isLost && player().once('change:src', showFace),
  });
  if (chosen) showFace();
  return chosen;
}

/** The header draws the player's picture only once. */
function showFace(): void {
  $('.user-skill-action > img:first-child').attr('src', player().get('src') ?? '');
}
