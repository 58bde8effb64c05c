import type { RequestOptions } from '../../../framework/network';
import type { Tapped } from '../../plugins/buying';
import type { ZEPView } from '../../plugins/zep-view';
import { isRefused, qSpend, refuse } from '../../shell';
import type { ChosenCharacter } from './answers';

/** The answer, once the player is that character. Else they have been told why not. */
export async function choose(
  view: ZEPView,
  tap: Tapped,
  id: string | number,
  options?: RequestOptions,
): Promise<ChosenCharacter | undefined> {
  const { framework } = view;
  const answer = await view.buy(tap, () => qSpend(framework, `do_char_select/${id}`, options));
  if (!answer) return undefined;
  if (typeof answer === 'object') return isRefused(framework, answer) ? undefined : answer;
  refuse(framework, view.getText('char.unchanged'));
  return undefined;
}
