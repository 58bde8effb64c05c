import type { GroupSummary } from '../../../src/game/chat/engine/protocol';
import { escapeHtml } from '../../world/escape-html';
import type { Player } from '../../world/player';
import { type Handlers, serve } from '../handlers';
import {
  addMember,
  type ChatGroup,
  canJoinAnother,
  canManage,
  createGroup,
  groupsIn,
  handOver,
  invitationsOf,
  isTaken,
  ownGroups,
  removeMember,
} from './group';
import type { GroupSession } from './session';

const GROUPS_PER_PAGE = 10;
const UNKNOWN_GROUP = "This group doesn't exist any more.";

// --- lists

const LISTS: Handlers<GroupSession> = {
  get_groups_list(session, ...[kind, field, direction]) {
    const { connection, world, player } = session;
    const own = () => ownGroups(world, player);
    if (kind === 'dropdown') session.show('menu', () => connection.emit('groups_list_dd', own().map(summaryOf)));
    else session.show('list', () => connection.emit('groups_list', sorted(own(), field, direction).map(summaryOf)));
  },
  get_all_groups_list(session, page, field, direction) {
    const { connection, world, player } = session;
    const first = (Math.max(1, Number(page) || 1) - 1) * GROUPS_PER_PAGE;
    session.show('list', () => {
      const open = [...groupsIn(world).values()].filter(({ isPrivate, members }) => !isPrivate || members.has(player));
      const listed = sorted(open, field, direction).slice(first, first + GROUPS_PER_PAGE);
      connection.emit('groups_list_all', listed.map(summaryOf), 0, 0);
    });
  },
  get_group_notifications(session) {
    const { connection, world, player } = session;
    session.show('invitations', () => {
      const invitations = invitationsOf(world, player).map(({ id, name, invited }) => ({
        s_id: invited.get(player)?.name ?? '',
        name,
        g_id: id,
      }));
      connection.emit('notifications_list', invitations);
    });
  },
};

// --- joining and leaving

const MEMBERSHIP: Handlers<GroupSession> = {
  group_switch(session, id) {
    const group = session.find(id);
    if (group?.members.has(session.player)) session.openConversation(group);
    else session.say(UNKNOWN_GROUP);
  },
  group_join(session, id) {
    const group = session.find(id);
    if (!group || (group.isPrivate && !group.members.has(session.player))) session.say(UNKNOWN_GROUP);
    else if (group.blocked.has(session.player)) session.say("You've been blocked from this group.");
    else join(session, group);
  },
  group_accept_invite(session, id) {
    const group = session.find(id);
    if (group?.invited.has(session.player)) join(session, group);
    else session.say(UNKNOWN_GROUP);
  },
  group_decline_invite(session, id) {
    session.find(id)?.invited.delete(session.player);
    session.refreshAll();
  },
  group_leave(session, id) {
    const group = session.find(id);
    if (group) removeMember(session.world, group, session.player);
    session.connection.leave(`group ${id}`);
    session.refreshAll();
  },
  expired_group_invite_url: (session) => session.say("This code isn't valid any more."),
};

function join(session: GroupSession, group: ChatGroup): void {
  const { connection, world, player } = session;
  if (!group.members.has(player) && !canJoinAnother(world, player)) {
    connection.emit('join_group_error');
    return;
  }
  addMember(group, player);
  session.openConversation(group);
  session.refreshAll();
}

// --- founding, naming and deleting

const OWNERSHIP: Handlers<GroupSession> = {
  group_create(session, name, isPrivate) {
    const [code, group] = createGroup(session.world, session.player, String(name), Number(isPrivate) === 1);
    session.connection.emit('display_server_response_create', 0, 0, group?.id ?? '', '', code);
    session.refreshAll();
  },
  get_group_edit(session, id) {
    const { connection, player } = session;
    const group = session.find(id);
    if (group?.owner !== player) {
      session.say(UNKNOWN_GROUP);
      return;
    }
    const isPrivate = group.isPrivate ? 1 : 0;
    connection.emit('build_group_edit_page', { _id: group.id, u_id: player.id, private: isPrivate, name: group.name });
  },
  group_settings_changed(session, id, sent, isPrivate) {
    const { connection, world, player } = session;
    const [group, name] = [session.find(id), String(sent).trim()];
    const refuse = (text: string) => void connection.emit('display_update_group_success', text, '', { error: true });
    if (group?.owner !== player) refuse(UNKNOWN_GROUP);
    else if (!name) refuse('Enter a name for the group.');
    else if (isTaken(world, name, group)) refuse('This name is already taken.');
    else {
      Object.assign(group, { name, isPrivate: Number(isPrivate) === 1 });
      connection.emit('display_update_group_success', "The group's settings are saved.", name, {});
      session.refreshAll();
    }
  },
  group_delete(session, id) {
    const { world, player } = session;
    const group = session.find(id);
    if (group?.owner !== player) {
      session.say('Only the owner can do that.');
      return;
    }
    groupsIn(world).delete(group.id);
    for (const member of group.members) if (member !== player) session.tellRemoved(member, group);
    session.refreshAll();
  },
};

