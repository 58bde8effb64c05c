import { flagIn } from '../../../views/server-values';
import type { ArenaHeader } from '../../answers';

export type WarState =
  'potential_participant' | 'pending_participant' | 'active_participant' | 'active_observer' | 'killed_participant';

/** Returns the player's state in the war, which decides what they see. */
export function warStateOf({ is_active, is_in, killed }: ArenaHeader): WarState {
  if (flagIn(killed)) return 'killed_participant';
  if (flagIn(is_active)) return flagIn(is_in) ? 'active_participant' : 'active_observer';
  return flagIn(is_in) ? 'pending_participant' : 'potential_participant';
}
