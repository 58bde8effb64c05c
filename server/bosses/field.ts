// Where the battles of this world stand.
import { keep, type World } from '../world';
import { DAY, HOUR, now } from '../world/clock';
import type { Player } from '../world/player';
import { type Battle, isPast, join } from './battles';
import { type Boss, WINTER } from './bosses';
import { letNeighboursFight } from './neighbours';

/** Rewards wait for so long. */
const MEMORY = 7 * DAY;

const field = keep((_world: World) => ({ battles: [] as Battle[], begun: 0 }));
/** The latest against each boss. */
const own = keep((_owner: Player) => new Map<Boss, Battle>());

export function battlesIn(world: World): Battle[] {
  const known = field(world);
  known.battles = known.battles.filter(({ ends }) => ends + MEMORY > now());
  known.battles.forEach(letNeighboursFight);
  return known.battles;
}

/** The client names a battle by these three. */
export const battleWith = (world: World, boss: string, owner: string, since: string): Battle | undefined =>
  battlesIn(world).find(
    (battle) =>
      battle.boss.id === Number(boss) && (battle.owner?.id ?? 0) === Number(owner) && battle.since === Number(since),
  );

/** `ago` is for what had begun before anybody looked. */
export function begin(world: World, boss: Boss, owner?: Player, ago = 0): Battle {
  const since = now() - ago;
  const battle: Battle = {
    id: ++field(world).begun,
    world,
    boss,
    owner,
    since,
    ends: since + boss.hours * HOUR,
    health: boss.health,
    fighters: new Map(),
    isPublic: !owner,
  };
  field(world).battles.push(battle);
  if (owner) {
    join(battle, owner);
    own(owner).set(boss, battle);
  }
  return battle;
}

/** The player's own one, until the boss can be found again. */
export function ownBattle(player: Player, boss: Boss): Battle | undefined {
  const battle = own(player).get(boss);
  if (battle) letNeighboursFight(battle);
  return battle && !isPast(battle, player) ? battle : undefined;
}

/** There always is one. The first had begun before anybody came. */
export function worldBattle(world: World): Battle {
  const current = battlesIn(world).find(({ boss, ends }) => boss === WINTER && ends > now());
  return current ?? begin(world, WINTER, undefined, field(world).begun ? 0 : 7 * HOUR);
}
