import { PICTURES } from '../hosts/addresses';
import { payFavorPoints } from '../world/favor-points';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';
import { hallOf } from './halls';

/** By their numbers from 1. */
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
const FREE = 3;
const PRICE = 25;

const numbers = FLAGS.map((_name, index) => index + 1);
export const addressOf = (number: number): string => `${PICTURES}flags/${FLAGS[number - 1]}.png`;
export const numberOf = ({ flag }: Guild): number => numbers.find((number) => addressOf(number) === flag) ?? 0;

export const owns = (number: number, guild?: Guild): boolean =>
  numbers.includes(number) && (number <= FREE || (guild !== undefined && hallOf(guild).flags.has(number)));

/** The free ones and those that the guild has bought, or else all others. */
export const flagsOf = (guild?: Guild, isOwned = true): Record<string, string> =>
  Object.fromEntries(
    numbers.filter((number) => owns(number, guild) === isOwned).map((number) => [number, addressOf(number)]),
  );

/** Why not, or nothing. */
export function buyFlag(player: Player, guild: Guild, number: number): string | undefined {
  if (!numbers.includes(number)) return 'Nobody weaves that one.';
  if (owns(number, guild)) return 'It hangs in your hall already.';
  const { txn, msg } = payFavorPoints(player, PRICE);
  if (txn) hallOf(guild).flags.add(number);
  return msg;
}
