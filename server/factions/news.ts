// A guild's message board and its feed.
import { createStore } from '../world';
import { now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { detailsOf } from './details';
import { FIRST_GUILD_DETAILS } from './first';

export interface Message {
  from: Player;
  text: string;
  at: number;
  sticky?: boolean;
  /** The battle that the message links to: the boss, the player who started it, and when. */
  boss?: { id: number; owner: number; since: number };
}

/** An entry in the guild's feed: the client puts the player's or the guild's name before its text, "has joined". */
export interface GuildEvent {
  player?: Player;
  text: string;
  /** File name of the picture, without ".png". */
  picture: string;
  at: number;
}

interface News {
  /** The latest first. */
  messages: Message[];
  events: GuildEvent[];
  /** When each member last read the board, in seconds since 1970. */
  readonly lastReadAt: Map<Player, number>;
}

/** The board and the feed keep only the latest entries. */
const MAX_ENTRIES = 40;

export const newsOf = createStore((guild: Guild): News => {
  const { leader, tag } = guild;
  const { since: at } = detailsOf(guild);
  const { pinned } = FIRST_GUILD_DETAILS[tag] ?? {};
  return {
    messages: pinned ? [{ from: leader, text: pinned, at, sticky: true }] : [],
    events: [{ player: leader, text: 'has lit the first fire of', picture: 'campfire', at }],
    lastReadAt: new Map(),
  };
});

export function postMessage(guild: Guild, message: Omit<Message, 'at'>): void {
  const news = newsOf(guild);
  news.messages = [{ ...message, at: now() }, ...news.messages].slice(0, MAX_ENTRIES);
}

export function addEvent(guild: Guild, picture: string, text: string, player?: Player): void {
  const news = newsOf(guild);
  news.events = [{ player, text, picture, at: now() }, ...news.events].slice(0, MAX_ENTRIES);
}

/** Counts the other members' messages since the player last read the board. */
export function countUnread(player: Player): number {
  if (!player.guild) return 0;
  const { messages, lastReadAt } = newsOf(player.guild);
  return messages.filter(({ from, at }) => from !== player && at > (lastReadAt.get(player) ?? 0)).length;
}
