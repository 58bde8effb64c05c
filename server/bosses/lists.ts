// The lists of bosses, one for each type.
import type { BossListAnswer, BossType } from '../../src/game/bosses/answers';
import type { BossBattleData } from '../../src/game/bosses/record';
import { CDN } from '../hosts/addresses';
import { PLACES, type Place, pictureOf } from '../quests/places';
import type { World } from '../world';
import type { Player } from '../world/player';
import { battlesIn, ownBattle, worldBattle } from './battle-store';
import { type Battle, canCollect, isFinished } from './battles';
import { LOCATION_BOSSES } from './bosses';
import { raidBosses, raidExtras } from './raids/list';
import { battleRecord, bossRecord } from './records';

const listsOf = (player: Player, world: World) => ({
  coop: coopBosses(player),
  world: worldBosses(player, world),
  raid: raidBosses(player, world),
  squad: bossesOfAllies(player, world),
});

/** Returns the bosses of a type. The list is empty for unknown types. */
export function bossList(player: Player, world: World, type: string): BossListAnswer {
  // Read these first: this may start a battle of the guild, which the lists below must contain.
  const extras = type === 'raid' && raidExtras(player, world);
  const lists = listsOf(player, world);
  const types = new Map(Object.entries({ ...lists, active: Object.values(lists).flat().filter(isActive) }));
  return { bosses: types.get(type) ?? [], init_type: type as BossType, active_count: countsOf(lists), ...extras };
}

/** Number of bosses that the player can attack or collect a reward from. */
export const countActive = (player: Player, world: World): number =>
  Object.values(listsOf(player, world)).flat().filter(isActive).length;

function countsOf({ coop, world, raid, squad }: ReturnType<typeof listsOf>): BossListAnswer['active_count'] {
  const count = (records: BossBattleData[]) => records.filter(isActive).length;
  return {
    coop: { count: count(coop), can_start: coop.some(({ action }) => action === 'start') },
    world: { count: count(world) },
    raid: { count: count(raid), event: true },
    ally: { count: count(squad) },
    single: { count: 0 },
  };
}

const isActive = ({ action }: BossBattleData): boolean => action === 'attack' || action === 'collect';

/** Returns the bosses of all open locations and of the next locked one. Running battles and rewards come first. */
function coopBosses(player: Player): BossBattleData[] {
  const open = PLACES.filter(({ level }) => level <= player.level).map((place) => bossAt(player, place));
  const next = PLACES.find(({ level }) => level > player.level);
  const records = next ? [...open, bossAt(player, next)] : open;
  return records.flatMap((record) => record ?? []).sort((one, other) => rankOf(one) - rankOf(other));
}

const ACTION_ORDER = ['attack', 'collect', 'start', 'failed', 'locked', 'disabled'];
const rankOf = ({ action }: BossBattleData): number => ACTION_ORDER.indexOf(String(action));

/** Returns the boss of a location, or the player's battle against it. */
export function bossAt(player: Player, place: Place): BossBattleData | undefined {
  const boss = LOCATION_BOSSES[PLACES.indexOf(place)];
  const battle = boss && ownBattle(player, boss);
  if (battle) return battleRecord(player, battle);
  return boss && bossRecord(player, boss, player.level < place.level ? [levelRequirement(place)] : []);
}

const levelRequirement = (place: Place) => ({
  title: place.name,
  subtitle: `Level ${place.level} Required`,
  category: 'location',
  path: pictureOf(place),
  alt_path: pictureOf(place).slice(CDN.length),
  location_id: place.id,
});

function worldBosses(player: Player, world: World): BossBattleData[] {
  const current = worldBattle(world);
  const past = battlesIn(world).filter((battle) => !battle.owner && battle !== current && canCollect(battle, player));
  return [...past, current].map((battle) => battleRecord(player, battle));
}

/** Battles of the player's allies, and of others that the player has joined. */
function bossesOfAllies(player: Player, world: World): BossBattleData[] {
  const isWelcome = ({ fighters, owner }: Battle) => fighters.has(player) || (owner && player.allies.has(owner));
  return battlesIn(world)
    .filter((battle) => battle.boss.kind === 'coop' && battle.owner !== player && isWelcome(battle))
    .filter((battle) => !isFinished(battle, player))
    .map((battle) => battleRecord(player, battle));
}
