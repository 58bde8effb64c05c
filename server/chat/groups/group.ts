import { randomUUID } from 'node:crypto';
import { createStore, type World } from '../../world';
import { DAY, now } from '../../world/clock';
import type { Player } from '../../world/player';

export interface ChatGroup {
  id: string;
  name: string;
  isPrivate: boolean;
  owner: Player;
  /** The owner too. */
  readonly members: Set<Player>;
  readonly officers: Set<Player>;
  readonly blocked: Set<Player>;
  /** Each with who invites. */
  readonly invited: Map<Player, Player>;
  /** Opens it to whoever has it. */
  code: string;
  /** Seconds since 1970. */
  since: number;
  /** When somebody last spoke. */
  heard: number;
}

/** For each player. */
const MOST = 5;

/** Those of the neighbours, with their first members. */
const FIRST: [name: string, members: string[], code?: string][] = [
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
/** The first is private, and newcomers are asked to come. */
const SECRET = 'g0';

export const groupsIn = createStore((world: World): Map<string, ChatGroup> => {
  const groups = new Map<string, ChatGroup>();
  for (const [index, [name, names, code]] of FIRST.entries()) {
    const members = names.flatMap((member) => world.neighbours.find((neighbour) => neighbour.name === member) ?? []);
    const [owner] = members;
    if (!owner) continue;
    const id = `g${index}`;
    const group = { ...groupOf(id, name, owner, id === SECRET), since: now() - (index + 1) * DAY };
    for (const member of members) group.members.add(member);
    if (code) group.code = code;
    groups.set(group.id, group);
  }
  return groups;
});

function groupOf(id: string, name: string, owner: Player, isPrivate: boolean): ChatGroup {
  const people = { members: new Set([owner]), officers: new Set<Player>(), blocked: new Set<Player>() };
  return { id, name, isPrivate, owner, ...people, invited: new Map(), code: newCode(), since: now(), heard: now() };
}

/** Ylva wants everybody in hers, once. */
export const greeted = createStore((_player: Player) => ({ isDone: false }));
export function invitationsOf(world: World, player: Player): ChatGroup[] {
  const secret = groupsIn(world).get(SECRET);
  if (secret && !greeted(player).isDone && !secret.members.has(player)) secret.invited.set(player, secret.owner);
  greeted(player).isDone = true;
  return [...groupsIn(world).values()].filter(({ invited }) => invited.has(player));
}

export const newCode = (): string => randomUUID().slice(0, 8).toUpperCase();

/** Where friends outside the game get the code. */
export const urlOf = ({ code }: ChatGroup): string => `https://go.tesselplay.example.com/skarnvald?gc_code=${code}`;

export const ownGroups = (world: World, player: Player): ChatGroup[] =>
  [...groupsIn(world).values()].filter(({ members }) => members.has(player));

export const hasRoom = (world: World, player: Player): boolean => ownGroups(world, player).length < MOST;

export const runs = ({ owner, officers }: ChatGroup, player: Player): boolean =>
  owner === player || officers.has(player);

/** What the server answers to who founds a group: 1, or why there is none. */
export function found(
  world: World,
  player: Player,
  name: string,
  isPrivate: boolean,
): [code: number, group?: ChatGroup] {
  const refusal = isTaken(world, name) ? -1 : !hasRoom(world, player) ? -2 : !name.trim() ? -3 : undefined;
  if (refusal) return [refusal];
  const group = groupOf(`g${randomUUID().slice(0, 8)}`, name.trim(), player, isPrivate);
  groupsIn(world).set(group.id, group);
  return [1, group];
}

export const isTaken = (world: World, name: string, own?: ChatGroup): boolean =>
  [...groupsIn(world).values()].some(
    (group) => group !== own && group.name.toLowerCase() === name.trim().toLowerCase(),
  );

export function enter(group: ChatGroup, player: Player): void {
  group.members.add(player);
  group.invited.delete(player);
}

/** The longest member follows an owner, officers first. With the last member the group goes. */
export function leave(world: World, group: ChatGroup, player: Player): void {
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
