import type { Markup } from '../../../framework/names';
import { type Amount, safeMarkup } from '../../shell';
import { flagIn, isEmpty, listOf } from '../../views/server-values';
import { gainsOfPayout } from '../panels/payouts';
import type { ShotAnswer, ShotResponse } from './answers';

interface Gains {
  gains: Amount[];
  items: { name: string }[];
}

export interface Outcome {
  shot?: 'hit' | 'missed';
  /** The result box. Missing if the server has only sent the shot. */
  box?: {
    is_done: boolean;
    message_html: Markup;
    can_buy?: boolean;
    /** Name of the ammunition for the store button. */
    ammo_label_upper?: string;
    found?: Gains;
    bonus?: Gains & { title?: string };
  };
}

/** Reads the answer to a shot, to the start of a game or to a request for help. */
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
  const found = { gains: gainsOfPayout({ ...payout, points: payout?.fps }), items: isEmpty(item) ? [] : [item] };
  const bonus = isEmpty(clear_payout) || Array.isArray(clear_payout) ? undefined : clear_payout;
  return {
    is_done: flagIn(txn) !== false,
    message_html: safeMarkup(message),
    can_buy: flagIn(buy_shots),
    ammo_label_upper,
    found: found.gains.length || found.items.length ? found : undefined,
    bonus: bonus && { title, gains: gainsOfPayout(bonus), items: listOf(bonus.items) },
  };
}
