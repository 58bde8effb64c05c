import { now } from './clock';
import { createStore } from './index';
import type { Player } from './player';

interface ScheduledAction {
  at: number;
  run(): void;
}

const scheduled = createStore((_player: Player) => new Set<ScheduledAction>());

/** Runs an action at the player's first request after this many seconds. Neighbours answer players this way. */
export const schedule = (player: Player, seconds: number, run: () => void): void =>
  void scheduled(player).add({ at: now() + seconds, run });

export function runScheduled(player: Player): void {
  for (const action of scheduled(player)) {
    if (action.at > now()) continue;
    scheduled(player).delete(action);
    action.run();
  }
}
