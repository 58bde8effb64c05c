import { adds } from '../answers';
import { keep } from '../world';
import { HOUR, MINUTE, now } from '../world/clock';
import type { Player } from '../world/player';

const visits = keep((_player: Player) => ({ last: 0 }));

/** Every game that is open asks for news again and again. Of neighbours each third is about. */
export const lastSeen = (player: Player): number =>
  player.isNeighbour ? now() - (player.id % 3) * 5 * HOUR : visits(player).last || player.since;

export const isHere = (player: Player): boolean => now() - lastSeen(player) < 2 * MINUTE;

export const presence = adds({
  'get_polled_data/': ({ player }) => {
    visits(player).last = now();
    return {};
  },
});
