// What members say on the guild's board, and what its feed tells of it.
import { keep } from '../world';
import { now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { FIRST } from './first';
import { hallOf } from './halls';

export interface Message {
  from: Player;
  text: string;
  at: number;
  sticky?: boolean;
  /** Where it leads: to a boss, whoever found it, and when. */
  boss?: { id: number; owner: number; since: number };
}

/** "Ylva" "has joined". Without a player the guild itself has done it. */
export interface Deed {
  player?: Player;
  text: string;
  /** The words of its picture's file name. */
  picture: string;
  at: number;
}

interface News {
  /** The latest first. */
  messages: Message[];
  deeds: Deed[];
  /** When each member has read the board last. */
  readonly read: Map<Player, number>;
}

/** More isn't kept. */
const KEPT = 40;

export const newsOf = keep((guild: Guild): News => {
  const { leader, tag } = guild;
  const { since: at } = hallOf(guild);
  const { pinned } = FIRST[tag] ?? {};
  return {
    messages: pinned ? [{ from: leader, text: pinned, at, sticky: true }] : [],
    deeds: [{ player: leader, text: 'has lit the first fire of', picture: 'campfire', at }],
    read: new Map(),
  };
});

export function write(guild: Guild, message: Omit<Message, 'at'>): void {
  const news = newsOf(guild);
  news.messages = [{ ...message, at: now() }, ...news.messages].slice(0, KEPT);
}

export function tell(guild: Guild, picture: string, text: string, player?: Player): void {
  const news = newsOf(guild);
  news.deeds = [{ player, text, picture, at: now() }, ...news.deeds].slice(0, KEPT);
}

/** What the others have written since the player last looked. */
export function unread(player: Player): number {
  if (!player.guild) return 0;
  const { messages, read } = newsOf(player.guild);
  return messages.filter(({ from, at }) => from !== player && at > (read.get(player) ?? 0)).length;
}
