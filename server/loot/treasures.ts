import type { Treasure } from '../../src/game/loot/chests/answers';
import { PICTURES } from '../hosts/addresses';
import { armRecord, type ItemId } from '../world/items';
import type { Player } from '../world/player';

const ODDS = { common: 40, uncommon: 30, rare: 18, epic: 9, legendary: 3 };
type Rarity = keyof typeof ODDS;

interface Find {
  rarity: Rarity;
  treasure: Treasure['data'];
  give(player: Player): void;
}

const item = (id: ItemId, rarity: Rarity): Find => {
  const { name, src: image, att: attack, def: defense } = armRecord(id);
  return { rarity, treasure: { name, image, quantity: 1, attack, defense }, give: (player) => player.gainItem(id) };
};

const points = (rarity: Rarity, name: string, picture: string, quantity: number, give: Find['give']): Find => ({
  rarity,
  treasure: { name, image: `${PICTURES}${picture}.png`, quantity, en: true },
  give,
});

const FINDS: Find[] = [
  points('common', 'Energy', 'energy', 10, ({ energy }) => energy.add(10)),
  points('common', 'Stamina', 'stamina', 3, ({ stamina }) => stamina.add(3)),
  points('common', 'Coins', 'money_pack', 400, (player) => {
    player.cash += 400;
  }),
  points('uncommon', 'Coins', 'money_pack', 1200, (player) => {
    player.cash += 1200;
  }),
  points('uncommon', 'Land Parts', 'copper_planks', 1, (player) => {
    player.landParts += 1;
  }),
  points('rare', 'Energy', 'energy', 25, ({ energy }) => energy.add(25)),
  {
    rarity: 'rare',
    treasure: { name: '3 Favor Points', image: `${PICTURES}fp_coin_stack.png`, quantity: 1, fp: true },
    give: (player) => {
      player.favorPoints += 3;
    },
  },
  item('knife', 'uncommon'),
  item('goat', 'uncommon'),
  item('cloak', 'uncommon'),
  item('ring', 'rare'),
  item('tooth', 'rare'),
  item('bracers', 'epic'),
  item('amber', 'epic'),
  item('drum', 'legendary'),
  item('rune', 'legendary'),
];

/** Gives the player a random treasure and returns it. The odds belong to each rarity, however many treasures it has. */
export function drawTreasure(
  player: Player,
  isWanted: (treasure: Treasure['data'], rarity: Rarity) => boolean,
): Treasure {
  const finds = FINDS.filter(({ treasure, rarity }) => isWanted(treasure, rarity));
  const weights = finds.map(({ rarity }) => ODDS[rarity] / finds.filter((other) => other.rarity === rarity).length);
  let luck = Math.random() * weights.reduce((sum, weight) => sum + weight, 0);
  const drawn = weights.findIndex((weight) => {
    luck -= weight;
    return luck < 0;
  });
  const { rarity, treasure, give } = finds[drawn] as Find;
  give(player);
  return { data: { ...treasure, rarity } };
}

/** Description of what a chest can contain. */
export const POSSIBLE_FINDS = [
  'Energy, stamina or coins',
  'Land parts',
  'Items for your fights',
  'With luck, a legendary item',
];
