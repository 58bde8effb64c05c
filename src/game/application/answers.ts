import type { PlayerRecord } from '../models/player-record';
import type { ChatRoom } from '../shell/chat';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

/** What any answer may carry beside its own fields; the answer hook handles these. */
export interface Envelope extends RequestResult {
  user?: Partial<PlayerRecord>;
  /** Exactly true ends the session. */
  invalid?: boolean;
  /** With `invalid`, on a social-network sign-in: that network's session has run out. */
  expired_token?: boolean;
  /** What waits for the player. Those that are left out stay as they are. */
  notifications?: Notifications;
  signed_request?: string;
  /** Present with any value: the client asks for `mobile_network_updates`. */
  network_updates?: unknown;
  /** Present with any value: the connection card is shown. */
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

/** `txn` true shows the reward card with the record; `checked` true ends the asking. */
export interface InstallReward {
  txn?: boolean;
  checked?: boolean;
  /** Which card tells of it, and what an ordinary one says. */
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
  // What the alerts are made up of.
  | 'invite_count'
  | 'earn_count'
  | 'boost_count'
  | 'feed_count'
  | 'updates_count'
  | 'history_count'
  | 'message_count'
  // Letters, by inbox.
  | 'squad_message_count'
  | 'public_message_count'
  | 'faction_count';

export interface TopEvent {
  event_type_code: Numeric;
  /** Values by placeholder name, written with percent signs: "%cash%". */
  event_data_array: Record<string, string>;
}

/** What the home screen draws; everything may be missing. */
export interface HomeAnswer extends Envelope {
  chat?: { room?: ChatRoom };
}

/** An answer that the `Router` turns into a screen by the first key that it finds. */
export interface RoutedAnswer extends Envelope {
  type?: string;
  response?: { msg?: string };
  /** Put in by a caller that wants the new screen scrolled to a place. */
  scroll_to_object?: { scroll_id: string; target_id: string; offset?: number; duration?: number } | null;
  [featureKey: string]: unknown;
}

/** What came of helping a friend. */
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
