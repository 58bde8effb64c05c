import { whenWelcomed } from '../world';
import { HOUR } from '../world/clock';
import { strike } from './battles';
import { LOCAL } from './bosses';
import { begin } from './field';
import { letNeighboursFight } from './neighbours';
import { strengthOf } from './rules';

/** Who begins with such a level has been here for a while. */
const VETERAN = 15;

whenWelcomed((player, world) => {
  const [older, newer] = LOCAL.slice(-2);
  if (player.level < VETERAN || !older || !newer) return;
  const [nearlyDead, lively] = [begin(world, older, player, 16 * HOUR), begin(world, newer, player, 5 * HOUR)];
  for (const battle of [nearlyDead, lively]) {
    strike(battle, player, 10 * strengthOf(player, battle.boss), battle.since);
    letNeighboursFight(battle);
  }
  // A few blows, and there is something to collect.
  nearlyDead.health = 3 * strengthOf(player, older);
});
