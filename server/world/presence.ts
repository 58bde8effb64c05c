import { HOUR, MINUTE, now } from './clock';
import { createStore } from './index';
import type { Player } from './player';

const visits = createStore((_player: Player) => ({ last: 0 }));

/** Marks the player as online. An open game polls the server regularly, and each poll calls this. */
export function markOnline(player: Player): void {
  visits(player).last = now();
}

/** Returns when the player was last online, in seconds since 1970. Every third neighbour is always online. */
export const lastSeen = (player: Player): number =>
  player.isNeighbour ? now() - (player.id % 3) * 5 * HOUR : visits(player).last || player.since;

export const isOnline = (player: Player): boolean => now() - lastSeen(player) < 2 * MINUTE;
