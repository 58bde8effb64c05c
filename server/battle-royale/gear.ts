import type { BattleRoyaleItem } from '../../src/game/battle-royale/match/protocol';
import { ITEMS, type ItemId, itemRecord } from '../world/items';
import { pickRandom } from '../world/luck';

export type Kind = BattleRoyaleItem['type'];
type Quality = BattleRoyaleItem['quality'];

/** Items that players can find. */
const FINDS: Record<Kind, ItemId[]> = {
  weapon: ['knife', 'axe', 'bow', 'sword', 'flail', 'spear'],
  armor: ['boots', 'shield', 'helm', 'cloak', 'bracers'],
};

const STRENGTH: Record<Quality, number> = { 1: 0, 2: 3, 3: 7 };

/** Durability that an item loses with each hit, in percent. */
const WEAR: Record<Kind, number> = { weapon: 6, armor: 9 };

let last = 0;

export function createItem(kind: Kind, id: ItemId, quality: Quality = 1): BattleRoyaleItem {
  const { name, src: image } = itemRecord(id);
  const strength = (kind === 'weapon' ? ITEMS[id].attack : ITEMS[id].defence) + STRENGTH[quality];
  return { id: String(++last), type: kind, name, image, strength, quality, durabilityPercent: 100 };
}

export function createRandomItem(): BattleRoyaleItem {
  const kind: Kind = Math.random() < 0.5 ? 'weapon' : 'armor';
  const finds = FINDS[kind];
  const luck = Math.random();
  return createItem(kind, pickRandom(finds) as ItemId, luck < 0.5 ? 1 : luck < 0.85 ? 2 : 3);
}

/** Returns an item's strength. Worn-out items have none. */
export const strengthOf = (item: BattleRoyaleItem | null): number =>
  item && Number(item.durabilityPercent) > 0 ? Number(item.strength) : 0;

export function wearOut(item: BattleRoyaleItem | null): void {
  if (item) item.durabilityPercent = Math.max(0, Number(item.durabilityPercent) - WEAR[item.type]);
}
