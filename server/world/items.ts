import { PICTURES } from '../hosts/addresses';

export interface Item {
  /** Players carry weapons. Soldiers, called warriors in the game, fight beside them. */
  kind: 'weapon' | 'soldier';
  name: string;
  /** File name of the picture, without ".png". */
  picture: string;
  /** Price in coins. Items without one are found, or sold for Favor Points or loyalty points. */
  cost?: number;
  attack: number;
  defence: number;
  /** Player level required to buy the item. */
  level?: number;
  /** Coins that a warrior costs per hour. */
  upkeep?: number;
}

const items = <Id extends string>(kind: Item['kind'], table: Record<Id, Omit<Item, 'kind'>>): Record<Id, Item> =>
  Object.fromEntries(Object.entries<object>(table).map(([id, item]) => [id, { kind, ...item }])) as Record<Id, Item>;

const WEAPONS = items('weapon', {
  net: { name: 'Net with Few Holes', picture: 'fishing_net', cost: 60, attack: 0, defence: 1 },
  rope: { name: 'Walrus-Hide Rope', picture: 'rope_coil', cost: 90, attack: 0, defence: 1 },
  shield: { name: 'Round Shield', picture: 'viking_shield', cost: 150, attack: 0, defence: 4 },
  axe: { name: 'Bearded Axe', picture: 'battle_axe', cost: 200, attack: 4, defence: 0 },
  boots: { name: 'Boots That Nearly Match', picture: 'fur_boot', cost: 240, attack: 0, defence: 3 },
  bow: { name: 'Yew Bow', picture: 'bow_arrow', cost: 380, attack: 6, defence: 0 },
  lantern: { name: 'Whale-Oil Lantern', picture: 'lantern', cost: 450, attack: 1, defence: 3 },
  horn: { name: 'Borrowed Drinking Horn', picture: 'beer_horn', cost: 700, attack: 1, defence: 1 },
  spear: { name: 'Ash Spear', picture: 'spear_hook', cost: 900, attack: 9, defence: 1 },

  sword: { name: 'Sword with a Name', picture: 'steel_broadsword', attack: 5, defence: 2 },
  goat: { name: "Somebody's Goat", picture: 'goat', attack: 2, defence: 1 },
  cloak: { name: 'Wolf Cloak', picture: 'cloak', attack: 1, defence: 6 },
  feather: { name: 'Raven Feather', picture: 'feather', attack: 3, defence: 3 },
  ring: { name: 'Silver Arm Ring', picture: 'ring', attack: 2, defence: 5 },
  amber: { name: 'Amber with a Wasp in It', picture: 'amber_mosquito', attack: 5, defence: 5 },
  rune: { name: 'Rune Stone, Half Legible', picture: 'rune_stone', attack: 8, defence: 8 },

  knife: { name: 'Dinner Knife', picture: 'bone_knife', attack: 3, defence: 0 },
  helm: { name: 'Helmet with a Past', picture: 'cracked_helm', attack: 0, defence: 5 },
  tooth: { name: 'Tooth, Slightly Used', picture: 'tooth', attack: 4, defence: 4 },
  flail: { name: 'Barn Flail', picture: 'flail', attack: 7, defence: 0 },
  bracers: { name: 'Bracers, Both Left', picture: 'bracers', attack: 1, defence: 8 },
  drum: { name: 'Drum That Carries', picture: 'drum', attack: 9, defence: 6 },

  scale: { name: 'Scale That Still Swims', picture: 'violet_curled_tentacle', attack: 6, defence: 8 },
  paw: { name: "Somebody Else's Lucky Paw", picture: 'paw', attack: 9, defence: 6 },
  purse: { name: 'Troll Purse, Mostly Teeth', picture: 'swap_bag', attack: 8, defence: 10 },
  snowball: { name: 'Snowball with a Grudge', picture: 'frost_ice_bolt', attack: 14, defence: 7 },
  arm: { name: 'Arm Number Eight', picture: 'kraken_tentacle', attack: 13, defence: 11 },
  doorknob: { name: "Hel's Other Doorknob", picture: 'door_handle', attack: 12, defence: 16 },
  icicle: { name: 'Icicle from the First Winter', picture: 'frost_spear', attack: 17, defence: 9 },
  spark: { name: 'Last Spark of Something Large', picture: 'fire_gem', attack: 18, defence: 14 },
});

const SOLDIERS = items('soldier', {
  cousin: { name: 'Cousin with an Oar', picture: 'paddles', cost: 500, attack: 3, defence: 2, upkeep: 5 },
  archer: { name: 'Short-Sighted Archer', picture: 'archer', cost: 900, attack: 6, defence: 1, upkeep: 10 },
  maiden: {
    name: 'Shield Maiden on Leave',
    picture: 'shield_bash',
    cost: 1600,
    level: 5,
    attack: 4,
    defence: 9,
    upkeep: 20,
  },
  berserk: {
    name: 'Retired Berserker',
    picture: 'barbarian',
    cost: 3200,
    level: 10,
    attack: 14,
    defence: 3,
    upkeep: 40,
  },
});

/** Items that any player can get. */
export const COMMON_ITEMS = { ...WEAPONS, ...SOLDIERS };
export type ItemId = keyof typeof COMMON_ITEMS;

const FORMER_OWNERS = ['Bork', 'Egil', 'Finna', 'Hallgerd', 'Kol', 'Thorbjorg'];

/** Items such as "Bork's Round Shield", which only veterans start with. Nobody can buy or find them. */
const HEIRLOOMS = Object.fromEntries(
  Object.entries<Item>(COMMON_ITEMS).flatMap(([id, { kind, name, picture, attack, defence }]) =>
    FORMER_OWNERS.map((owner, index): [string, Item] => [
      `${id}_${index}`,
      { kind, name: `${owner}'s ${name}`, picture, attack: attack + 11 * index, defence },
    ]),
  ),
);

export const ITEMS: Record<ItemId, Item> = { ...COMMON_ITEMS, ...HEIRLOOMS };

/** Returns an item's record for the client. */
export const itemRecord = (id: ItemId) => ({
  id,
  name: ITEMS[id].name,
  src: `${PICTURES}inventory/${ITEMS[id].picture}.png`,
});

/** Returns an item's record with its attack and defence. */
export const armRecord = (id: ItemId) => ({ ...itemRecord(id), att: ITEMS[id].attack, def: ITEMS[id].defence });
