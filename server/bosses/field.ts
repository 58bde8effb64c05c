// Where the battles of this world stand.
import { createStore, type World } from '../world';
import { HOUR, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { type Battle, hostId, isForgotten, isOpen, isPast, join, PARTY_HEALTH } from './battles';
import { type Boss, LOCAL, raidOfWeek, WINTER } from './bosses';
import { letNeighboursFight } from './neighbours';
import { newInvites } from './raids/invites';

const field = createStore((_world: World) => ({ battles: [] as Battle[], begun: 0 }));
/** The latest against each boss. */
const own = createStore((_owner: Player) => new Map<Boss, Battle>());
/** Which one each player looked at last. */
export const lastSeen = createStore((_player: Player) => ({ battle: undefined as Battle | undefined }));

export function battlesIn(world: World): Battle[] {
  const known = field(world);
  letNeighboursHost(world);
  known.battles = known.battles.filter((battle) => !isForgotten(battle));
  known.battles.forEach(letNeighboursFight);
  return known.battles;
}

/** Some neighbours always have something to fight, which their allies may join. */
function letNeighboursHost(world: World): void {
  for (const [index, boss] of [LOCAL[3], raidOfWeek()].entries()) {
    const host = world.neighbours[index];
    const latest = host && boss && own(host).get(boss);
    // The first had begun before anybody came.
    if (host && boss && !(latest && isOpen(latest))) begin(world, boss, host, latest ? 0 : (5 + index) * HOUR);
  }
}

/** All of that owner, or guild, against that boss, the latest last. Nobody owns a world boss. */
export const battlesOf = (world: World, boss: string, owner: string): Battle[] =>
  battlesIn(world).filter((battle) => battle.boss.id === Number(boss) && hostId(battle) === Number(owner));

/** The client names a battle by these three. */
export const battleWith = (world: World, boss: string, owner: string, start: string): Battle | undefined =>
  battlesOf(world, boss, owner).find(({ since }) => since === Number(start));

/** The battle of that owner against that boss that the player has open, else the latest. */
export function battleSeen(player: Player, world: World, boss: string, owner: string): Battle | undefined {
  const battles = battlesOf(world, boss, owner);
  return battles.find((battle) => battle === lastSeen(player).battle) ?? battles.at(-1);
}

/** `ago` is for what had begun before anybody looked. */
export function begin(world: World, boss: Boss, owner?: Player, ago = 0, guild?: Guild): Battle {
  const since = now() - ago;
  const battle: Battle = {
    id: ++field(world).begun,
    world,
    boss,
    owner,
    guild,
    since,
    ends: since + boss.hours * HOUR,
    health: boss.health,
    fighters: new Map(),
    isPublic: !owner && !guild,
    called: false,
    feed: [],
    party: boss.kind === 'raid' ? { health: PARTY_HEALTH, invites: newInvites() } : undefined,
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

/** There always is one. */
export function worldBattle(world: World): Battle {
  const battles = battlesIn(world).filter(({ boss }) => boss === WINTER);
  return battles.find(({ ends }) => ends > now()) ?? begin(world, WINTER, undefined, battles.length ? 0 : 7 * HOUR);
}
