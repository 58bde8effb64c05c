import { PICTURES } from '../hosts/addresses';
import { now } from './clock';
import { keep, type World } from './index';
import { GUILDS } from './people';
import { addToRecord, type Player } from './player';

/** What guilds do lies in their own feature, which keeps more with each of them. */
export interface Guild {
  readonly id: number;
  name: string;
  /** One to four letters. */
  tag: string;
  /** The address of its picture. */
  flag: string;
  leader: Player;
  /** The leader too. Changed by `foundGuild`, `joinGuild` and `leaveGuild` only, since the player's side is as well. */
  readonly members: Set<Player>;
}

addToRecord(({ guild }) => ({ in_faction: guild !== undefined, faction_id: guild?.id ?? 0 }));

export function foundGuild(world: World, leader: Player, about: Pick<Guild, 'name' | 'tag' | 'flag'>): Guild {
  // The id of a guild that is gone leads nowhere, so nobody else gets it.
  const guild = { ...about, id: ++world.lastGuild, leader, members: new Set<Player>() };
  world.guilds.set(guild.id, guild);
  joinGuild(leader, guild);
  return guild;
}

/** Those that were here before anybody signed in. */
export function foundFirstGuilds(world: World): void {
  for (const { members, flag, ...about } of GUILDS) {
    const [leader, ...others] = members.map((name) => world.neighbours.find((neighbour) => neighbour.name === name));
    if (!leader) continue;
    const guild = foundGuild(world, leader, { ...about, flag: `${PICTURES}flags/${flag}.png` });
    for (const other of others) if (other) joinGuild(other, guild);
  }
}

const joined = keep((_player: Player) => ({ at: 0 }));
/** When the player came to their guild, in seconds since 1970. */
export const memberSince = (player: Player): number => joined(player).at;

/** Who is in another guild leaves that first. */
export function joinGuild(player: Player, guild: Guild): void {
  guild.members.add(player);
  player.guild = guild;
  joined(player).at = now();
}

/** With its last member a guild is gone. A leader hands over first. */
export function leaveGuild(world: World, player: Player): void {
  const { guild } = player;
  guild?.members.delete(player);
  player.guild = undefined;
  if (guild?.members.size === 0) world.guilds.delete(guild.id);
}
