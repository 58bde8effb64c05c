import $ from 'jquery';
import type { RequestOptions } from '../../../framework/network';
import { player } from '../../application';
import { profile } from '../../application/navigation/screens';
import { showRefusal } from '../../shell';
import type { Tapped } from '../../views/purchases';
import type { ZEPView } from '../../views/zep-view';
import type { ChosenCharacter } from './answers';

/** Asks the server for another character. Returns the answer, or undefined after showing why that failed. */
export async function chooseCharacter(
  view: ZEPView,
  tap: Tapped,
  id: string | number,
  options?: RequestOptions,
): Promise<ChosenCharacter | undefined> {
  const chosen = await view.transact(tap, `do_char_select/${id}`, {
    ...options,
    refused: (msg = view.getText('char.unchanged')) => showRefusal(msg),
    refresh: (isLost) => isLost && player().once('change:src', updatePictures),
  });
  if (chosen) updatePictures();
  return chosen;
}

/** The header and the profile don't follow changes of the player's picture by themselves. */
function updatePictures(): void {
  $('.user-skill-action > img:first-child').attr('src', player().get('src') ?? '');
  profile().renderCharacterAvatarVanity();
}
