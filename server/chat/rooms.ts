import type { ChatMessage, ChatRoom } from '../../src/game/shell/chat';
import { createStore, type World } from '../world';
import { now } from '../world/clock';
import type { Player } from '../world/player';
import { colorOf } from './colors';
import { groupsIn, urlOf } from './groups/group';
import { jobsIn, linkTo } from './jobs';
import { EARLIER_MESSAGES, GROUP_MESSAGES, MESSAGE_INTERVAL, WORLD_MESSAGES } from './neighbour-messages';

/** Messages that each room keeps. */
const MAX_MESSAGES = 50;
/** Player level required for the tavern. */
export const TAVERN_LEVEL = 10;

export const chatSettingsOf = createStore((_player: Player) => ({ muted: new Set<string>(), isInTavern: false }));

/** Identifies a room. Each guild and each group has its own. */
export type RoomId = 'world' | 'job' | 'lounge' | `guild ${number}` | `group ${string}`;

/** Returns the id of a room for this player, or undefined if the room is closed to them. */
export function roomIdOf(player: Player, room: ChatRoom): RoomId | undefined {
  const { guild, level } = player;
  if (room === 'faction') return guild && `guild ${guild.id}`;
  if (room === 'lounge') return chatSettingsOf(player).isInTavern && level >= TAVERN_LEVEL ? room : undefined;
  return room === 'world' || room === 'job' ? room : undefined;
}

const rooms = createStore((world: World) => {
  const earlier = (texts: [name: string, text: string][]) =>
    texts.flatMap(([name, text], index) => {
      const by = world.neighbours.find((neighbour) => neighbour.name === name);
      return by ? message(world, by, text, now() - (texts.length - index) * MESSAGE_INTERVAL) : [];
    });
  const groups = [...groupsIn(world).values()].map(({ id, name }): [RoomId, ChatMessage[]] => [
    `group ${id}`,
    earlier(GROUP_MESSAGES[name] ?? []),
  ]);
  return new Map<RoomId, ChatMessage[]>([
    ['world', earlier(WORLD_MESSAGES.slice(0, EARLIER_MESSAGES))],
    ['job', earlier(jobsIn(world))],
    ...groups,
  ]);
});

/** Returns the latest messages of a room, oldest first. */
export const messagesIn = (world: World, roomId: RoomId): ChatMessage[] => rooms(world).get(roomId) ?? [];

export function addMessage(world: World, roomId: RoomId, by: Player, text: string): ChatMessage {
  const added = message(world, by, text, now());
  rooms(world).set(roomId, [...messagesIn(world, roomId), added].slice(-MAX_MESSAGES));
  return added;
}

const message = (world: World, by: Player, text: string, ts: number): ChatMessage => ({
  u_id: by.id,
  name: by.name,
  img: by.picture,
  ts,
  msg: messageMarkup(world, by, text),
  mobile: true,
  chat_color: colorOf(by),
});

/**
 * Returns a message as HTML in which web addresses are links. Invite addresses and codes become links into the game.
 */
function messageMarkup(world: World, by: Player, text: string): string {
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
