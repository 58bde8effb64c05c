import { idPath } from '../../application/navigation/router-requests';
import { fightResult } from '../../application/navigation/screens';
import { showRefusal } from '../../views/notices';
import type { Tapped } from '../../views/purchases';
import type { Numeric } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';

/** Attacks another player from any screen, and shows the fight. */
export async function attackPlayer(view: ZEPView, tap: Tapped, id?: Numeric): Promise<void> {
  const target = idPath(id);
  if (!target) {
    showRefusal();
    return;
  }
  const isPresent = view.trackPresence();
  // Don't send the attack later, when the connection returns: the situation may have changed by then.
  const answer = await view.buy(tap, `do_attack_target_new/${target}`, { can_queue: false });
  // Shows the fight, or the reason if there was none.
  if (answer && isPresent()) fightResult().render({}, answer);
  else if (answer) fightResult().showInPassing(answer);
}
