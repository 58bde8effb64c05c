import { type Count, flagIn } from '../../../views/reading';
import type { ViewEvent, ZEPView } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import { tell } from './tell';

/** Lets everybody into the battle, or no strangers any more. The switch ends where the server has it. */
export async function switchPublic(view: ZEPView, tap: ViewEvent, model: BossModel, boss: Count): Promise<void> {
  const answer = await view.trade(tap, `toggle_public/${boss}`, {
    brings: (answer) => answer.pub !== undefined && answer,
    refused: (msg) => tell(false, msg),
  });
  if (answer) model.set({ pub: answer.pub });
  (tap.currentTarget as HTMLInputElement).checked = flagIn(model.get('pub')) ?? false;
}
