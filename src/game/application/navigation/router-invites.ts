import type { InviteCodeAnswer } from '../answers';
import { load } from './router-requests';
import * as screens from './screens';

/** Above the modal screens. */
const LAYER = 'z-2500';

/** Redeems the code in a text like "?invite_code=x9&x=1". */
export function submitInviteCode(text: string): void {
  const pairs = text.split('&').map((piece) => piece.split('='));
  const code = pairs.find(([key, value]) => key?.includes('invite_code') && value !== undefined)?.[1];
  if (!code) return;
  const show = ({ submit_code_response: result }: InviteCodeAnswer): void => {
    if (!result) return;
    if (result.txn === true) screens.toast().successResponse(result.msg, LAYER);
    else screens.toast().failureResponse(result.msg, LAYER);
  };
  load('do_submit_invite_code/', show, { data: { code }, ignore_lock: false });
}
