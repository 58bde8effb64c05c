import type { ChatMessage } from '../../shell/chat';
import { listOf, numberIn } from '../../views/server-values';
import type { ChatEvents, Group, GroupHistory, GroupInvitation, GroupMember, GroupSummary } from './protocol';

/** Events that the screens receive, with their arguments. */
export interface ReceiverEvents {
  chat_message: [message: ChatMessage];
  /** `extra` is one more message. Only the job room and empty rooms show it. */
  history: [messages: ChatMessage[], extra?: ChatMessage | 0];
  no_faction: [];
  lounge_opt: [];
  /** The player's level is too low for the tavern. */
  lounge_opt_invalid: [];
  lounge_closed: [];
  server_response: Parameters<ChatEvents['display_server_response']>;
  /** The connection ended. `isIntended` is true if the server closed it on purpose. The screens have to reconnect. */
  connection_lost: [isIntended: boolean];
  /**
   * The player is signed in after the connection broke or couldn't be opened. The server only updates lists that were
   * requested over the new connection.
   */
  reconnected: [];

  groups_history: GroupHistory;
  group_list_dd: [groups: GroupSummary[]];
  group_list: [groups: GroupSummary[]];
  group_list_all: [groups: GroupSummary[], two: unknown, three: unknown];
  notifications_list: [invitations: GroupInvitation[]];
  group_settings: [members: GroupMember[], group: Group['_id'], four: unknown, blocked: string];
  removed_from_group: [name: string];
  group_join_error: [];
  group_invite_response: [text: string];
  group_create_response: Parameters<ChatEvents['display_server_response_create']>;
  group_edit: [group: Group['_id'], owner: Group['u_id'], isPrivate: Group['private'], name: string];
  group_edit_response: Parameters<ChatEvents['display_update_group_success']>;
  group_settings_user_response_mobile: Parameters<ChatEvents['display_response_group_user_edit']>;
}
export type ReceiverEvent = { [N in keyof ReceiverEvents]: [name: N, args: ReceiverEvents[N]] }[keyof ReceiverEvents];

/** A screen that receives events of the chat. */
export interface ChatReceiver {
  chatEvent(...event: ReceiverEvent): void;
}

type ForwardedEvents = Omit<
  ChatEvents,
  'auth_success' | 'auth_failure' | 'handshake_callback' | 'mute_user_list' | 'groups_history'
>;

/** Converts the server's events into those of the screens. */
export const RECEIVER_EVENTS: {
  [E in keyof ForwardedEvents]: (...args: Parameters<ForwardedEvents[E]>) => ReceiverEvent;
} = {
  chat: (message) => ['chat_message', [message]],
  history: (messages, extra) => ['history', [listOf(messages), extra]],
  failed_faction: () => ['no_faction', []],
  display_lounge_opt: (level, needed) => [
    numberIn(level) >= numberIn(needed) ? 'lounge_opt' : 'lounge_opt_invalid',
    [],
  ],
  lounge_closed: () => ['lounge_closed', []],
  display_server_response: (...response) => ['server_response', response],

  groups_list_dd: (groups) => ['group_list_dd', [listOf(groups)]],
  groups_list: (groups) => ['group_list', [listOf(groups)]],
  groups_list_all: (groups, two, three) => ['group_list_all', [listOf(groups), two, three]],
  notifications_list: (invitations) => ['notifications_list', [listOf(invitations)]],
  build_group_settings_page: (members, group, _, four, blocked) => [
    'group_settings',
    [listOf(members), group, four, blocked],
  ],
  removed_from_group: (name) => ['removed_from_group', [name]],
  join_group_error: () => ['group_join_error', []],
  group_invite_response: (text) => ['group_invite_response', [text]],
  display_server_response_create: (...response) => ['group_create_response', response],
  build_group_edit_page: ({ _id, u_id, private: isPrivate, name }) => ['group_edit', [_id, u_id, isPrivate, name]],
  display_update_group_success: (...response) => ['group_edit_response', response],
  display_response_group_user_edit: (...response) => ['group_settings_user_response_mobile', response],
};
