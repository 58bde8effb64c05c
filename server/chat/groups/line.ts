import type { GroupSummary } from '../../../src/game/chat/engine/protocol';
import { createStore, type World } from '../../world';
import type { Player } from '../../world/player';
import type { ChatConnection } from '../connection';
import {
  type ChatGroup,
  enter,
  found,
  groupsIn,
  handOver,
  hasRoom,
  invitationsOf,
  isTaken,
  leave,
  ownGroups,
  runs,
} from './group';

const PAGE = 10;
const NOWHERE = 'That group is gone, or was never there.';

type Shown = 'own' | 'list' | 'page' | 'invitations' | 'talk';

interface Guest {
  player: Player;
  /** The lists, pages and the conversation that are open, which are sent anew after each change. */
  shown: Map<Shown, () => void>;
}
const guests = createStore((_world: World) => new Map<ChatConnection, Guest>());

const renew = (world: World): void => {
  for (const { shown } of guests(world).values()) for (const look of shown.values()) look();
};

/** `open` leads the line into a group, and returns what tells how things stand there. */
export function runGroups(
  line: ChatConnection,
  world: World,
  player: Player,
  open: (group: ChatGroup) => () => void,
): void {
  const shown: Guest['shown'] = new Map();
  guests(world).set(line, { player, shown });
  line.on('disconnect', () => guests(world).delete(line));

  const say = (text: string) => void line.emit('display_server_response', 0, 0, text, 0);
  const told = (isDone: boolean, text: string) => void line.emit('display_response_group_user_edit', isDone, text);
  const find = (id: unknown) => groupsIn(world).get(String(id));
  const show = (kind: Shown, look: () => void) => {
    shown.set(kind, look);
    look();
  };

  // --- lists

  line.on('get_groups_list', (...[kind, field, direction]) => {
    if (kind === 'dropdown') show('own', () => line.emit('groups_list_dd', ownGroups(world, player).map(summary)));
    else show('list', () => line.emit('groups_list', sorted(ownGroups(world, player), field, direction).map(summary)));
  });
  line.on('get_all_groups_list', (page, field, direction) => {
    const first = (Math.max(1, Number(page) || 1) - 1) * PAGE;
    show('list', () => {
      const open = [...groupsIn(world).values()].filter(({ isPrivate, members }) => !isPrivate || members.has(player));
      const listed = sorted(open, field, direction).slice(first, first + PAGE);
      line.emit('groups_list_all', listed.map(summary), 0, 0);
    });
  });
  line.on('get_group_notifications', () => {
    show('invitations', () => {
      const invitations = invitationsOf(world, player).map(({ id, name, invited }) => ({
        s_id: invited.get(player)?.name ?? '',
        name,
        g_id: id,
      }));
      line.emit('notifications_list', invitations);
    });
  });

  // --- in and out

  const go = (group: ChatGroup) => {
    shown.delete('list');
    shown.delete('page');
    const tell = open(group);
    let told = '';
    show('talk', () => {
      // Above the conversation stand its name and how many there are.
      const title = `${group.members.size} ${group.name}`;
      if (title !== told && group.members.has(player)) tell();
      told = title;
    });
  };
  const join = (group: ChatGroup) => {
    if (!group.members.has(player) && !hasRoom(world, player)) {
      line.emit('join_group_error');
      return;
    }
    enter(group, player);
    go(group);
    renew(world);
  };
  line.on('group_switch', (id) => {
    const group = find(id);
    if (group?.members.has(player)) go(group);
    else say(NOWHERE);
  });
  line.on('group_join', (id) => {
    const group = find(id);
    if (!group || (group.isPrivate && !group.members.has(player))) say(NOWHERE);
    else if (group.blocked.has(player)) say('They have taken your chair away.');
    else join(group);
  });
  line.on('group_accept_invite', (id) => {
    const group = find(id);
    if (group?.invited.has(player)) join(group);
    else say(NOWHERE);
  });
  line.on('group_decline_invite', (id) => {
    find(id)?.invited.delete(player);
    renew(world);
  });
  line.on('group_leave', (id) => {
    const group = find(id);
    if (group) leave(world, group, player);
    line.leave(`group ${id}`);
    renew(world);
  });
  line.on('expired_group_invite_url', () => say('That code opens nothing any more.'));

  // --- founding and naming

  line.on('group_create', (name, isPrivate) => {
    const [code, group] = found(world, player, String(name), Number(isPrivate) === 1);
    line.emit('display_server_response_create', 0, 0, group?.id ?? '', '', code);
    renew(world);
  });
  line.on('get_group_edit', (id) => {
    const group = find(id);
    if (group?.owner !== player) say(NOWHERE);
    else {
      const isPrivate = group.isPrivate ? 1 : 0;
      line.emit('build_group_edit_page', { _id: group.id, u_id: player.id, private: isPrivate, name: group.name });
    }
  });
  line.on('group_settings_changed', (id, sent, isPrivate) => {
    const [group, name] = [find(id), String(sent).trim()];
    const refuse = (text: string) => void line.emit('display_update_group_success', text, '', { error: true });
    if (group?.owner !== player) refuse(NOWHERE);
    else if (!name) refuse('Somebody will have to call it something.');
    else if (isTaken(world, name, group)) refuse('Others are called that already.');
    else {
      Object.assign(group, { name, isPrivate: Number(isPrivate) === 1 });
      line.emit('display_update_group_success', 'Carved into the door.', name, {});
      renew(world);
    }
  });
  line.on('group_delete', (id) => {
    const group = find(id);
    if (group?.owner !== player) {
      say('Only the owner can do that.');
      return;
    }
    groupsIn(world).delete(group.id);
    for (const member of group.members) if (member !== player) tellGone(member, group);
    renew(world);
  });

  // --- members

  line.on('get_group_settings', (id) => {
    const group = find(id);
    if (!group || !runs(group, player)) {
      say(NOWHERE);
      return;
    }
    show('page', () => {
      if (!runs(group, player)) return;
      const members = [...group.members].map((member) => ({
        ...named(member),
        is_owner: member === group.owner,
        is_officer: group.officers.has(member),
      }));
      const blocked = JSON.stringify([...group.blocked].map(named));
      line.emit('build_group_settings_page', members, group.id, 0, 0, blocked);
    });
  });

  /** Who may, to whom, and what is said of it. */
  const deed = (
    event:
      | 'make_gc_officer'
      | 'rm_gc_officer'
      | 'transfer_gc_group'
      | 'group_remove_user'
      | 'ban_gc_user'
      | 'unblock_user_from_gc',
    isForOwner: boolean,
    act: (group: ChatGroup, other: Player) => string,
  ) =>
    line.on(event, (who: unknown, id: unknown) => {
      const [group, other] = [find(id), world.players.get(Number(who))];
      const may = group && (group.owner === player || (!isForOwner && runs(group, player)));
      const isBelow = other && (group?.owner === player ? other !== player : !group || !runs(group, other));
      if (!group || !other || !may || !isBelow) told(false, 'You would have to ask the owner.');
      else {
        told(true, act(group, other));
        renew(world);
      }
    });
  deed('make_gc_officer', true, (group, other) => {
    if (group.members.has(other)) group.officers.add(other);
    return `${other.name} has a louder chair now.`;
  });
  deed('rm_gc_officer', true, (group, other) => {
    group.officers.delete(other);
    return `${other.name} has a plain chair again.`;
  });
  deed('transfer_gc_group', true, (group, other) => {
    handOver(group, other);
    return `It is ${other.name}'s now. Knock before you come in.`;
  });
  deed('group_remove_user', false, (group, other) => {
    if (group.members.has(other)) tellGone(other, group);
    leave(world, group, other);
    return `${other.name} has left, with some help.`;
  });
  deed('ban_gc_user', false, (group, other) => {
    group.blocked.add(other);
    return `${other.name} won't find the door again.`;
  });
  deed('unblock_user_from_gc', false, (group, other) => {
    group.blocked.delete(other);
    return `${other.name} may knock again.`;
  });

  line.on('group_invite', (sent, id, by) => {
    const [group, who] = [find(id), String(sent).trim().toLowerCase()];
    const known = [...world.players.values()];
    const other = known.find((one) => (by === 'id' ? String(one.id) : one.name.toLowerCase()) === who);
    line.emit('group_invite_response', group && runs(group, player) ? invite(group, other) : NOWHERE);
    renew(world);
  });
  function invite(group: ChatGroup, other?: Player): string {
    if (!other) return 'Nobody here is called that.';
    if (group.members.has(other)) return `${other.name} is here already. Look behind you.`;
    group.blocked.delete(other);
    // Neighbours come at once.
    if (other.isNeighbour) enter(group, other);
    else group.invited.set(other, player);
    return 'Invite sent.';
  }

  function tellGone(member: Player, { id, name }: ChatGroup): void {
    for (const [other, guest] of guests(world)) {
      if (guest.player !== member) continue;
      other.leave(`group ${id}`);
      other.emit('removed_from_group', name);
    }
  }
}

const summary = ({ id, name, members }: ChatGroup): GroupSummary => ({ _id: id, name, count: members.size });
const named = ({ id, name }: Player) => ({ u_id: id, name });

/** By the number of members, by age, or by when somebody last spoke. */
function sorted(groups: ChatGroup[], field = 'count', direction = 'desc'): ChatGroup[] {
  const value = ({ members, since, heard }: ChatGroup) => ({ ts: since, a_ts: heard })[field] ?? members.size;
  const sign = direction === 'asc' ? 1 : -1;
  return groups.sort((one, other) => sign * (value(one) - value(other)) || one.name.localeCompare(other.name));
}
