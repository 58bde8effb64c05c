// Keys that open a raid. Each one is found in a single adventure.
import type { RaidBossKey } from '../../../src/game/bosses/raids/keys/answers';
import type { Requirement } from '../../../src/game/bosses/record';
import { CDN, PICTURES } from '../../hosts/addresses';
import { PLACES, type Place } from '../../quests/places';
import { createPeriodStore, WEEK } from '../../world/clock';
import type { Player } from '../../world/player';

interface Key {
  name: string;
  picture: string;
  /** Id of the adventure in which the key can be found. */
  quest: number;
  /** Number of times that the adventure has to be done for each key. */
  every: number;
}

/** One key for each of the first four locations. */
export const KEYS: Key[] = [
  { name: 'Wrong Shed Key', picture: 'copper_skeleton_key', quest: 102, every: 3 },
  { name: 'Frozen Key', picture: 'frost_skeleton_key', quest: 205, every: 3 },
  { name: 'Humming Key', picture: 'moss_skeleton_key', quest: 304, every: 3 },
  { name: "Hermit's Key", picture: 'gold_skeleton_key', quest: 401, every: 3 },
];
/** Returns a value for each key, under the client's names: `key_0`, `key_1` and so on. */
export const eachKey = <T>(tell: (key: Key) => T) =>
  Object.fromEntries(KEYS.map((key, index) => [`key_${index}`, tell(key)])) as Record<`key_${0 | 1 | 2 | 3}`, T>;

/** Experience for each key of an earlier week. */
const OLD_KEY_EXPERIENCE = 5;

const placeOf = (key: Key) => PLACES[KEYS.indexOf(key)] as Place;
export const srcOf = ({ picture }: Key): string => `${PICTURES}inventory/${picture}.png`;

interface KeyRing {
  /** Number of keys of each kind, in the order of `KEYS`. */
  keys: number[];
  /** Keys of earlier weeks, which open no raid any more. */
  old: number;
}
export const raidKeysOf = createPeriodStore(
  WEEK,
  (_player: Player, last?: KeyRing): KeyRing => ({
    keys: KEYS.map(() => 0),
    old: last ? last.keys.reduce((sum, count) => sum + count, last.old) : 0,
  }),
);

export const countOf = (player: Player, key: Key): number => raidKeysOf(player).keys[KEYS.indexOf(key)] ?? 0;

/** Gives the player the key if it is due after `done` adventures. Returns whether they have found it. */
export function findKey(player: Player, key: Key, done: number): boolean {
  const isFound = done % key.every === 0;
  const { keys } = raidKeysOf(player);
  if (isFound) keys[KEYS.indexOf(key)] = countOf(player, key) + 1;
  return isFound;
}

export const missingKeys = (player: Player): Key[] => KEYS.filter((key) => !countOf(player, key));

/** Uses one key of each kind to open a raid. Returns false if one is missing. */
export function turnKeys(player: Player): boolean {
  if (missingKeys(player).length) return false;
  const ring = raidKeysOf(player);
  ring.keys = ring.keys.map((count) => count - 1);
  return true;
}

/** Returns the number of keys from earlier weeks and the experience that they are worth. */
export const oldKeys = (player: Player) => ({
  num: raidKeysOf(player).old,
  reward: raidKeysOf(player).old * OLD_KEY_EXPERIENCE,
});

export function tradeOldKeys(player: Player): number {
  const { reward } = oldKeys(player);
  raidKeysOf(player).old = 0;
  player.gainExperience(reward);
  return reward;
}

export const keyRecord = (player: Player, key: Key): RaidBossKey => ({
  name: key.name,
  image: srcOf(key),
  count: countOf(player, key),
  own: countOf(player, key) > 0,
  unlocked: player.level >= placeOf(key).level,
  zone: placeOf(key).id,
});

export const requirement = (key: Key): Requirement => ({
  title: key.name,
  subtitle: placeOf(key).name,
  category: 'key',
  path: srcOf(key),
  alt_path: srcOf(key).slice(CDN.length),
  zone: placeOf(key).id,
});
