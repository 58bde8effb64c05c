import type { Player } from './player';

/** Places in a player's Inner Circle. */
export const CIRCLE_SEATS = 5;

export function befriend(one: Player, other: Player): void {
  one.allies.add(other);
  other.allies.add(one);
}

export function unfriend(one: Player, other: Player): void {
  for (const [player, ally] of [
    [one, other],
    [other, one],
  ] as const) {
    player.allies.delete(ally);
    player.circle.delete(ally);
  }
}

/** Returns how many allies the player's level allows. */
export const maxAlliesOf = ({ level }: Player): number => level + Math.max(5, Math.floor(level / 4));

/** Number of allies and hired chieftains, who all come along to fights. */
export const clanSize = ({ allies, hired }: Player): number => allies.size + hired;
