import type { TextKey } from '../../../framework/names';
import { withPlainSpaces } from '../../shell';
import { flagIn, isSameId, listOf } from '../../views/server-values';
import type { Candidate, EditAnswer, Flags, FormField, SavedGuild } from './answers';

interface ErrorPlace {
  /** Element ids of the error message, and of the input to highlight. */
  errorId: string;
  field?: string;
  /** Text before the reason in the toast. */
  label?: TextKey;
}

/** Where the form shows each of the server's errors. */
export const ERROR_PLACES: Record<FormField, ErrorPlace> = {
  ext_message: { errorId: 'pub_err', field: 'public_message', label: 'faction.external_error' },
  icon_id: { errorId: 'icon_err', label: 'faction.icon_error' },
  int_message: { errorId: 'int_err', field: 'internal_message', label: 'faction.internal_error' },
  name: { errorId: 'name_err', field: 'faction_name', label: 'faction.name_error' },
  tag: { errorId: 'tag_err', field: 'faction_tag', label: 'faction.tag_error' },
  mobile: { errorId: 'mobile_err' },
  recruit: { errorId: 'recruit_err' },
  privacy: { errorId: 'privacy_err' },
  war: { errorId: 'war_err' },
  civil_war: { errorId: 'civil_war_err' },
  officer_1_id: { errorId: 'officer_1_id_err', field: 'officer_1' },
  officer_2_id: { errorId: 'officer_2_id_err', field: 'officer_2' },
  officer_3_id: { errorId: 'officer_3_id_err', field: 'officer_3' },
  leader_id: { errorId: 'leader_id_err', field: 'leader_id' },
};

type FieldError = [field: FormField, reason: string];

/** Returns the errors in the server's order. */
export const errorsIn = ({ error_response }: SavedGuild): FieldError[] =>
  Object.entries(error_response ?? {})
    .filter(([, reason]) => reason)
    .map(([field, reason]) => [field as FormField, withPlainSpaces(reason)]);

interface Flag {
  num: string;
  src: string;
  chosen: boolean;
  /** True if the guild would have to buy the flag. */
  is_for_sale?: boolean;
}

const entriesOf = (flags?: Flags): [num: string, src: string][] => Object.entries(flags ?? {});

/** Returns the guild's flags, newest first. The first one is selected unless `chosen` names another. */
export function ownFlags(flags: Flags | undefined, chosen?: string): Flag[] {
  const owned = entriesOf(flags).reverse();
  const first = chosen ?? owned[0]?.[0];
  return owned.map(([num, src]) => ({ num, src, chosen: num === first }));
}

/** Returns the guild's current flag, then the flags for sale, then its other flags. */
export function allFlags(answer: EditAnswer, chosen: string): Flag[] {
  const { my_flag_num, my_flag_src = '', purchasable_flags, owned_flags } = answer;
  const own = `${my_flag_num}`;
  const sold = entriesOf(purchasable_flags).map(([num, src]) => ({
    num,
    src,
    chosen: num === chosen,
    is_for_sale: true,
  }));
  return [
    { num: own, src: my_flag_src, chosen: own === chosen },
    ...sold,
    ...ownFlags(owned_flags, chosen).filter(({ num }) => num !== own),
  ];
}

/** Returns the members to choose from. The server's list may lack the current officer, who is added then. */
export function officerChoices(people?: Candidate[], current?: Candidate | null): Candidate[] {
  const all = listOf(people);
  const isListed = all.some(({ u_id }) => isSameId(u_id, current?.u_id));
  return current?.u_id && !isListed ? [current, ...all] : all;
}

export const isOn = (value: unknown): boolean => flagIn(value) === true;
