import { showCountdown } from '../../shell';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { Minigame } from '../answers';
import type { MinigameModel } from '../minigame-model';

/** After each drawing: how long the game goes on, and when the next key, chip or shot comes. */
export function startClocks(view: ZEPView<MinigameModel>): void {
  const { model } = view;
  const { id, u_id = '' } = model.attributes;
  const ends = { clock: model.endOf('game_timer'), shot_clock: model.endOf('shot_timer') };
  // The ids begin with a digit: they are only found alone.
  for (const [clock, end] of Object.entries(ends)) if (end) showCountdown(view, `#${id}_${u_id}_${clock}`, end);
}

/** What stands in place of a clock that doesn't run. */
export const timeOf = ({ game_timer, active, time_left }: Minigame): string | undefined =>
  game_timer ? (flagIn(active) === false ? undefined : game_timer.ts) : time_left;
