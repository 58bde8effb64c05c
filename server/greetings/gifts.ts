import type { Campaign, Package, Reward } from '../../src/game/cards/rewards/answers';
import type { SignInReward } from '../../src/game/cards/rewards/gifts';
import { PICTURES } from '../hosts/addresses';
import { ITEMS, type ItemId, itemRecord } from '../world/items';
import type { Player } from '../world/player';
import { table } from '../world/table';

// Gifts that greet players who have reached a certain level.

interface Gift {
  items?: ItemId[];
  stamina?: number;
  energy?: number;
  cash?: number;
  favorPoints?: number;
  lootChests?: number;
}

interface GiftCampaign {
  level: number;
  subtitle: string;
  /** Whether the player chooses one of the bundles instead of getting all. */
  picks?: true;
  bundles: Gift[];
}

/** Packages of which the player chooses one. */
export const PACKAGES: Partial<Record<string, Gift>> = table({
  warrior: { items: ['axe'], stamina: 5 },
  merchant: { cash: 2500, favorPoints: 2 },
  explorer: { energy: 10, lootChests: 1 },
});
export const PACKAGES_LEVEL = 2;

/** Campaigns by id. */
export const CAMPAIGNS: Partial<Record<string, GiftCampaign>> = table({
  301: {
    level: 3,
    subtitle: 'The harbour has heard of you. It would like you to stay.',
    bundles: [{ items: ['cloak'] }, { items: ['ring'] }, { items: ['feather'] }],
  },
  401: {
    level: 4,
    subtitle: 'Three sagas are sung of you. Choose the one that is true.',
    picks: true,
    bundles: [{ items: ['bow', 'archer', 'feather'] }, { items: ['rune'] }, { cash: 5000, energy: 10 }],
  },
});

/** Items for players who have finished the tutorial. */
export const FIRST_ITEMS: ItemId[] = ['axe', 'shield', 'boots'];

/** Presents the Favor Points with which all players start as a gift. Nothing is added to them. */
export const WELCOME: SignInReward = {
  reward_desc: 'Every saga begins with a little luck.',
  rewards: [{ name: '20 Favor Points', image: `${PICTURES}fp_coin_stack.png` }],
};

export function give(player: Player, gift: Gift): void {
  const { items = [], stamina = 0, energy = 0, cash = 0, favorPoints = 0, lootChests = 0 } = gift;
  for (const id of items) player.gainItem(id);
  player.stamina.add(stamina);
  player.energy.add(energy);
  player.cash += cash;
  player.favorPoints += favorPoints;
  player.lootChests += lootChests;
}

// --- answers

const quantity = (value?: number) => (value ? { value } : undefined);

export const asPackage = ({ items = [], stamina, energy, cash, favorPoints, lootChests }: Gift): Package => ({
  items: items.map((id) => {
    const { name, picture, attack, defence } = ITEMS[id];
    return { object: { name, image: `${picture}.png`, attack, defense: defence } };
  }),
  stamina: quantity(stamina),
  energy: quantity(energy),
  cash: quantity(cash),
  fp: quantity(favorPoints),
  loot_cases: lootChests
    ? [{ name: 'Longship Chest', image_path: `${PICTURES}inventory/locked_chest.png`, qty: lootChests }]
    : [],
});

const asRewards = ({ items = [], energy, cash }: Gift): Reward[] => [
  ...items.map((id) => {
    const { name, attack, defence } = ITEMS[id];
    const item_stats = { atk: attack, def: defence };
    const more_attdef_desc = `${attack} attack, ${defence} defence`;
    return { name, image: itemRecord(id).src, is_inventory: true, item_stats, more_attdef_desc };
  }),
  ...(cash ? [{ name: `${cash.toLocaleString('en')} Coins`, image: `${PICTURES}money_pack.png`, type: 'cash' }] : []),
  ...(energy ? [{ name: `${energy} Energy`, image: `${PICTURES}energy_pack.png`, type: 'energy' }] : []),
];

export const asBundles = (gifts: Gift[]) => ({
  all_inventory: gifts.every(({ items }) => items),
  has_multiple_rewards: gifts.length > 1,
  reward_bundles: gifts.map((gift, index) => ({ reward_id: index + 1, rewards: asRewards(gift) })),
});

export const asCampaign = (campaign_id: string, { subtitle, picks, bundles }: GiftCampaign): Campaign => ({
  campaign_id,
  c_type: picks ? 1 : 0,
  subtitle,
  can_collect: { result: true },
  ...asBundles(bundles),
});
