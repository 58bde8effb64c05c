import type { NoData } from '../../../framework/events';
import type { WarEvents } from '../family/events';

export interface ArenaEvents extends WarEvents {
  /** The player is unconscious. The value says whether they can revive now. */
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
