import { detailsOf } from '../factions/details';
import type { World } from '../world';
import { clanSize } from '../world/allies';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { areApart } from './feuds';

/** Has been so for years, and fights all the same. */
const UNDEAD = 'Asmund the Late';
export const isUndead = ({ name }: Player): boolean => name === UNDEAD;

/** Allies leave each other in peace, unless their guild holds skirmishes. */
export const areAtPeace = (player: Player, other: Player): boolean =>
  player.allies.has(other) && !areSkirmishing(player, other);
export const areSkirmishing = ({ guild }: Player, other: Player): boolean =>
  guild !== undefined && guild === other.guild && detailsOf(guild).settings.civil_war === 1;

/**
 * Whom the player may fight, the nearest in level first, and the undead last, whose level nobody is told.
 * Who still learns the game isn't there for that.
 */
export const opponentsOf = (world: World, player: Player): Player[] =>
  [...world.players.values()]
    .filter((other) => other !== player && !other.extraFields.ftue_key && !areAtPeace(player, other))
    .filter((other) => !areApart(player, other))
    .sort((one, other) => Math.abs(one.level - player.level) - Math.abs(other.level - player.level))
    .sort((one, other) => Number(isUndead(one)) - Number(isUndead(other)));

/** Of those, chance leads the player to one of the nearest. Beginners meet their like, or nobody for a while. */
export const byChance = ({ level }: Player, opponents: Player[]): Player | undefined =>
  pickRandom(opponents.filter((opponent) => opponent.level <= 2 * level + 3).slice(0, 3));

/** Whom the player names, unless it is themselves. */
export function otherWith(world: World, player: Player, id: string): Player | undefined {
  const other = world.players.get(Number(id));
  return other === player ? undefined : other;
}

export const NOBODY = 'Nobody here answers to that name.';
export const refuse = (msg: string) => ({ response: refusal(msg) });

/** Neighbours don't count their followers. They grow with their fame. */
export const clanOf = (player: Player): number => clanSize(player) + (player.isNeighbour ? player.level + 5 : 0);

export const healthOf = ({ health }: Player): number => Math.floor((100 * health.value()) / health.max);
