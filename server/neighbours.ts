import type { TopEvent } from '../src/game/application/answers';
import { keep, type World } from './world';
import { PEOPLE } from './world/people';
import type { Player } from './world/player';

/** Milliseconds. The first attack comes that long after the player. */
const PEACE = 5 * 60 * 1000;
const LOOT = 25;
const BLOW = 10;

const truce = keep((_player: Player) => ({ until: Date.now() + PEACE }));

/** Now and then a neighbour tries their luck with the player. */
export function attackOn(player: Player, { players }: World): TopEvent | undefined {
  if (Date.now() < truce(player).until) return undefined;
  truce(player).until = Date.now() + PEACE;
  const neighbours = [...players.values()].slice(0, PEOPLE.length);
  const enemy = neighbours[Math.floor(Math.random() * neighbours.length)] as Player;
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
