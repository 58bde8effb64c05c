import type { EquipAnswer, VanityGroup, VanityItem } from '../../src/game/profiles/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { isWorn, takeOff, VANITY, type Vanity, type VanityKind, vanityOf, wear } from '../world/wardrobe';

/** The client's numbers for each kind. */
const TYPES: Record<VanityKind, number> = { border: 1, overlay: 2, badge: 3, avatar: 4 };

const seen = createStore((_player: Player) => new Set<Vanity>());
const unseen = (player: Player): Vanity[] => vanityOf(player).filter((vanity) => !seen(player).has(vanity));
export const hasNewVanity = (player: Player): boolean => unseen(player).length > 0;

/** Returns everything that the player can wear. Items are new when they are shown for the first time. */
export function showWardrobe(player: Player): Record<VanityGroup, VanityItem[]> {
  const newItems = unseen(player);
  const all = vanityOf(player);
  for (const vanity of newItems) seen(player).add(vanity);
  const group = (wanted: VanityKind) =>
    all.filter(({ kind }) => kind === wanted).map((vanity) => record(player, vanity, newItems.includes(vanity)));
  return { avatars: group('avatar'), badges: group('badge'), borders: group('border'), overlays: group('overlay') };
}

const record = (player: Player, vanity: Vanity, is_new = false): VanityItem => ({
  id: vanity.id,
  type: TYPES[vanity.kind],
  name: vanity.name,
  asset: vanity.asset,
  is_new,
  equipped: isWorn(player, vanity),
  show_char_image: vanity.kind === 'border' || vanity.kind === 'overlay',
});

const vanityWith = (id: string): Vanity | undefined => VANITY.find((vanity) => vanity.id === Number(id));

export const dressing = answers({
  'equip_vanity_item/:item': ({ player }, id): EquipAnswer => {
    const vanity = vanityWith(id);
    const off = wear(player, vanity);
    if (typeof off === 'string') return refusal(off);
    return { txn: true, updated_items: [vanity as Vanity, ...off].map((each) => record(player, each)) };
  },
  'unequip_vanity_item/:item': ({ player }, id): EquipAnswer => {
    const vanity = vanityWith(id);
    if (!vanity || !takeOff(player, vanity)) return refusal("You aren't wearing this.");
    return { txn: true, updated_items: [record(player, vanity)] };
  },
});
