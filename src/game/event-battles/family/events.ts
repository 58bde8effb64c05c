import type { NoData } from '../../../framework/events';

/** Which war. Its channel, texts, settings, context and elements are named by it. */
export type WarKey = 'battle_arena' | 'faction_wars';

/** What the parts of a war ask of each other, and other screens of a war that is open. */
export interface WarEvents {
  /** The player takes part, or doesn't any more. */
  joined_war: NoData;
  left_war: NoData;
  user_state_changed: NoData;
  /** What an answer says of the player; without anything in it, it is asked for. */
  wars_header_change: object;
  /** Since a refusal says so. */
  render_respawning: { r_ts?: number | string | false };

  render_msg: string;
  /** Whoever isn't in the fight can't open it. */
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
  /** The player's own, and what became of them in a war. */
  render_profile: NoData;
  render_results: NoData;
  render_opponent_profile: string;
  render_opponent_profile_prev_war: string;
}
