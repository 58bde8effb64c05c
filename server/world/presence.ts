import { HOUR, MINUTE, now } from './clock';
import { keep } from './index';
import type { Player } from './player';

const visits = keep((_player: Player) => ({ last: 0 }));

/** Every game that is open asks for news again and again. */
export function seeNow(player: Player): void {
  visits(player).last = now();
}

/** Of neighbours each third is about. */
export const lastSeen = (player: Player): number =>
  player.isNeighbour ? now() - (player.id % 3) * 5 * HOUR : visits(player).last || player.since;

export const isHere = (player: Player): boolean => now() - lastSeen(player) < 2 * MINUTE;
