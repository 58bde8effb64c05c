import { whenWelcomed } from '../world';
import { HOUR } from '../world/clock';
import { startBattle } from './battle-store';
import { damageBoss } from './battles';
import { LOCATION_BOSSES } from './bosses';
import { letNeighboursFight } from './neighbours';
import { strengthOf } from './rules';

/** Players who start at this level find two battles under way. */
const MIN_LEVEL = 15;

whenWelcomed((player, world) => {
  const [older, newer] = LOCATION_BOSSES.slice(-2);
  if (player.level < MIN_LEVEL || !older || !newer) return;
  const [nearlyDead, lively] = [
    startBattle(world, older, player, 16 * HOUR),
    startBattle(world, newer, player, 5 * HOUR),
  ];
  for (const battle of [nearlyDead, lively]) {
    damageBoss(battle, player, 10 * strengthOf(player, battle.boss), battle.since);
    letNeighboursFight(battle);
  }
  // The player can kill this boss with a few attacks, and then collect a reward.
  nearlyDead.health = 3 * strengthOf(player, older);
});
