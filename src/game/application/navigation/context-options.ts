import type { Callback } from '../../../framework/callback';
import type { Context } from './contexts';

/** Short ways aside: from them the player comes back to a fight or a game, which is still there. */
export const DETOUR_CONTEXTS: readonly Context[] = ['profile_modal_view', 'rewards_modal_view', 'gamer_point_view'];

/** What a screen may ask for when it enters its navigation context. Each kind of context honours some of them. */
export interface ContextOptions {
  clean_up?: boolean;
  dont_trigger_outgoing_cb?: boolean;
  /** Runs when the player comes back to the context being left. */
  revert_cb?: Callback;
  /** Leaving the new context neither cleans the page nor reloads the screen returned to. */
  prevent_redirect?: boolean;
  /** Opens the screen anew on the way back, where its name doesn't say of whom or what it was. */
  reopen?: () => void;
  revertable?: boolean;
  /** The new context may be returned to only from these. */
  revertable_targets?: Context[];
  inline_cb?: Callback;
  modal_cb?: Callback;
  fullscreen_cb?: Callback;
}
