import type { TextKey } from '../../../framework/names';
import { withoutBlanks } from '../../shell';
import { flagIn, isSameId, listOf } from '../../views/server-values';
import type { Candidate, EditAnswer, Flags, FormField, SavedGuild } from './answers';

interface Line {
  /** The id of the line that says what is wrong, and of the field that is marked. */
  line: string;
  field?: string;
  /** Begins the notice. */
  label?: TextKey;
}

/** By the server's names for what can be wrong. */
export const LINES: Record<FormField, Line> = {
  ext_message: { line: 'pub_err', field: 'public_message', label: 'faction.external_error' },
  icon_id: { line: 'icon_err', label: 'faction.icon_error' },
  int_message: { line: 'int_err', field: 'internal_message', label: 'faction.internal_error' },
  name: { line: 'name_err', field: 'faction_name', label: 'faction.name_error' },
  tag: { line: 'tag_err', field: 'faction_tag', label: 'faction.tag_error' },
  mobile: { line: 'mobile_err' },
  recruit: { line: 'recruit_err' },
  privacy: { line: 'privacy_err' },
  war: { line: 'war_err' },
  civil_war: { line: 'civil_war_err' },
  officer_1_id: { line: 'officer_1_id_err', field: 'officer_1' },
  officer_2_id: { line: 'officer_2_id_err', field: 'officer_2' },
  officer_3_id: { line: 'officer_3_id_err', field: 'officer_3' },
  leader_id: { line: 'leader_id_err', field: 'leader_id' },
};

type Wrong = [field: FormField, reason: string];

/** What is wrong, in the server's order. */
export const errorsIn = ({ error_response }: SavedGuild): Wrong[] =>
  Object.entries(error_response ?? {})
    .filter(([, reason]) => reason)
    .map(([field, reason]) => [field as FormField, withoutBlanks(reason)]);

interface Flag {
  num: string;
  src: string;
  chosen: boolean;
  /** Still to be bought. */
  is_sold?: boolean;
}

const sorted = (flags?: Flags): [num: string, src: string][] => Object.entries(flags ?? {});

/** The newest first. */
export function ownFlags(flags: Flags | undefined, chosen?: string): Flag[] {
  const owned = sorted(flags).reverse();
  const first = chosen ?? owned[0]?.[0];
  return owned.map(([num, src]) => ({ num, src, chosen: num === first }));
}

/** That of the guild, then those on sale, then the others that it has. */
export function allFlags(answer: EditAnswer, chosen: string): Flag[] {
  const { my_flag_num, my_flag_src = '', purchasable_flags, owned_flags } = answer;
  const own = `${my_flag_num}`;
  const sold = sorted(purchasable_flags).map(([num, src]) => ({ num, src, chosen: num === chosen, is_sold: true }));
  return [
    { num: own, src: my_flag_src, chosen: own === chosen },
    ...sold,
    ...ownFlags(owned_flags, chosen).filter(({ num }) => num !== own),
  ];
}

/** Whoever sits there may be missing in the list. */
export function choicesOf(people?: Candidate[], current?: Candidate | null): Candidate[] {
  const all = listOf(people);
  const isListed = all.some(({ u_id }) => isSameId(u_id, current?.u_id));
  return current?.u_id && !isListed ? [current, ...all] : all;
}

export const isOn = (value: unknown): boolean => flagIn(value) === true;
