import type {
  CrateInfo,
  CrateResult,
  CrateTier,
  NextCrates,
  OfferId,
  OpenedCrate,
} from '../../src/game/shop/crates/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import { payFavorPoints } from '../world/favor-points';
import { armRecord, ITEMS, type ItemId } from '../world/items';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { hasRoom, INVENTORY_FULL } from './items';

const RARITIES = {
  legendary: { title: 'Legendary', items: ['rune', 'drum'] },
  epic: { title: 'Epic', items: ['amber', 'bracers'] },
  rare: { title: 'Rare', items: ['ring', 'tooth', 'flail'] },
  uncommon: { title: 'Uncommon', items: ['cloak', 'feather', 'helm'] },
  common: { title: 'Common', items: ['knife', 'goat', 'rope', 'net'] },
} satisfies Record<string, { title: string; items: ItemId[] }>;
type Rarity = keyof typeof RARITIES;

interface Kind {
  name: string;
  picture: string;
  /** Chance of each rarity in percent. */
  chances: Partial<Record<Rarity, number>>;
  offers: [one: OfferId, three: OfferId];
}

const KINDS: Record<string, Kind> = {
  1: { name: 'Novice', picture: 'wooden_crate', chances: { rare: 10, uncommon: 30, common: 60 }, offers: [1, 4] },
  2: { name: 'Advanced', picture: 'steel_crate', chances: { epic: 10, rare: 35, uncommon: 55 }, offers: [2, 5] },
  3: { name: 'Master', picture: 'gold_crate', chances: { legendary: 15, epic: 25, rare: 60 }, offers: [3, 6] },
};
const COSTS: Record<OfferId, number> = { 1: 5, 2: 12, 3: 25, 4: 12, 5: 30, 6: 60 };
const PACK_SIZE = 3;
/** Number of opened crates that the history keeps. */
const MAX_HISTORY = 10;

export const crates = answers({
  'get_crate_list/': ({ player }) => ({
    ...costs(),
    crate_src_1: pictureOf('wooden_crate'),
    crate_src_2: pictureOf('steel_crate'),
    crate_src_3: pictureOf('gold_crate'),
    crate_src_3_3: pictureOf('gold_treasure_chest'),
    crate_history: historyOf(player),
  }),
  'get_crate_items/:tier/:crate': ({ player }, tier) => contents(player, tier),
  'buy_crate/:offer': ({ player }, offer) => buy(player, offer),
});

const opened = createStore((_player: Player): OpenedCrate[] => []);

/** Returns the history, latest crate first. The prefix keeps the order, which numeric keys would change. */
const historyOf = (player: Player) =>
  Object.fromEntries(opened(player).map((crate) => [`crate_${crate.crate_id}`, crate]));

const pictureOf = (name: string): string => `${PICTURES}shop/${name}.png`;
const costs = () => Object.fromEntries(Object.entries(COSTS).map(([offer, cost]) => [`${offer}_cost`, cost]));
const month = (): string => new Date().toLocaleString('en', { month: 'long', timeZone: 'UTC' });

function buy(player: Player, id: string): CrateResult & { crate_history?: Record<string, OpenedCrate> } {
  const kind = Object.values(KINDS).find(({ offers }) => offers.some((offer) => String(offer) === id));
  if (!kind) return refusal("This crate isn't for sale.");
  const offer = Number(id) as OfferId;
  const count = kind.offers[0] === offer ? 1 : PACK_SIZE;
  if (!hasRoom(player, count)) return refusal(INVENTORY_FULL);
  const paid = payFavorPoints(player, COSTS[offer]);
  if (!paid.txn) return refusal(paid.msg);
  const found = Array.from({ length: count }, () => drawItem(kind));
  for (const [, item] of found) player.gainItem(item);
  addToHistory(player, kind, found);
  return {
    txn_result: true,
    crate_month: month(),
    crate_name: kind.name,
    payout: found.map(([rarity, item]) => ({ ...record(item), rarity: RARITIES[rarity].title, class: rarity })),
    ...nextOf(kind),
    crate_history: historyOf(player),
  };
}

const refusal = (msg?: string): CrateResult => ({ txn_result: false, msg });

function drawItem({ chances }: Kind): [Rarity, ItemId] {
  let luck = Math.random() * 100;
  const rarities = Object.entries(chances) as [Rarity, number][];
  const [rarity] = rarities.find(([, chance]) => (luck -= chance) < 0) ?? (rarities[0] as [Rarity, number]);
  const { items } = RARITIES[rarity];
  return [rarity, pickRandom(items) as ItemId];
}

function addToHistory(player: Player, { name }: Kind, found: [Rarity, ItemId][]): void {
  const crates = opened(player);
  crates.unshift({
    crate_id: (Number(crates[0]?.crate_id) || 0) + 1,
    crate_name: `${month()} ${name} Crate`,
    open_date: new Date().toLocaleDateString('en', { day: 'numeric', month: 'long', timeZone: 'UTC' }),
    items: found.map(([rarity, item]) => {
      const { src, ...rest } = record(item);
      return { ...rest, img: `<img src="${src}">`, title: RARITIES[rarity].title };
    }),
  });
  crates.splice(MAX_HISTORY);
}

const record = (id: ItemId) => ({ ...armRecord(id), type: ITEMS[id].kind });

const nextOf = ({ offers: [one, three] }: Kind): NextCrates => ({
  crate_1_id: one,
  crate_1_cost: COSTS[one],
  crate_1_qty: 1,
  crate_2_id: three,
  crate_2_cost: COSTS[three],
  crate_2_qty: PACK_SIZE,
});

function contents({ items: owned }: Player, tier: string): CrateInfo {
  const kind = Object.hasOwn(KINDS, tier) && KINDS[tier];
  if (!kind) return { crate_title: '' };
  const { name, picture, chances } = kind;
  const tiers = (Object.entries(chances) as [Rarity, number][]).map(([rarity, chance]): CrateTier => {
    const { title, items } = RARITIES[rarity];
    return {
      class: rarity,
      title,
      sub_title: `${chance} in 100`,
      own_any: items.some((item) => owned[item]),
      items: items.map((item) => ({ ...record(item), owned: Boolean(owned[item]), own_qty: owned[item] ?? 0 })),
    };
  });
  const crate = { crate_title: name, crate_month: month(), crate_tier: name, crate_image_src: pictureOf(picture) };
  return { ...crate, tiers, ...nextOf(kind) };
}
