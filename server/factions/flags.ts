import { PICTURES } from '../hosts/addresses';
import { payFavorPoints } from '../world/favor-points';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { detailsOf } from './details';

/** File names of the flags. The client knows them by number, starting at 1. */
const FLAGS = [
  'ember_axe',
  'frost_drakkar',
  'moss_oak',
  'gold_bear_head',
  'violet_serpent',
  'steel_anvil',
  'ember_dragon_head',
  'frost_stag_head',
  'moss_goat',
  'violet_rune_stone',
  'gold_mead',
  'steel_raven',
];
const FREE_FLAGS = 3;
const FLAG_PRICE = 25;

const numbers = FLAGS.map((_name, index) => index + 1);
export const flagAddressOf = (number: number): string => `${PICTURES}flags/${FLAGS[number - 1]}.png`;
export const flagNumberOf = ({ flag }: Guild): number => numbers.find((number) => flagAddressOf(number) === flag) ?? 0;

export const isFlagOwned = (number: number, guild?: Guild): boolean =>
  numbers.includes(number) && (number <= FREE_FLAGS || (guild !== undefined && detailsOf(guild).flags.has(number)));

/** Returns the flags that the guild can use. With `isOwned` false, returns those that it can buy. */
export const flagsOf = (guild?: Guild, isOwned = true): Record<string, string> =>
  Object.fromEntries(
    numbers.filter((number) => isFlagOwned(number, guild) === isOwned).map((number) => [number, flagAddressOf(number)]),
  );

/** Buys a flag for the guild. Returns the reason if that isn't possible. */
export function buyFlag(player: Player, guild: Guild, number: number): string | undefined {
  if (!numbers.includes(number)) return "This flag doesn't exist.";
  if (isFlagOwned(number, guild)) return 'Your guild already owns this flag.';
  const { txn, msg } = payFavorPoints(player, FLAG_PRICE);
  if (txn) detailsOf(guild).flags.add(number);
  return msg;
}
