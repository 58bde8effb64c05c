import { detailsOf } from '../factions/details';
import type { World } from '../world';
import { clanSize } from '../world/allies';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { areSeparated } from './feuds';

/** A neighbour who is always shown as dead but can still be attacked. */
const UNDEAD = 'Asmund the Late';
export const isUndead = ({ name }: Player): boolean => name === UNDEAD;

/** Whether the two can't fight because they are allies. Guilds can allow such fights as skirmishes. */
export const areAtPeace = (player: Player, other: Player): boolean =>
  player.allies.has(other) && !areSkirmishing(player, other);
export const areSkirmishing = ({ guild }: Player, other: Player): boolean =>
  guild !== undefined && guild === other.guild && detailsOf(guild).settings.civil_war === 1;

/**
 * Returns the players whom this player can fight: nearest level first, the undead neighbour last. Players in the
 * tutorial aren't among them.
 */
export const opponentsOf = (world: World, player: Player): Player[] =>
  [...world.players.values()]
    .filter((other) => other !== player && !other.extraFields.ftue_key && !areAtPeace(player, other))
    .filter((other) => !areSeparated(player, other))
    .sort((one, other) => Math.abs(one.level - player.level) - Math.abs(other.level - player.level))
    .sort((one, other) => Number(isUndead(one)) - Number(isUndead(other)));

/** Picks one of the first three opponents at random. Beginners only get opponents of about their level. */
export const pickOpponent = ({ level }: Player, opponents: Player[]): Player | undefined =>
  pickRandom(opponents.filter((opponent) => opponent.level <= 2 * level + 3).slice(0, 3));

/** Finds another player by id. Returns undefined for the player's own id. */
export function otherPlayerWith(world: World, player: Player, id: string): Player | undefined {
  const other = world.players.get(Number(id));
  return other === player ? undefined : other;
}

export const UNKNOWN_PLAYER = "We couldn't find this player.";
export const failedResponse = (msg: string) => ({ response: refusal(msg) });

/** Returns the size of a player's clan. Neighbours have no real clan: theirs grows with their level. */
export const clanSizeOf = (player: Player): number => clanSize(player) + (player.isNeighbour ? player.level + 5 : 0);

export const healthPercentOf = ({ health }: Player): number => Math.floor((100 * health.value()) / health.max);
