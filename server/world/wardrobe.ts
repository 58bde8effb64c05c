import type { VanityData } from '../../src/game/models/player-record';
import { PICTURES } from '../hosts/addresses';
import { keep } from './index';
import { addToRecord, type Player } from './player';

/** How many of each are worn at once. */
const ROOM = { avatar: 1, badge: 5, border: 1, overlay: 1 };
export type VanityKind = keyof typeof ROOM;

export interface Vanity {
  id: number;
  kind: VanityKind;
  name: string;
  /** The address of its picture. */
  asset: string;
  /** Comes by itself with this level. All others are given by `giveVanity`. */
  level?: number;
  /** Sold for so many favor points. */
  cost?: number;
  /** A tap on the badge leads somewhere. */
  leads?: string;
}

const item = (id: number, kind: VanityKind, name: string, picture: string, more?: Partial<Vanity>): Vanity => ({
  id,
  kind,
  name,
  asset: `${PICTURES}${kind}s/${picture}.png`,
  ...more,
});

/** What changes how a player looks, and nothing else. */
export const VANITY = [
  item(1, 'avatar', 'Somebody in a Hurry', 'frost_hood', { level: 1 }),
  item(2, 'avatar', 'Your Better Side', 'gold_viking_head', { level: 1 }),
  item(3, 'avatar', 'Stranger from Afar', 'moss_woman_elf_face', { cost: 25 }),
  item(4, 'avatar', 'Uncle Below', 'ember_dwarf_face', { cost: 25 }),
  item(5, 'avatar', 'Winter Guest', 'frost_barbarian', { cost: 40 }),
  item(11, 'badge', 'First Winter', 'frost_snowflake', { level: 1 }),
  item(12, 'badge', 'Been to Kestervale', 'ember_castle', { leads: 'vanity-badge-sister-game' }),
  item(21, 'border', 'Glowing Coals', 'ember_ring', { level: 5 }),
];

const wardrobes = keep((_player: Player) => ({ given: new Set<Vanity>(), worn: new Set<Vanity>() }));

export const isWorn = (player: Player, vanity: Vanity): boolean => wardrobes(player).worn.has(vanity);

export const vanityOf = (player: Player): Vanity[] =>
  VANITY.filter((vanity) => wardrobes(player).given.has(vanity) || player.level >= (vanity.level ?? Infinity));

export function giveVanity(player: Player, id: number): void {
  const given = VANITY.find((vanity) => vanity.id === id);
  if (given) wardrobes(player).given.add(given);
}

/** Gives back what made way for it, or says why it can't be worn. */
export function wear(player: Player, vanity: Vanity | undefined): Vanity[] | string {
  if (!vanity || !vanityOf(player).includes(vanity)) return 'You would have to own it first.';
  const { worn } = wardrobes(player);
  worn.delete(vanity);
  const same = [...worn].filter(({ kind }) => kind === vanity.kind);
  const room = ROOM[vanity.kind];
  if (room > 1 && same.length >= room) return 'There is no room left for it. Take something off.';
  const off = same.slice(room - 1);
  for (const each of off) worn.delete(each);
  worn.add(vanity);
  return off;
}

export const takeOff = (player: Player, vanity: Vanity): boolean => wardrobes(player).worn.delete(vanity);

/** As profiles, header and fights draw it. */
export function lookOf(player: Player): VanityData {
  const worn = [...wardrobes(player).worn];
  const layer = (kind: VanityKind) =>
    worn.filter((each) => each.kind === kind).map(({ asset, leads }) => ({ asset, onclick_class: leads }));
  return {
    avatar: layer('avatar'),
    overlay: layer('overlay'),
    border: layer('border'),
    badge: layer('badge'),
    badge_limit: ROOM.badge,
  };
}

addToRecord((player) => ({ psrc: player.picture, vanity_data: lookOf(player) }));
