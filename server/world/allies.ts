import type { Player } from './player';

export function befriend(one: Player, other: Player): void {
  one.allies.add(other);
  other.allies.add(one);
}

export function partWith(one: Player, other: Player): void {
  one.allies.delete(other);
  other.allies.delete(one);
}
