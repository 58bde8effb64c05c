import type { Callback } from '../../../framework/callback';
import type { Context } from './contexts';

/** Contexts that the player visits briefly during a fight or game, which is still there when they return. */
export const DETOUR_CONTEXTS: readonly Context[] = ['profile_modal_view', 'rewards_modal_view', 'gamer_point_view'];

/** Options for entering a context. Each kind of context supports some of them. */
export interface ContextOptions {
  clean_up?: boolean;
  dont_trigger_outgoing_cb?: boolean;
  /** Runs when the player comes back to the context being left. */
  revert_cb?: Callback;
  /** Leaving the new context neither cleans the page nor reloads the previous screen. */
  prevent_redirect?: boolean;
  /**
   * Opens the screen when the player returns to it, if the name of the context doesn't say which guild or player it
   * showed.
   */
  reopen?: () => void;
  revertable?: boolean;
  /** The player can return to the new context only from these. */
  revertable_targets?: Context[];
  inline_cb?: Callback;
  modal_cb?: Callback;
  fullscreen_cb?: Callback;
}
