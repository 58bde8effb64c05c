// Events between the chat server and the client, with their arguments in order.
import type { ChatMessage, ChatRoom } from '../../shell/chat';

type Id = number | string;

export interface GroupSummary {
  _id: Id;
  name: string;
  /** Number of members. */
  count: number;
}

export interface GroupInvitation {
  /** Name of the player who invites. */
  s_id: string;
  name: string;
  g_id: Id;
}

export interface GroupMember {
  u_id: Id;
  name: string;
  is_owner: boolean;
  is_officer: boolean;
}

export interface Group {
  _id: Id;
  /** Id of the owner. */
  u_id: Id;
  private: 0 | 1;
  name: string;
}

/** A group's latest messages, and the player's role in it. */
export type GroupHistory = [
  messages: ChatMessage[],
  extra: ChatMessage | 0,
  name: string,
  group: Id,
  active: number,
  is_owner: boolean,
  is_officer: boolean,
];

type Order = [field: 'count' | 'ts' | 'a_ts', direction: 'asc' | 'desc'];

/** Events that the client sends. */
export interface ChatRequests {
  authenticate(...login: unknown[]): void;
  chat_handshake(handshake: string): void;
  join_room(room: ChatRoom): void;
  /** Sends a message to the given room, or else to the current one. */
  chat(text: string, room?: ChatRoom): void;
  world_history(): void;
  get_room_history(room: ChatRoom): void;
  mute_user(id: string): void;
  unmute_user(id: Id): void;
  opt_in_lounge(): void;
  opt_out_lounge(): void;
  shop(): void;

  get_group_notifications(): void;
  get_groups_list(...list: [kind: 'dropdown'] | [own: '', ...order: Order]): void;
  get_all_groups_list(page: number, ...order: Order): void;
  group_switch(group: Id): void;
  group_join(group: Id): void;
  group_leave(group: Id): void;
  group_create(name: string, isPrivate: 0 | 1, nothing: null): void;
  group_accept_invite(group: Id, nothing: null): void;
  group_decline_invite(group: Id, nothing: null): void;
  get_group_settings(group: Id, yes: true): void;
  group_remove_user(id: Id, group: Id, yes?: true): void;
  ban_gc_user(id: string, group: Id, yes: true): void;
  unblock_user_from_gc(id: string, group: Id, yes: true): void;
  make_gc_officer(id: string, group: Id, yes: true): void;
  rm_gc_officer(id: string, group: Id, yes: true): void;
  transfer_gc_group(id: string, group: Id, yes: true): void;
  group_invite(nameOrId: string, group: Id, by: 'name' | 'id'): void;
  group_delete(group: Id): void;
  get_group_edit(group: Id): void;
  group_settings_changed(group: Id, name: string, isPrivate: 0 | 1): void;
  joining_group_msg(): void;
  expired_group_invite_url(): void;
}

/** Events that the server sends. */
export interface ChatEvents {
  auth_success(more?: { lounge?: unknown }): void;
  auth_failure(): void;
  /** Tells whether the player has a guild, and so a guild room. */
  handshake_callback(hasFaction: boolean): void;
  mute_user_list(ids: Id[]): void;

  chat(message: ChatMessage): void;
  history(messages: ChatMessage[], extra: ChatMessage | 0): void;
  failed_faction(): void;
  /** The player has to accept the rules of the tavern, and needs a minimum level. */
  display_lounge_opt(level: number, needed: number): void;
  lounge_closed(): void;
  display_server_response(one: unknown, two: unknown, text: string, four: unknown): void;

  groups_history(...history: GroupHistory): void;
  groups_list_dd(groups: GroupSummary[]): void;
  groups_list(groups: GroupSummary[]): void;
  groups_list_all(groups: GroupSummary[], two: unknown, three: unknown): void;
  notifications_list(invitations: GroupInvitation[]): void;
  /** `blocked` is a list of players, as JSON. */
  build_group_settings_page(members: GroupMember[], group: Id, three: unknown, four: unknown, blocked: string): void;
  removed_from_group(name: string): void;
  join_group_error(): void;
  group_invite_response(text: string): void;
  display_server_response_create(one: unknown, two: unknown, group: Id, text: string, code: number): void;
  build_group_edit_page(group: Group): void;
  display_update_group_success(text: string, name: string, result: { error?: boolean }): void;
  display_response_group_user_edit(isDone: boolean, text: string): void;
}
