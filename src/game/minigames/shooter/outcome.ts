import type { Markup } from '../../../framework/names';
import { type Amount, safeMarkup } from '../../shell';
import { flagIn, isEmpty, listOf } from '../../views/server-values';
import { payOf } from '../panels/payouts';
import type { ShotAnswer, ShotResponse } from './answers';

interface Found {
  gains: Amount[];
  items: { name: string }[];
}

export interface Outcome {
  shot?: 'hit' | 'missed';
  /** What there is to read. The server may leave it at the shot. */
  box?: {
    is_done: boolean;
    message_html: Markup;
    can_buy?: boolean;
    /** What the store sells, if the shot says so. */
    ammo_label_upper?: string;
    found?: Found;
    bonus?: Found & { title?: string };
  };
}

/** What came of a shot, of the start or of a call for help. */
export function outcomeOf({ response, generic_response }: ShotAnswer): Outcome {
  if (!isEmpty(response)) return { shot: shotIn(response), box: response.txn === null ? undefined : boxOf(response) };
  if (!generic_response) return {};
  const { txn, msg } = generic_response;
  return { box: { is_done: flagIn(txn) !== false, message_html: safeMarkup(msg) } };
}

function shotIn({ state }: ShotResponse): Outcome['shot'] {
  if (flagIn(state?.won_payout)) return 'hit';
  return flagIn(state?.missed_payout) ? 'missed' : undefined;
}

function boxOf({ payout, clear_payout, title, ...response }: ShotResponse): Outcome['box'] {
  const { txn, message, buy_shots, ammo_label_upper } = response;
  const item = payout?.item;
  const found = { gains: payOf({ ...payout, points: payout?.fps }), items: isEmpty(item) ? [] : [item] };
  const bonus = isEmpty(clear_payout) || Array.isArray(clear_payout) ? undefined : clear_payout;
  return {
    is_done: flagIn(txn) !== false,
    message_html: safeMarkup(message),
    can_buy: flagIn(buy_shots),
    ammo_label_upper,
    found: found.gains.length || found.items.length ? found : undefined,
    bonus: bonus && { title, gains: payOf(bonus), items: listOf(bonus.items) },
  };
}
