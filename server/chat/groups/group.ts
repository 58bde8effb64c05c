import { randomUUID } from 'node:crypto';
import { createStore, type World } from '../../world';
import { DAY, now } from '../../world/clock';
import type { Player } from '../../world/player';

export interface ChatGroup {
  id: string;
  name: string;
  isPrivate: boolean;
  owner: Player;
  /** All members, including the owner. */
  readonly members: Set<Player>;
  readonly officers: Set<Player>;
  readonly blocked: Set<Player>;
  /** Invited players, with the player who invited them. */
  readonly invited: Map<Player, Player>;
  /** Invite code with which players can join. */
  code: string;
  /** Seconds since 1970. */
  since: number;
  /** Time of the latest message. */
  lastMessageAt: number;
}

/** Number of groups that a player can be in. */
const MAX_GROUPS = 5;

/** The neighbours' groups, with their first members. The first member is the owner. */
const NEIGHBOUR_GROUPS: [name: string, members: string[], code?: string][] = [
  ['Nobody tells Odd', ['Ylva', 'Old Tove']],
  ['Five chairs, four behinds', ['Old Tove', 'Sigrun Ashborn', 'Brother Odd', 'Little Bjarke'], 'TOVE'],
  ['Lost oars', ['Brother Odd']],
  ['Kettles and those who lose them', ['Old Tove', 'Halvard Two-Axes']],
  ['Friends of the goat', ['Ylva', 'Thora of the Mire', 'Eyvind Crowfeeder']],
  ['High four', ['Ketil Half-Hand', 'Ragna the Bold']],
  ['Dawn sailors', ['Gudrid Far-Sail', 'Sigrun Ashborn']],
  ['Noon sailors', ['Asmund the Late']],
  ['Soup', ['Thora of the Mire', 'Old Tove', 'Halvard Two-Axes', 'Gudrid Far-Sail', 'Ylva']],
  ['Things behind barns', ['Ragna the Bold', 'Ylva']],
  ['Crow talk', ['Eyvind Crowfeeder']],
  ['One axe is enough', ['Little Bjarke']],
  ['Two axes are not', ['Halvard Two-Axes', 'Ragna the Bold']],
];
/** Id of a private group to which all new players are invited. */
const PRIVATE_GROUP_ID = 'g0';

export const groupsIn = createStore((world: World): Map<string, ChatGroup> => {
  const groups = new Map<string, ChatGroup>();
  for (const [index, [name, names, code]] of NEIGHBOUR_GROUPS.entries()) {
    const members = names.flatMap((member) => world.neighbours.find((neighbour) => neighbour.name === member) ?? []);
    const [owner] = members;
    if (!owner) continue;
    const id = `g${index}`;
    const group = { ...groupOf(id, name, owner, id === PRIVATE_GROUP_ID), since: now() - (index + 1) * DAY };
    for (const member of members) group.members.add(member);
    if (code) group.code = code;
    groups.set(group.id, group);
  }
  return groups;
});

function groupOf(id: string, name: string, owner: Player, isPrivate: boolean): ChatGroup {
  const people = { members: new Set([owner]), officers: new Set<Player>(), blocked: new Set<Player>() };
  return {
    id,
    name,
    isPrivate,
    owner,
    ...people,
    invited: new Map(),
    code: newCode(),
    since: now(),
    lastMessageAt: now(),
  };
}

/** Whether the player has been invited to the neighbours' private group. */
const inviteStateOf = createStore((_player: Player) => ({ isInvited: false }));
export function invitationsOf(world: World, player: Player): ChatGroup[] {
  const secret = groupsIn(world).get(PRIVATE_GROUP_ID);
  if (secret && !inviteStateOf(player).isInvited && !secret.members.has(player))
    secret.invited.set(player, secret.owner);
  inviteStateOf(player).isInvited = true;
  return [...groupsIn(world).values()].filter(({ invited }) => invited.has(player));
}

export const newCode = (): string => randomUUID().slice(0, 8).toUpperCase();

/** Returns the link with which friends outside the game can join. */
export const urlOf = ({ code }: ChatGroup): string => `https://go.tesselplay.example.com/skarnvald?gc_code=${code}`;

export const ownGroups = (world: World, player: Player): ChatGroup[] =>
  [...groupsIn(world).values()].filter(({ members }) => members.has(player));

export const canJoinAnother = (world: World, player: Player): boolean => ownGroups(world, player).length < MAX_GROUPS;

export const canManage = ({ owner, officers }: ChatGroup, player: Player): boolean =>
  owner === player || officers.has(player);

/** Creates a group. Returns the code 1, or the code that tells the client why that isn't possible. */
export function createGroup(
  world: World,
  player: Player,
  name: string,
  isPrivate: boolean,
): [code: number, group?: ChatGroup] {
  const refusal = isTaken(world, name) ? -1 : !canJoinAnother(world, player) ? -2 : !name.trim() ? -3 : undefined;
  if (refusal) return [refusal];
  const group = groupOf(`g${randomUUID().slice(0, 8)}`, name.trim(), player, isPrivate);
  groupsIn(world).set(group.id, group);
  return [1, group];
}

export const isTaken = (world: World, name: string, own?: ChatGroup): boolean =>
  [...groupsIn(world).values()].some(
    (group) => group !== own && group.name.toLowerCase() === name.trim().toLowerCase(),
  );

export function addMember(group: ChatGroup, player: Player): void {
  group.members.add(player);
  group.invited.delete(player);
}

/**
 * Removes a member. An owner is replaced by the longest-serving officer or member. A group without members is deleted.
 */
export function removeMember(world: World, group: ChatGroup, player: Player): void {
  group.members.delete(player);
  group.officers.delete(player);
  if (group.owner !== player) return;
  const [heir] = [...group.officers, ...group.members];
  if (heir) handOver(group, heir);
  else groupsIn(world).delete(group.id);
}

export function handOver(group: ChatGroup, heir: Player): void {
  group.owner = heir;
  group.officers.delete(heir);
}
