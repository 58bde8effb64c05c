import { adds } from '../answers';
import { DAY, until } from '../world/clock';

const ARENA_FROM = 5;

export const eventBattlesAtHome = adds({
  'load_home_new/': ({ player }) => ({
    // Every other day.
    battle_arena: {
      is_active: until(2 * DAY) > DAY,
      locked: player.level < ARENA_FROM,
      min_lvl: ARENA_FROM,
      ts: until(DAY),
    },
  }),
});
