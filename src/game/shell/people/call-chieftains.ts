import { ZEPLanguage } from '../../plugins';
import type { Tapped } from '../../views/buying';
import { OVER_CARDS, showToast } from '../../views/notices';
import type { ZEPView } from '../../views/zep-view';
import { accepted } from '../spending';

/** Lets friends know that the player has room among the Elite Chieftains. */
export function callChieftains(view: ZEPView, tap: Tapped): void {
  view.trade(tap, 'do_contract_request_help/', {
    brings: ({ response }) => accepted(response),
    draw: ({ msg = '' }) => showToast('success', msg, OVER_CARDS),
    refused: (msg = ZEPLanguage.fetch('panel.refused')) => showToast('failure', msg, OVER_CARDS),
    renew: 'nothing',
  });
}
