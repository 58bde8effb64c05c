// What the player finds under each type of boss.
import type { BossListAnswer, BossType } from '../../src/game/bosses/answers';
import type { BossBattleData } from '../../src/game/bosses/record';
import { CDN } from '../hosts/addresses';
import { PLACES, type Place, pictureOf } from '../quests/places';
import type { World } from '../world';
import type { Player } from '../world/player';
import { awaitsReward, type Battle, isPast } from './battles';
import { LOCAL } from './bosses';
import { battlesIn, ownBattle, worldBattle } from './field';
import { raidBosses, raidExtras } from './raids/list';
import { battleRecord, bossRecord } from './records';

const listsOf = (player: Player, world: World) => ({
  coop: coopBosses(player),
  world: worldBosses(player, world),
  raid: raidBosses(player, world),
  squad: bossesOfAllies(player, world),
});

/** Of an unknown type there are none. */
export function bossList(player: Player, world: World, type: string): BossListAnswer {
  // They may bring a boss of their own.
  const extras = type === 'raid' && raidExtras(player, world);
  const lists = listsOf(player, world);
  const types = new Map(Object.entries({ ...lists, active: Object.values(lists).flat().filter(isActive) }));
  return { bosses: types.get(type) ?? [], init_type: type as BossType, active_count: countsOf(lists), ...extras };
}

/** All that wait for the player. */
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

/** What is under way or pays comes first, then the nearest one that is out of reach. */
function coopBosses(player: Player): BossBattleData[] {
  const open = PLACES.filter(({ level }) => level <= player.level).map((place) => bossAt(player, place));
  const next = PLACES.find(({ level }) => level > player.level);
  const records = next ? [...open, bossAt(player, next)] : open;
  return records.flatMap((record) => record ?? []).sort((one, other) => rankOf(one) - rankOf(other));
}

const ORDER = ['attack', 'collect', 'start', 'failed', 'locked', 'disabled'];
const rankOf = ({ action }: BossBattleData): number => ORDER.indexOf(String(action));

/** The one that lives in a location. */
export function bossAt(player: Player, place: Place): BossBattleData | undefined {
  const boss = LOCAL[PLACES.indexOf(place)];
  const battle = boss && ownBattle(player, boss);
  if (battle) return battleRecord(player, battle);
  return boss && bossRecord(player, boss, player.level < place.level ? [closed(place)] : []);
}

const closed = (place: Place) => ({
  title: place.name,
  subtitle: `Level ${place.level} Required`,
  category: 'location',
  path: pictureOf(place),
  alt_path: pictureOf(place).slice(CDN.length),
  location_id: place.id,
});

function worldBosses(player: Player, world: World): BossBattleData[] {
  const current = worldBattle(world);
  const past = battlesIn(world).filter((battle) => !battle.owner && battle !== current && awaitsReward(battle, player));
  return [...past, current].map((battle) => battleRecord(player, battle));
}

/** And those of others that the player has joined. */
function bossesOfAllies(player: Player, world: World): BossBattleData[] {
  const isWelcome = ({ fighters, owner }: Battle) => fighters.has(player) || (owner && player.allies.has(owner));
  return battlesIn(world)
    .filter((battle) => battle.boss.kind === 'coop' && battle.owner !== player && isWelcome(battle))
    .filter((battle) => !isPast(battle, player))
    .map((battle) => battleRecord(player, battle));
}
