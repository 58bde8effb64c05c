/*
 * Takes an invite code out of the text of a link, sends it to the server and shows the message of
 * the reply in a toast. Without a code or a result, no toast appears.
 */
import { ABOVE_CARDS } from '../../views/notices';
import { ask } from '../../views/requests';
import * as screens from './screens';

/** Redeems the code in a text like "?invite_code=x9&x=1". */
export async function submitInviteCode(text: string): Promise<void> {
  const pairs = text.split('&').map((piece) => piece.split('='));
  // The first key still carries the "?", so it only has to contain the name: "?invite_code=x9&x=1"
  // gives the pairs ["?invite_code", "x9"] and ["x", "1"], hence "x9".
  const code = pairs.find(([key, value]) => key?.includes('invite_code') && value !== undefined)?.[1];
  if (!code) return;
  const options = { data: { code }, ignore_lock: false };
  const { submit_code_response: result } = (await ask('do_submit_invite_code/', options)) ?? {};
  if (!result) return;
  if (result.txn === true) screens.toast().successResponse(result.msg, ABOVE_CARDS);
  else screens.toast().failureResponse(result.msg, ABOVE_CARDS);
}
