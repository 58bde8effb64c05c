import type { Player } from './player';

/** Places at a player's own fire. */
export const SEATS = 5;

export function befriend(one: Player, other: Player): void {
  one.allies.add(other);
  other.allies.add(one);
}

export function partWith(one: Player, other: Player): void {
  for (const [player, ally] of [
    [one, other],
    [other, one],
  ] as const) {
    player.allies.delete(ally);
    player.circle.delete(ally);
  }
}

/** For how many allies there is room. */
export const roomIn = ({ level }: Player): number => level + Math.max(5, Math.floor(level / 4));

/** Who comes along to fights and bosses. */
export const clanSize = ({ allies, hired }: Player): number => allies.size + hired;
