import { adds } from '../answers';
import { HOUR, MINUTE, SEASON, until } from '../world/clock';

export const minigamesAtHome = adds({
  'load_home_new/': () => ({
    calendar: { monthly: { time_left: until(SEASON), has_shots: false, next_shot: until(3 * HOUR) } },
    lottery: {
      // It grows by a point a minute.
      current_jackpot: 500 + Math.floor((4 * HOUR - until(4 * HOUR)) / MINUTE),
      estimated_next_draw_in: until(4 * HOUR),
    },
  }),
});
