import { keep, type World } from '../world';
import { DAY, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { FIRST, type Settled } from './first';

/** What the form edits, in its own words. */
export interface Charter {
  ext_message: string;
  int_message: string;
  /** 1 for Raiders. */
  division: number;
  recruit: number;
  privacy: number;
  /** 1 lets everybody in at once, 2 doesn't. */
  auto_invite: number;
  war: number;
  civil_war: number;
}

/** What a guild has beside its name, flag and members. */
export interface Hall {
  /** Seconds since 1970. */
  since: number;
  places: number;
  readonly charter: Charter;
  /** Three seats, which may be empty. */
  officers: (Player | undefined)[];
  /** Who asks for a place, and since when. */
  readonly applicants: Map<Player, number>;
  /** Those that it has paid for. */
  readonly flags: Set<number>;
  /** When each of these was changed last. */
  readonly changed: Partial<Record<keyof Charter, number>>;
}

const PLACES = 30;
const PLAIN: Charter = {
  ext_message: '',
  int_message: '',
  division: 0,
  recruit: 1,
  privacy: 0,
  auto_invite: 2,
  war: 0,
  civil_war: 0,
};

export const hallOf = keep((guild: Guild): Hall => {
  const { days, places = PLACES, pinned: _, ...charter }: Settled = FIRST[guild.tag] ?? { days: 0 };
  return {
    since: now() - days * DAY,
    places,
    charter: { ...PLAIN, ...charter },
    officers: [],
    applicants: new Map(),
    flags: new Set(),
    changed: {},
  };
});

export const hasRoom = (guild: Guild): boolean => guild.members.size < hallOf(guild).places;

/** Officers rule beside the leader. */
export const rules = (guild: Guild, player: Player): boolean =>
  guild.leader === player || hallOf(guild).officers.includes(player);

/** Those of somebody who hasn't played here yet run themselves. */
export const isLocal = ({ neighbours }: World, { leader }: Guild): boolean => neighbours.includes(leader);
