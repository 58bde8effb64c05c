import { whenWelcomed } from '../world';
import { HOUR } from '../world/clock';
import { LOCAL } from './bosses';
import { begin } from './field';
import { strengthOf } from './rules';

/** Who begins with such a level has been here for a while. */
const VETERAN = 15;

whenWelcomed((player, world) => {
  const [older, newer] = LOCAL.slice(-2);
  if (player.level < VETERAN || !older || !newer) return;
  begin(world, newer, player, 5 * HOUR);
  // A few blows, and there is something to collect.
  begin(world, older, player, 16 * HOUR).health = 3 * strengthOf(player, older);
});
