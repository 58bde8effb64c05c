import type { PlayerRecord } from '../models/player-record';
import type { ChatRoom } from '../shell/chat';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

/** Fields that any answer may have in addition to its own. The response hook handles them. */
export interface Envelope extends RequestResult {
  user?: Partial<PlayerRecord>;
  /** Only `true` ends the session. */
  invalid?: boolean;
  /** Sent with `invalid` if the session of the social network has expired. */
  expired_token?: boolean;
  /** Counts for the badges. Missing ones keep their value. */
  notifications?: Notifications;
  signed_request?: string;
  /** If this field exists, whatever its value, the client requests `mobile_network_updates`. */
  network_updates?: unknown;
  /** If this field exists, whatever its value, the client shows the connection card. */
  abort_execution?: unknown;
}

export interface LoadUserAnswer extends Envelope {
  char_data?: object;
  new_install?: boolean;
}

export interface CheckVersionAnswer extends Envelope {
  version?: string;
  can_close?: boolean;
  desc?: string;
  update_bullets?: { update_details: string }[];
}

export interface NetworkUpdatesAnswer extends Envelope {
  response?: {
    t1t2_custom_dimension?: string;
    app_t1t2_custom_dimension?: string;
    referral_url?: string;
    check_incentivized_result?: InstallReward;
    check_sister_game_result?: InstallReward;
  };
}

/** If `txn` is true, the reward card appears. If `checked` is true, the client stops asking for this reward. */
export interface InstallReward {
  txn?: boolean;
  checked?: boolean;
  /** Selects the reward card. `msg` is the text of the ordinary one. */
  key?: string;
  msg?: string;
}

export type Notifications = Partial<Record<CountName, number | string>>;

export interface PolledData extends Envelope {
  top_event?: TopEvent;
  encoded_handshake?: string;
}

export type CountName =
  | 'alliance_count'
  | 'invite_count'
  | 'earn_count'
  | 'boost_count'
  | 'feed_count'
  | 'updates_count'
  | 'history_count'
  | 'message_count'
  // Messages in each inbox.
  | 'squad_message_count'
  | 'public_message_count'
  | 'faction_count';

export interface TopEvent {
  event_type_code: Numeric;
  /** Values of the placeholders in the notice, such as "%cash%". */
  event_data_array: Record<string, string>;
}

/** Content of the home screen. Every field may be missing. */
export interface HomeAnswer extends Envelope {
  chat?: { room?: ChatRoom };
}

/** An answer for which the `Router` opens a screen. Its fields tell which one. */
export interface RoutedAnswer extends Envelope {
  type?: string;
  response?: { msg?: string };
  /** Added by callers that want the new screen to scroll to an element. */
  scroll_to_object?: { scroll_id: string; target_id: string; offset?: number; duration?: number } | null;
  [featureKey: string]: unknown;
}

/** The result of helping a friend. */
export interface HelpAnswer extends Envelope {
  response?: { msg?: string };
}

interface InviteCodeAnswer extends Envelope {
  submit_code_response?: { txn: boolean; msg: string };
}

declare module '../../framework/names' {
  interface Answers {
    'load_user/': LoadUserAnswer;
    'load_home_new/': HomeAnswer;
    'check_version/': CheckVersionAnswer;
    mobile_network_updates: NetworkUpdatesAnswer;
    cache_friend_list: Envelope;
    'log_tessellytics_event/': Envelope;
    'log_notice/': Envelope;
    'refresh_user/': Envelope;
    [path: `get_polled_data/${string}`]: PolledData;
    [path: `ftue_stage_update_trigger/${string}`]: Envelope;

    [path: `do_help_attack/${string}`]: HelpAnswer;
    [path: `do_contract_help_sr/${string}`]: HelpAnswer;
    [path: `minigame_help_friend/${string}`]: HelpAnswer;
    'do_submit_invite_code/': InviteCodeAnswer;
  }
}
