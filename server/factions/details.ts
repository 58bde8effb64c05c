import { createStore, type World } from '../world';
import { DAY, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { FIRST_GUILD_DETAILS, type FirstGuild } from './first';

/** Settings that the guild form edits, by the client's names. */
export interface GuildSettings {
  ext_message: string;
  int_message: string;
  /** 0 for Settlers, 1 for Raiders. */
  division: number;
  recruit: number;
  privacy: number;
  /** 1 if players can join at once, 2 if they have to ask. */
  auto_invite: number;
  war: number;
  civil_war: number;
}

/** What this feature stores for each guild. */
export interface GuildDetails {
  /** Seconds since 1970. */
  since: number;
  capacity: number;
  readonly settings: GuildSettings;
  /** Up to three officers. An empty seat is undefined. */
  officers: (Player | undefined)[];
  /** Players who have asked to join, with the time in seconds since 1970. */
  readonly applicants: Map<Player, number>;
  /** Numbers of the flags that the guild has bought. */
  readonly flags: Set<number>;
  /** When each setting was last changed, in seconds since 1970. */
  readonly changed: Partial<Record<keyof GuildSettings, number>>;
}

const DEFAULT_CAPACITY = 30;
const DEFAULT_SETTINGS: GuildSettings = {
  ext_message: '',
  int_message: '',
  division: 0,
  recruit: 1,
  privacy: 0,
  auto_invite: 2,
  war: 0,
  civil_war: 0,
};

export const detailsOf = createStore((guild: Guild): GuildDetails => {
  const {
    days,
    capacity = DEFAULT_CAPACITY,
    pinned: _,
    ...settings
  }: FirstGuild = FIRST_GUILD_DETAILS[guild.tag] ?? { days: 0 };
  return {
    since: now() - days * DAY,
    capacity,
    settings: { ...DEFAULT_SETTINGS, ...settings },
    officers: [],
    applicants: new Map(),
    flags: new Set(),
    changed: {},
  };
});

export const hasFreePlace = (guild: Guild): boolean => guild.members.size < detailsOf(guild).capacity;

/** Whether the player is the guild's leader or an officer. */
export const canManage = (guild: Guild, player: Player): boolean =>
  guild.leader === player || detailsOf(guild).officers.includes(player);

/** Whether a neighbour leads the guild. The server answers requests to such guilds. */
export const isLedByNeighbour = ({ neighbours }: World, { leader }: Guild): boolean => neighbours.includes(leader);
