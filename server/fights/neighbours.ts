import type { TopEvent } from '../../src/game/application/answers';
import { adds } from '../answers';
import type { World } from '../world';
import { every, MINUTE } from '../world/clock';
import type { Player } from '../world/player';

const LOOT = 25;
const BLOW = 10;

const quarrels = every(5 * MINUTE);

/** Now and then a neighbour tries their luck with the player. */
export const neighbours = adds({
  'get_polled_data/': ({ world, player }) => ({ top_event: quarrels(player) ? attackOn(player, world) : undefined }),
});

function attackOn(player: Player, world: World): TopEvent {
  const enemies = world.neighbours.filter((neighbour) => !player.allies.has(neighbour));
  const enemy = enemies[Math.floor(Math.random() * enemies.length)] as Player;
  const won = player.attack + player.defence >= enemy.level;
  const loot = Math.min(LOOT, player.cash);
  player.cash += won ? loot : -loot;
  if (won) player.gainExperience(1);
  return {
    event_type_code: won ? '2' : '3',
    event_data_array: {
      '%opponent_alias%': enemy.name,
      '%opponent_user_id%': String(enemy.id),
      '%cash%': String(loot),
      '%experience%': `${won ? 1 : 0} XP`,
      '%dmg_dealt%': String(player.attack + BLOW),
      '%dmg_taken%': String(enemy.level + BLOW),
    },
  };
}
