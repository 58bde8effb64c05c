import { OrrinMobile } from '../../application';
import { type Count, numberIn } from '../../views/reading';
import type { ViewEvent, ZEPView } from '../../views/zep-view';
import { sendBoosts } from '../send-boosts';
import { tellResult } from './panel/news-panel-view';

export const isStamina = (kind?: Count): boolean =>
  numberIn(kind) === numberIn(OrrinMobile.framework.config('boosts_settings').stamina_type);

/** Sends a boost to one ally, and tells what came of it. `done` hears whether it was sent. */
export function boostAlly(
  view: ZEPView,
  tap: ViewEvent,
  kind: Count,
  { u_id, alias }: { u_id: Count; alias: string },
  done: (isSent: boolean) => void,
): void {
  const icon = isStamina(kind) ? 'stamina' : 'energy';
  sendBoosts(view, tap, kind, [u_id], {
    draw() {
      done(true);
      tellResult('Success', 'boost', { msg: view.getText(`social.${icon}_sent`), icon, alias });
    },
    refused(msg) {
      done(false);
      tellResult('Failure', 'boost', { txn: false, msg, alias });
    },
  });
}
