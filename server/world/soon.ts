import { now } from './clock';
import { keep } from './index';
import type { Player } from './player';

interface Promised {
  at: number;
  happen(): void;
}

const promised = keep((_player: Player) => new Set<Promised>());

/** Neighbours take some seconds to answer the player. It happens when the player next looks after that. */
export const soon = (player: Player, seconds: number, happen: () => void): void =>
  void promised(player).add({ at: now() + seconds, happen });

export function catchUp(player: Player): void {
  for (const promise of promised(player)) {
    if (promise.at > now()) continue;
    promised(player).delete(promise);
    promise.happen();
  }
}
