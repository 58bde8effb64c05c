import { now } from './clock';
import { createStore } from './index';
import type { Player } from './player';

interface ScheduledAction {
  at: number;
  run(): void;
}

const scheduled = createStore((_player: Player) => new Set<ScheduledAction>());

/** Runs an action at the player's first request after this many seconds. Neighbours answer players this way. */
export const schedule = (player: Player, seconds: number, happen: () => void): void =>
  void scheduled(player).add({ at: now() + seconds, run: happen });

export function runScheduled(player: Player): void {
  for (const promise of scheduled(player)) {
    if (promise.at > now()) continue;
    scheduled(player).delete(promise);
    promise.run();
  }
}
