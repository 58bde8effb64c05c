import type { ChatMessage, ChatRoom } from '../../src/game/shell/chat';
import { createStore, type World } from '../world';
import { now } from '../world/clock';
import type { Player } from '../world/player';
import { colorOf } from './colors';
import { groupsIn, urlOf } from './groups/group';
import { jobsIn, linkTo } from './jobs';
import { BEGUN, GROUP_TALK, PAUSE, TALK } from './talk';

/** Messages of each room. */
const MEMORY = 50;
/** The level that the tavern asks for. */
export const TAVERN_FROM = 10;

export const habits = createStore((_player: Player) => ({ muted: new Set<string>(), drinks: false }));

/** Each guild has a room of its own, and so has each group. */
export type RoomId = 'world' | 'job' | 'lounge' | `guild ${number}` | `group ${string}`;

/** Where a room is for this player, unless it is closed to them. */
export function placeOf(player: Player, room: ChatRoom): RoomId | undefined {
  const { guild, level } = player;
  if (room === 'faction') return guild && `guild ${guild.id}`;
  if (room === 'lounge') return habits(player).drinks && level >= TAVERN_FROM ? room : undefined;
  return room === 'world' || room === 'job' ? room : undefined;
}

const rooms = createStore((world: World) => {
  const earlier = (texts: [name: string, text: string][]) =>
    texts.flatMap(([name, text], index) => {
      const by = world.neighbours.find((neighbour) => neighbour.name === name);
      return by ? message(world, by, text, now() - (texts.length - index) * PAUSE) : [];
    });
  const groups = [...groupsIn(world).values()].map(({ id, name }): [RoomId, ChatMessage[]] => [
    `group ${id}`,
    earlier(GROUP_TALK[name] ?? []),
  ]);
  return new Map<RoomId, ChatMessage[]>([
    ['world', earlier(TALK.slice(0, BEGUN))],
    ['job', earlier(jobsIn(world))],
    ...groups,
  ]);
});

/** The latest that was said there, the oldest first. */
export const messagesIn = (world: World, place: RoomId): ChatMessage[] => rooms(world).get(place) ?? [];

export function write(world: World, place: RoomId, by: Player, text: string): ChatMessage {
  const written = message(world, by, text, now());
  rooms(world).set(place, [...messagesIn(world, place), written].slice(-MEMORY));
  return written;
}

const message = (world: World, by: Player, text: string, ts: number): ChatMessage => ({
  u_id: by.id,
  name: by.name,
  img: by.picture,
  ts,
  msg: marked(world, by, text),
  mobile: true,
  chat_color: colorOf(by),
});

/** Texts travel as markup, so that web addresses lead on. Codes become ways into the game, which stay as they are. */
function marked(world: World, by: Player, text: string): string {
  const { invite_url, invite_code } = by.record();
  if (invite_code && text === invite_url) {
    return linkTo({ name: `${by.name} (Level ${by.level})`, path: `profile/view/${by.id}`, invite_code });
  }
  const group = [...groupsIn(world).values()].find((one) => [one.code, urlOf(one)].includes(text));
  if (group) return linkTo({ name: group.name, path: 'groups', gc_code: group.code });
  if (/link\{[^$]*\}\$/.test(text)) return text;
  const safe = text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return safe.replace(/https?:\/\/\S+/g, '<a>$&</a>');
}
