import { showCountdown } from '../../shell';
import { flagIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import type { Minigame } from '../answers';
import type { MinigameModel } from '../minigame-model';

/** Starts the countdowns to the end of the game and to the next free key, chip or shot. Call it after each redraw. */
export function startClocks(view: ZEPView<MinigameModel>): void {
  const { model } = view;
  const { id, u_id = '' } = model.attributes;
  const ends = { clock: model.endOf('game_timer'), shot_clock: model.endOf('shot_timer') };
  // These ids start with a digit. jQuery only accepts them in selectors that consist of nothing but the id.
  for (const [clock, end] of Object.entries(ends)) if (end) showCountdown(view, `#${id}_${u_id}_${clock}`, end);
}

/** Returns the text that is shown until a countdown starts, or if there is none. */
export const staticTimeOf = ({ game_timer, active, time_left }: Minigame): string | undefined =>
  game_timer ? (flagIn(active) === false ? undefined : game_timer.ts) : time_left;
