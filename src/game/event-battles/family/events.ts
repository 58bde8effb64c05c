import type { NoData } from '../../../framework/events';

/** Names a war. Its event channel, texts, settings, context and element ids use this key. */
export type WarKey = 'battle_arena' | 'faction_wars';

/** Events that the parts of a war and other screens send. A closed war ignores them. */
export interface WarEvents {
  joined_war: NoData;
  left_war: NoData;
  user_state_changed: NoData;
  /** Header fields from an answer. An empty object makes the header request them. */
  wars_header_change: object;
  /** The server refused an attack until the respawn at `r_ts`, in seconds since 1970. */
  render_respawning: { r_ts?: number | string | false };

  render_msg: string;
  /** Opens the card that says that a feature is for fighters only. */
  locked_war: NoData;
  launch_help: NoData;
  render_chooser: NoData;

  return_to_target_list: NoData;
  attack_target: string;
  save_target: string;
  drop_target: string;

  render_feed: NoData;
  render_leaderboard: NoData;
  render_last_leaderboard: NoData;
  /** Opens the player's own profile. */
  render_profile: NoData;
  /** Opens the player's own profile from the last war. */
  render_results: NoData;
  render_opponent_profile: string;
  render_opponent_profile_prev_war: string;
}
