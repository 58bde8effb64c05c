import { PICTURES } from '../hosts/addresses';
import { now } from './clock';
import { createStore, type World } from './index';
import { FIRST_GUILDS } from './people';
import { addToRecord, type Player } from './player';

/** The part of a guild that all features share. The rest is in server/factions. */
export interface Guild {
  readonly id: number;
  name: string;
  /** One to four letters. */
  tag: string;
  /** URL of the flag's picture. */
  flag: string;
  leader: Player;
  /**
   * Includes the leader. Change this only with `foundGuild`, `joinGuild` and `leaveGuild`, which also update the
   * player.
   */
  readonly members: Set<Player>;
}

addToRecord(({ guild }) => ({ in_faction: guild !== undefined, faction_id: guild?.id ?? 0 }));

export function foundGuild(world: World, leader: Player, about: Pick<Guild, 'name' | 'tag' | 'flag'>): Guild {
  // Ids are never reused: an old link must not open another guild.
  const guild = { ...about, id: ++world.lastGuild, leader, members: new Set<Player>() };
  world.guilds.set(guild.id, guild);
  joinGuild(leader, guild);
  return guild;
}

/** Creates the neighbours' guilds. */
export function foundFirstGuilds(world: World): void {
  for (const { members, flag, ...about } of FIRST_GUILDS) {
    const [leader, ...others] = members.map((name) => world.neighbours.find((neighbour) => neighbour.name === name));
    if (!leader) continue;
    const guild = foundGuild(world, leader, { ...about, flag: `${PICTURES}flags/${flag}.png` });
    for (const other of others) if (other) joinGuild(other, guild);
  }
}

const joined = createStore((_player: Player) => ({ at: 0 }));
/** When the player joined their guild, in seconds since 1970. */
export const memberSince = (player: Player): number => joined(player).at;

/** Adds a player to a guild. They must have left their old guild before. */
export function joinGuild(player: Player, guild: Guild): void {
  guild.members.add(player);
  player.guild = guild;
  joined(player).at = now();
}

/** Removes a player from their guild, and the guild with its last member. A leader must have been replaced before. */
export function leaveGuild(world: World, player: Player): void {
  const { guild } = player;
  guild?.members.delete(player);
  player.guild = undefined;
  if (guild?.members.size === 0) world.guilds.delete(guild.id);
}
