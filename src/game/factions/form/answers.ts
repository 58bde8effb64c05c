import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** Picture addresses of flags, by the flag's number. */
export type Flags = Record<string, string>;

interface CreateFormAnswer extends Envelope {
  flags?: Flags;
}

export interface EditAnswer extends Envelope {
  /** Missing if the player isn't allowed to edit the guild. */
  my_flag_num?: Numeric;
  my_flag_src?: string;
  purchasable_flags?: Flags;
  owned_flags?: Flags;
  ext_message?: string;
  int_message?: string;
  /** 1 is yes. `auto_invite` is 2 for no, and 0 if it was never set. */
  recruit?: Numeric;
  privacy?: Numeric;
  auto_invite?: Numeric;
  war?: Numeric;
  civil_war?: Numeric;
  /** 1 for Raiders, 0 for Settlers. */
  division?: Numeric;
  civil_war_feature_enabled?: unknown;
  officer_1?: Candidate;
  officer_2?: Candidate;
  officer_3?: Candidate;
  /** Members who can become officers. */
  users?: Candidate[];
  show_leader?: unknown;
  /** Members who can become the new leader. */
  leader_list?: Candidate[];
  error_response?: { icon_id?: string };
}

export interface Candidate {
  u_id: Numeric;
  name: string;
}

/** The fields of the form that the server can refuse. `mobile` concerns the whole form. */
export type FormField =
  | 'name'
  | 'tag'
  | 'icon_id'
  | 'ext_message'
  | 'int_message'
  | 'recruit'
  | 'privacy'
  | 'war'
  | 'civil_war'
  | 'officer_1_id'
  | 'officer_2_id'
  | 'officer_3_id'
  | 'leader_id'
  | 'mobile';

export interface SavedGuild extends Envelope {
  success?: unknown;
  f_id?: Numeric;
  error_response?: Partial<Record<FormField, string>>;
}

declare module '../../../framework/names' {
  interface Answers {
    'get_create_faction/': CreateFormAnswer;
    /** Tells whether the player may create a guild. The reason of a refusal may contain markup. */
    'can_create_faction/': Envelope;
    [path: `get_edit_faction/${string}`]: EditAnswer;
    'buy_flag/': EditAnswer;
    /** Saves a new guild, and also the changes to an existing one. */
    'create_faction/': SavedGuild;
  }
}
