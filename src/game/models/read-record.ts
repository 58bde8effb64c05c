import { flagIn, isEmpty, isSameId, listOf, numberIn } from '../views/server-values';
import type { PlayerRecord } from './player-record';

type FieldsOf<T> = { [F in keyof PlayerRecord]: PlayerRecord[F] extends T ? F : never }[keyof PlayerRecord];

// biome-ignore format: as many in a row as fit
/** Fields that the game compares or calculates with. */
const NUMBERS: FieldsOf<number>[] = [
  'lvl', 'lvl_xp', 'lvl_max', 'skl', 'att', 'def', 'en', 'en_max', 'st', 'st_max', 'hp', 'hp_max',
  'en_cutoff', 'st_cutoff', 'hp_cutoff', 'cash', 'cash_num', 'bank', 'offer_num', 'gen_friend', 'gen_max_friend', 'gen_hired', 'loot_chest_count',
];
// biome-ignore format: as many in a row as fit
const FLAGS: FieldsOf<boolean>[] = [
  'is_valid', 'admin', 'lvl_up', 'max_cash_thresh', 'max_bank_thresh', 'in_faction', 'has_admin', 'has_email',
  'pending_admin_message', 'show_discord', 'show_discourse', 'tp_pending', 'render_nps', 'upgrade_pending',
];
const LISTS: FieldsOf<unknown[]>[] = ['alert', 'unlocks', 'daily_quest_complete'];

/**
 * Converts numbers and flags that come as text, so that the game can compare them: "9" is less than "10", and "0" is
 * false.
 */
export function readRecord(record: Partial<PlayerRecord>): Partial<PlayerRecord> {
  return {
    ...record,
    ...read(record, NUMBERS, (value) => (typeof value === 'string' ? numberIn(value) : value)),
    ...read(record, FLAGS, (value) => flagIn(value) ?? value),
    ...read(record, LISTS, (value) => listOf(value as unknown[])),
    // These fields aren't flags, but may be the text "0" if the player has no guild or no locked features.
    ...read(record, ['faction_id', 'gated_features'], (value) => (isSameId(value, 0) ? 0 : value)),
    ...read(record, ['warning_message'], (value) => (isEmpty(value) || flagIn(value) === false ? '' : value)),
    ...read(record, ['char_sel'], (value) => (flagIn(value) ? 1 : (flagIn(value) ?? value))),
  };
}

const read = <F extends keyof PlayerRecord>(
  record: Partial<PlayerRecord>,
  fields: F[],
  convert: (value: unknown) => unknown,
) => Object.fromEntries(fields.filter((field) => field in record).map((field) => [field, convert(record[field])]));