// --- members

/** Handles a request about another player. `act` makes the change, and returns the message for the player who asked. */
const memberRequest =
  (allowed: 'owner' | 'officers', act: (group: ChatGroup, other: Player, session: GroupSession) => string) =>
  (session: GroupSession, otherId: unknown, id: unknown, _yes?: true): void => {
    const { connection, world, player } = session;
    const [group, other] = [session.find(id), world.players.get(Number(otherId))];
    const isOwner = group?.owner === player;
    const canAct = group && (isOwner || (allowed === 'officers' && canManage(group, player)));
    // Officers can't act against each other or the owner.
    const isBelow = group && other && (isOwner ? other !== player : !canManage(group, other));
    if (!canAct || !isBelow) {
      connection.emit('display_response_group_user_edit', false, 'Only the owner can do that.');
      return;
    }
    connection.emit('display_response_group_user_edit', true, act(group, other, session));
    session.refreshAll();
  };

const MEMBERS: Handlers<GroupSession> = {
  get_group_settings(session, id) {
    const { connection, player } = session;
    const group = session.find(id);
    if (!group || !canManage(group, player)) {
      session.say(UNKNOWN_GROUP);
      return;
    }
    session.show('settings', () => {
      if (!canManage(group, player)) return;
      const members = [...group.members].map((member) => ({
        ...nameOf(member),
        is_owner: member === group.owner,
        is_officer: group.officers.has(member),
      }));
      const blocked = JSON.stringify([...group.blocked].map(nameOf));
      connection.emit('build_group_settings_page', members, group.id, 0, 0, blocked);
    });
  },
  make_gc_officer: memberRequest('owner', (group, other) => {
    if (group.members.has(other)) group.officers.add(other);
    return `${escapeHtml(other.name)} is an officer now.`;
  }),
  rm_gc_officer: memberRequest('owner', (group, other) => {
    group.officers.delete(other);
    return `${escapeHtml(other.name)} is no longer an officer.`;
  }),
  transfer_gc_group: memberRequest('owner', (group, other) => {
    handOver(group, other);
    return `${escapeHtml(other.name)} owns this group now.`;
  }),
  group_remove_user: memberRequest('officers', (group, other, session) => {
    if (group.members.has(other)) session.tellRemoved(other, group);
    removeMember(session.world, group, other);
    return `${escapeHtml(other.name)} has been removed.`;
  }),
  ban_gc_user: memberRequest('officers', (group, other) => {
    group.blocked.add(other);
    return `${escapeHtml(other.name)} has been blocked.`;
  }),
  unblock_user_from_gc: memberRequest('officers', (group, other) => {
    group.blocked.delete(other);
    return `${escapeHtml(other.name)} can join again.`;
  }),
  group_invite(session, sent, id, by) {
    const { connection, world, player } = session;
    const [group, name] = [session.find(id), String(sent).trim().toLowerCase()];
    const known = [...world.players.values()];
    const other = known.find((one) => (by === 'id' ? String(one.id) : one.name.toLowerCase()) === name);
    const isAllowed = group && canManage(group, player);
    connection.emit('group_invite_response', isAllowed ? invite(group, player, other) : UNKNOWN_GROUP);
    session.refreshAll();
  },
};

/** Invites a player. Returns the message for the player who sent the invitation. */
function invite(group: ChatGroup, host: Player, guest?: Player): string {
  if (!guest) return 'No player has that name.';
  if (group.members.has(guest)) return `${escapeHtml(guest.name)} is already in this group.`;
  group.blocked.delete(guest);
  // Neighbours accept at once.
  if (guest.isNeighbour) addMember(group, guest);
  else group.invited.set(guest, host);
  return 'Invite sent.';
}

export const serveGroups = (session: GroupSession): void =>
  serve(session, { ...LISTS, ...MEMBERSHIP, ...OWNERSHIP, ...MEMBERS });

const summaryOf = ({ id, name, members }: ChatGroup): GroupSummary => ({ _id: id, name, count: members.size });
const nameOf = ({ id, name }: Player) => ({ u_id: id, name });

/** Sorts by the number of members, by age ("ts") or by the latest message ("a_ts"). */
function sorted(groups: ChatGroup[], field = 'count', direction = 'desc'): ChatGroup[] {
  const value = ({ members, since, lastMessageAt }: ChatGroup) =>
    ({ ts: since, a_ts: lastMessageAt })[field] ?? members.size;
  const sign = direction === 'asc' ? 1 : -1;
  return groups.sort((one, other) => sign * (value(one) - value(other)) || one.name.localeCompare(other.name));
}
