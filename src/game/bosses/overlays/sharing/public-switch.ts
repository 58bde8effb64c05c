import { askInBackground } from '../../../views/requests';
import type { Numeric } from '../../../views/server-values';
import type { ViewEvent, ZEPView } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import { battlePath } from '../../record';
import { showResultToast } from './result-toast';

/**
 * Makes a battle public or private. `show` sets the switch to the state on the server. The request only toggles that
 * state, so it has to be loaded after a lost answer.
 */
export async function switchPublic(
  view: ZEPView,
  tap: ViewEvent,
  model: BossModel,
  boss: Numeric,
  show: () => void,
): Promise<void> {
  const reload = async () => {
    const answer = await askInBackground(`do_load_boss_new/${battlePath(model.attributes)}`, { repeats: true });
    if (answer?.boss) model.update(answer.boss);
    show();
  };
  const answer = await view.transact(tap, `toggle_public/${boss}`, {
    expects: (answer) => answer.pub !== undefined && answer,
    refused: (msg) => showResultToast(false, msg),
    refresh: (isLost) => (isLost ? reload() : show()),
  });
  if (!answer) return;
  model.set({ pub: answer.pub });
  show();
}
