import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** From its number to the address of its picture. */
export type Flags = Record<string, string>;

interface FoundingAnswer extends Envelope {
  flags?: Flags;
}

export interface EditAnswer extends Envelope {
  /** Missing when the player may not edit the guild. */
  my_flag_num?: Numeric;
  my_flag_src?: string;
  purchasable_flags?: Flags;
  owned_flags?: Flags;
  ext_message?: string;
  int_message?: string;
  /** 1 is yes. For joining at once 2 is no, and 0 was never set. */
  recruit?: Numeric;
  privacy?: Numeric;
  auto_invite?: Numeric;
  war?: Numeric;
  civil_war?: Numeric;
  /** 1 for Raiders. */
  division?: Numeric;
  civil_war_feature_enabled?: unknown;
  officer_1?: Candidate;
  officer_2?: Candidate;
  officer_3?: Candidate;
  /** Who can be an officer. */
  users?: Candidate[];
  show_leader?: unknown;
  /** Who can lead the guild instead. */
  leader_list?: Candidate[];
  error_response?: { icon_id?: string };
}

export interface Candidate {
  u_id: Numeric;
  name: string;
}

/** Where something is wrong in the form, and `mobile` for what is wrong with all of it. */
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
    'get_create_faction/': FoundingAnswer;
    /** The reason may be markup. */
    'can_create_faction/': Envelope;
    [path: `get_edit_faction/${string}`]: EditAnswer;
    'buy_flag/': EditAnswer;
    /** For founding a guild and for editing it. */
    'create_faction/': SavedGuild;
  }
}
