import type { Framework } from '../../../../framework/index';
import { ZEPLanguage } from '../../../plugins';
import { ask, refusalIn } from '../../../plugins/asking';
import type { ViewEvent } from '../../../plugins/zep-view';
import { type Count, showToast } from '../../../shell';
import type { BossModel } from '../../boss-model';

/** Of notices that an open panel must not cover. */
export const LAYER = 'z-2500';

export const complain = (framework: Framework, msg?: string): void =>
  showToast(framework, 'failure', msg || ZEPLanguage.fetch('panel.refused'), LAYER);

/** Lets everybody into the battle, or no strangers any more. The switch ends where the server has it. */
export async function switchPublic(framework: Framework, tap: ViewEvent, model: BossModel, boss: Count): Promise<void> {
  const answer = await ask(framework, `toggle_public/${boss}`);
  const refusal = answer && refusalIn(answer);
  if (refusal) complain(framework, refusal.msg);
  else if (answer) model.set({ pub: answer.pub });
  (tap.currentTarget as HTMLInputElement).checked = Boolean(model.get('pub'));
}
