import type { Framework } from '../../../../framework/index';
import { ask } from '../../../plugins/asking';
import type { ViewEvent } from '../../../plugins/zep-view';
import type { Count } from '../../../shell';
import type { BossModel } from '../../boss-model';
import { tell } from './tell';

/** Lets everybody into the battle, or no strangers any more. The switch ends where the server has it. */
export async function switchPublic(framework: Framework, tap: ViewEvent, model: BossModel, boss: Count): Promise<void> {
  const answer = await ask(framework, `toggle_public/${boss}`);
  if (answer?.pub !== undefined) model.set({ pub: answer.pub });
  else if (answer) tell(framework, false, answer.msg);
  (tap.currentTarget as HTMLInputElement).checked = Boolean(model.get('pub'));
}
