import { PICTURES } from '../hosts/addresses';
import { ITEMS, type ItemId, itemRecord } from '../world/items';
import type { Player } from '../world/player';

export interface Reward {
  title: string;
  pictures: string[];
  item?: ItemId;
  /** Explanation that the player can open before collecting the reward. */
  info?: string;
  give(player: Player): void;
}

const picture = (name: string): string[] => [`${PICTURES}rewards/${name}.png`];

const coins = (count: number): Reward => ({
  title: `${count.toLocaleString('en')} Coins`,
  pictures: picture('two_coins'),
  give: (player) => void (player.cash += count),
});
const points = (count: number): Reward => ({
  title: `${count} FP`,
  pictures: picture('rune_stone_violet'),
  give: (player) => void (player.favorPoints += count),
});
const energy = (count: number): Reward => ({
  title: `${count} Energy`,
  pictures: picture('energy'),
  info: 'This is added to what you have, even above your maximum.',
  give: (player) => player.energy.add(count),
});
const stamina = (count: number): Reward => ({
  title: `${count} Stamina`,
  pictures: picture('stamina'),
  info: 'This is added to what you have, even above your maximum.',
  give: (player) => player.stamina.add(count),
});
const item = (id: ItemId): Reward => ({
  title: ITEMS[id].name,
  pictures: [itemRecord(id).src],
  item: id,
  give: (player) => player.gainItem(id),
});
const chest: Reward = {
  title: 'Loot Chest',
  pictures: picture('locked_chest_gold'),
  info: "You'll find it among your loot chests. Open it to see what's inside!",
  give: (player) => void (player.lootChests += 1),
};
const both = (one: Reward, other: Reward): Reward => ({
  title: `${one.title} and ${other.title}`,
  pictures: [...one.pictures, ...other.pictures],
  item: one.item ?? other.item,
  give(player) {
    one.give(player);
    other.give(player);
  },
});

export interface Tier {
  regular: Reward;
  premium: Reward;
}

/** Rewards from the first tier to the last. */
export const TIERS: Tier[] = [
  { regular: coins(250), premium: points(5) },
  { regular: energy(10), premium: item('feather') },
  { regular: energy(25), premium: chest },
  { regular: points(5), premium: item('amber') },
  { regular: coins(500), premium: stamina(5) },
  { regular: item('knife'), premium: both(coins(1000), energy(25)) },
  { regular: stamina(3), premium: chest },
  { regular: coins(750), premium: item('cloak') },
  { regular: chest, premium: points(10) },
  { regular: points(5), premium: item('flail') },
  { regular: energy(25), premium: coins(2500) },
  { regular: coins(1000), premium: chest },
  { regular: item('helm'), premium: both(item('ring'), stamina(5)) },
  { regular: stamina(5), premium: energy(50) },
  { regular: points(5), premium: item('bracers') },
  { regular: coins(1500), premium: chest },
  { regular: energy(50), premium: points(15) },
  { regular: chest, premium: item('drum') },
  { regular: coins(2500), premium: coins(5000) },
  { regular: item('tooth'), premium: both(item('rune'), points(25)) },
];
