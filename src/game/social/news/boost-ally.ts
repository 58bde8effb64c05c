import { OrrinMobile } from '../../application';
import { type Numeric, numberIn } from '../../views/server-values';
import type { ViewEvent, ZEPView } from '../../views/zep-view';
import { sendBoosts } from '../send-boosts';
import { showActionResult } from './panel/news-panel-view';

/** Returns what a boost refills, by the server's number for its kind. */
export function refillOf(kind?: Numeric): 'energy' | 'stamina' | undefined {
  const { energy_type, stamina_type } = OrrinMobile.framework.config('boosts_settings');
  if (numberIn(kind) === energy_type) return 'energy';
  return numberIn(kind) === stamina_type ? 'stamina' : undefined;
}

/** Sends a boost to one ally and shows the result. `done` is called with true if it was sent. */
export function boostAlly(
  view: ZEPView,
  tap: ViewEvent,
  kind: Numeric,
  { u_id, alias }: { u_id: Numeric; alias: string },
  done: (isSent: boolean) => void,
  refresh: (isLost: boolean) => unknown,
): void {
  const icon = refillOf(kind) ?? 'energy';
  sendBoosts(view, tap, kind, [u_id], {
    draw() {
      done(true);
      showActionResult('Success', 'boost', { msg: view.getText(`social.${icon}_sent`), icon, alias });
    },
    refused(msg) {
      done(false);
      showActionResult('Failure', 'boost', { txn: false, msg, alias });
    },
    refresh,
  });
}
