import type { Count } from '../../../shell';
import { ask } from '../../../views/asking';
import { flagIn } from '../../../views/reading';
import type { ViewEvent } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import { tell } from './tell';

/** Lets everybody into the battle, or no strangers any more. The switch ends where the server has it. */
export async function switchPublic(tap: ViewEvent, model: BossModel, boss: Count): Promise<void> {
  const answer = await ask(`toggle_public/${boss}`);
  if (answer?.pub !== undefined) model.set({ pub: answer.pub });
  else if (answer) tell(false, answer.msg);
  (tap.currentTarget as HTMLInputElement).checked = flagIn(model.get('pub')) ?? false;
}
