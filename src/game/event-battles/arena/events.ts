import type { NoData } from '../../../framework/events';
import type { WarEvents } from '../family/events';

export interface ArenaEvents extends WarEvents {
  /** Whether an unconscious player may get up now. */
  click_to_revive: boolean;
  respawned: NoData;
  render_defense_chooser: NoData;
  launch_battle_arena_char_chooser: NoData;
  locked_leaderboard: NoData;
}

declare module '../../../framework/events' {
  interface EventChannels {
    battle_arena: ArenaEvents;
  }
}
