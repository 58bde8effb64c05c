import type { VanityData } from '../../src/game/models/player-record';
import { PICTURES } from '../hosts/addresses';
import { createStore } from './index';
import { addToRecord, type Player } from './player';

/** How many items of each kind a player can wear at once. */
const MAX_WORN = { avatar: 1, badge: 5, border: 1, overlay: 1 };
export type VanityKind = keyof typeof MAX_WORN;

export interface Vanity {
  id: number;
  kind: VanityKind;
  name: string;
  /** URL of the picture. */
  asset: string;
  /** Player level that unlocks the item. Items without one are given with `giveVanity`. */
  level?: number;
  /** Price in favor points, if the item is for sale. */
  cost?: number;
  /** CSS class for a badge that reacts to taps. */
  tapClass?: string;
}

const item = (id: number, kind: VanityKind, name: string, picture: string, more?: Partial<Vanity>): Vanity => ({
  id,
  kind,
  name,
  asset: `${PICTURES}${kind}s/${picture}.png`,
  ...more,
});

/** Items that only change how a player looks. */
export const VANITY = [
  item(1, 'avatar', 'Somebody in a Hurry', 'frost_hood', { level: 1 }),
  item(2, 'avatar', 'Your Better Side', 'gold_viking_head', { level: 1 }),
  item(3, 'avatar', 'Stranger from Afar', 'moss_woman_elf_face', { cost: 25 }),
  item(4, 'avatar', 'Uncle Below', 'ember_dwarf_face', { cost: 25 }),
  item(5, 'avatar', 'Winter Guest', 'frost_barbarian', { cost: 40 }),
  item(11, 'badge', 'First Winter', 'frost_snowflake', { level: 1 }),
  item(12, 'badge', 'Been to Kestervale', 'ember_castle', { tapClass: 'vanity-badge-sister-game' }),
  item(21, 'border', 'Glowing Coals', 'ember_ring', { level: 5 }),
];

const wardrobes = createStore((_player: Player) => ({ given: new Set<Vanity>(), worn: new Set<Vanity>() }));

export const isWorn = (player: Player, vanity: Vanity): boolean => wardrobes(player).worn.has(vanity);

export const vanityOf = (player: Player): Vanity[] =>
  VANITY.filter((vanity) => wardrobes(player).given.has(vanity) || player.level >= (vanity.level ?? Infinity));

export function giveVanity(player: Player, id: number): void {
  const given = VANITY.find((vanity) => vanity.id === id);
  if (given) wardrobes(player).given.add(given);
}

/** Puts an item on. Returns the items taken off to make room, or the reason why it can't be worn. */
export function wear(player: Player, vanity: Vanity | undefined): Vanity[] | string {
  if (!vanity || !vanityOf(player).includes(vanity)) return "You don't own this yet.";
  const { worn } = wardrobes(player);
  worn.delete(vanity);
  const same = [...worn].filter(({ kind }) => kind === vanity.kind);
  const room = MAX_WORN[vanity.kind];
  if (room > 1 && same.length >= room) return "You can't wear any more of these. Take one off first.";
  const off = same.slice(room - 1);
  for (const each of off) worn.delete(each);
  worn.add(vanity);
  return off;
}

export const takeOff = (player: Player, vanity: Vanity): boolean => wardrobes(player).worn.delete(vanity);

/** Returns what the player wears, for the client's profiles, header and fights. */
export function lookOf(player: Player): VanityData {
  const worn = [...wardrobes(player).worn];
  const layer = (kind: VanityKind) =>
    worn.filter((each) => each.kind === kind).map(({ asset, tapClass }) => ({ asset, onclick_class: tapClass }));
  return {
    avatar: layer('avatar'),
    overlay: layer('overlay'),
    border: layer('border'),
    badge: layer('badge'),
    badge_limit: MAX_WORN.badge,
  };
}

addToRecord((player) => ({ psrc: player.picture, vanity_data: lookOf(player) }));
