import { flagIn, isEmpty, numberIn, percentOf } from '../../views/server-values';
import { ammoIcon } from '../ammo';
import { staticTimeOf } from '../play/clocks';
import type { ShooterGame } from './answers';

/** Returns the variables for everything around the target. */
export const boardVars = (game: ShooterGame) => ({
  ...game,
  icon: ammoIcon(game.game_type),
  time: staticTimeOf(game),
  clip: clipOf(game),
  more: numberIn(game.shots_to_hide),
  friends_helping: numberIn(game.friends_helping),
  bar: game.rate_text && { width: percentOf(game.rate, 100) },
  is_cleared: !isEmpty(game.targets_left) && !numberIn(game.targets_left),
  can_buy: flagIn(game.store_open) && !flagIn(game.first_game),
});

/** Most places of the clip that fit on the screen. */
const MAX_CLIP_PLACES = 20;

/** Returns the places of the clip: first the shots, then the empty places. */
export function clipOf({ shots_to_show, max_shots_to_show }: Partial<ShooterGame>): { is_empty: boolean }[] {
  const filled = numberIn(shots_to_show);
  const length = Math.min(MAX_CLIP_PLACES, Math.max(filled, numberIn(max_shots_to_show)));
  return Array.from({ length }, (_, place) => ({ is_empty: place >= filled }));
}
