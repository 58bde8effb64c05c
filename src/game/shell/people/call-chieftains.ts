import { ZEPLanguage } from '../../plugins';
import { ABOVE_CARDS, showToast } from '../../views/notices';
import type { Tapped } from '../../views/purchases';
import type { ZEPView } from '../../views/zep-view';
import { acceptedResult } from '../spending';

/** Tells the player's friends that there is a free place among the Elite Chieftains. */
export function callChieftains(view: ZEPView, tap: Tapped): void {
  view.transact(tap, 'do_contract_request_help/', {
    expects: ({ response }) => acceptedResult(response),
    draw: ({ msg = '' }) => showToast('success', msg, ABOVE_CARDS),
    refused: (msg = ZEPLanguage.fetch('panel.refused')) => showToast('failure', msg, ABOVE_CARDS),
    refresh: 'nothing',
  });
}
