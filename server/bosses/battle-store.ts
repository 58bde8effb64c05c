// All battles of this world.
import { createStore, type World } from '../world';
import { HOUR, now } from '../world/clock';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { type Battle, hostId, isExpired, isFinished, isOpen, joinBattle, PARTY_HEALTH } from './battles';
import { type Boss, LOCATION_BOSSES, raidOfWeek, WORLD_BOSS } from './bosses';
import { letNeighboursFight } from './neighbours';
import { newInvites } from './raids/invites';

const battleStore = createStore((_world: World) => ({ battles: [] as Battle[], begun: 0 }));
/** A player's latest battle against each boss. */
const latestBattles = createStore((_owner: Player) => new Map<Boss, Battle>());
/** The battle that a player opened last. */
export const lastOpened = createStore((_player: Player) => ({ battle: undefined as Battle | undefined }));

export function battlesIn(world: World): Battle[] {
  const known = battleStore(world);
  startNeighbourBattles(world);
  known.battles = known.battles.filter((battle) => !isExpired(battle));
  known.battles.forEach(letNeighboursFight);
  return known.battles;
}

/** Keeps a battle of two neighbours running, so that their allies always have one to join. */
function startNeighbourBattles(world: World): void {
  for (const [index, boss] of [LOCATION_BOSSES[3], raidOfWeek()].entries()) {
    const host = world.neighbours[index];
    const latest = host && boss && latestBattles(host).get(boss);
    // The first battle looks as if it had begun some hours before the server started.
    if (host && boss && !(latest && isOpen(latest))) startBattle(world, boss, host, latest ? 0 : (5 + index) * HOUR);
  }
}

/** Returns the battles of an owner or guild against a boss, latest last. World bosses have the owner "0". */
export const battlesOf = (world: World, boss: string, owner: string): Battle[] =>
  battlesIn(world).filter((battle) => battle.boss.id === Number(boss) && hostId(battle) === Number(owner));

/** Finds a battle by the three values with which the client identifies it. */
export const battleWith = (world: World, boss: string, owner: string, start: string): Battle | undefined =>
  battlesOf(world, boss, owner).find(({ since }) => since === Number(start));

/** Returns the battle that the player has open, if it is of this owner against this boss, otherwise the latest one. */
export function openedBattle(player: Player, world: World, boss: string, owner: string): Battle | undefined {
  const battles = battlesOf(world, boss, owner);
  return battles.find((battle) => battle === lastOpened(player).battle) ?? battles.at(-1);
}

/** Starts a battle, which looks as if it had begun `ago` seconds earlier. */
export function startBattle(world: World, boss: Boss, owner?: Player, ago = 0, guild?: Guild): Battle {
  const since = now() - ago;
  const battle: Battle = {
    id: ++battleStore(world).begun,
    world,
    boss,
    owner,
    guild,
    since,
    ends: since + boss.hours * HOUR,
    health: boss.health,
    fighters: new Map(),
    isPublic: !owner && !guild,
    hasCalledAllies: false,
    feed: [],
    party: boss.kind === 'raid' ? { health: PARTY_HEALTH, invites: newInvites() } : undefined,
  };
  battleStore(world).battles.push(battle);
  if (owner) {
    joinBattle(battle, owner);
    latestBattles(owner).set(boss, battle);
  }
  return battle;
}

/** Returns the player's own battle against a boss until they can start the next one. */
export function ownBattle(player: Player, boss: Boss): Battle | undefined {
  const battle = latestBattles(player).get(boss);
  if (battle) letNeighboursFight(battle);
  return battle && !isFinished(battle, player) ? battle : undefined;
}

/** Returns the running battle against the world boss. Starts one if there is none. */
export function worldBattle(world: World): Battle {
  const battles = battlesIn(world).filter(({ boss }) => boss === WORLD_BOSS);
  return (
    battles.find(({ ends }) => ends > now()) ?? startBattle(world, WORLD_BOSS, undefined, battles.length ? 0 : 7 * HOUR)
  );
}
