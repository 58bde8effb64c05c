import type {
  InventoryAnswer,
  InventoryStats,
  ItemInfo,
  Price,
  ShopItem,
  TradeAnswer,
} from '../../src/game/shop/items/answers';
import type { OfferedItem } from '../../src/game/shop/offers/answers';
import { answers } from '../answers';
import { finishStage } from '../tutorial';
import { clanSize } from '../world/allies';
import { type Arms, armsOf, isSlotOpen, itemsIn, SLOT_NAMES, SLOTS } from '../world/arms';
import { fromNow, now } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import { ITEMS, type Item, type ItemId, itemRecord } from '../world/items';
import { incomeOf, pay, upkeepOf } from '../world/money';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { LOYALTY_QUANTITIES, type LoyaltyItem, loyaltyItemOf, TIERS, tierOf } from './loyalty-items';
import { countSale, type Offer, offersFor } from './on-offer';

/** Returns the number of items that the player can own. */
const maxItemsOf = ({ level }: Player): number => 100 * (1 + Math.floor(level / 20));
export const INVENTORY_FULL = 'Your inventory is full. Sell some items first.';
const QUANTITIES = [1, 5, 10, 25, 50, 100];
/** Item that players buy during the tutorial, for Favor Points. */
const TUTORIAL_ITEM: Offer = { id: 'sword', price: 5 };
/** Selling price in coins for each point of strength, for items that have no price. */
const COINS_PER_STRENGTH = 25;
const KINDS = { weapon: 'Weapon', soldier: 'Warrior' };
const NO_INCOME = 2;
const FULLY_IMPROVED = "This item can't be improved any further.";

export const items = answers({
  'load_inventory_new/': ({ player }) => inventory(player),
  'load_inventory_new/1': ({ player }) => inventory(player),
  'get_inventory_item_info/:item': ({ player }, item) => (isItem(item) ? itemInfoOf(player, item) : {}),
  'do_item_buy_new/:item/:number': ({ player }, item, number) => trade(player, item, number, buy),
  'do_item_remove/:item/:number': ({ player }, item, number) => trade(player, item, number, sell),
  'do_inventory_upgrade/:item': () => ({ response: refusal(FULLY_IMPROVED) }),
  'do_inventory_quick_upgrade/:item': () => ({ response: refusal(FULLY_IMPROVED) }),
});

const isItem = (id: string): id is ItemId => Object.hasOwn(ITEMS, id);
const ownedBy = ({ items }: Player, id: ItemId): number => items[id] ?? 0;
const offerOf = (player: Player, id: ItemId): Offer | undefined => offersFor(player).find((offer) => offer.id === id);
const isInTutorial = ({ extraFields }: Player): boolean => extraFields.ftue_key?.startsWith('inventory_') ?? false;
const isTutorialItem = (player: Player, id: ItemId): boolean =>
  id === TUTORIAL_ITEM.id && isInTutorial(player) && !ownedBy(player, id);
const countOf = ({ items }: Player): number => Object.values(items).reduce((sum, count) => sum + count, 0);
export const hasRoom = (player: Player, count: number): boolean => countOf(player) + count <= maxItemsOf(player);

// --- the rules

type Result = NonNullable<TradeAnswer['response']>;

/** Buys or sells items. A refused trade costs nothing. */
function trade(player: Player, id: string, number: string, act: typeof buy): TradeAnswer {
  const numbers = act === buy && isItem(id) && loyaltyItemOf(id) ? LOYALTY_QUANTITIES : QUANTITIES;
  const count = numbers.find((offered) => String(offered) === number);
  if (!isItem(id) || !count) return { response: refusal("This item isn't for sale.") };
  const response = act(player, id, count);
  return { response: { ...response, id, own: ownedBy(player, id) }, stats: clanArms(player) };
}

function buy(player: Player, id: ItemId, count: number): Result {
  const { name, cost, level = 0, upkeep = 0 } = ITEMS[id];
  const offer = isTutorialItem(player, id) ? TUTORIAL_ITEM : offerOf(player, id);
  const loyal = loyaltyItemOf(id);
  if (!cost && !offer && !loyal) return refusal("You can't buy this item, but you can find it.");
  if (offer?.left !== undefined && offer.left < count) return refusal('This item is sold out for today.');
  if (loyal && loyal.tier > tierOf(player))
    return refusal(`You need the loyalty tier ${TIERS[loyal.tier]?.name} to buy this.`);
  if (player.level < level) return refusal(`Come back at level ${level}.`);
  if (!hasRoom(player, count)) return refusal(INVENTORY_FULL);
  if (upkeep && upkeepOf(player) + count * upkeep > incomeOf(player)) {
    return { ...refusal("Your land doesn't earn enough to keep that many warriors."), error_code: NO_INCOME };
  }
  const price = count * (offer?.price ?? loyal?.price ?? cost ?? 0);
  const paid = offer ? payFavorPoints(player, price) : pay(player, loyal ? 'loyaltyPoints' : 'cash', price);
  if (!paid.txn) {
    return { ...refusal("You can't afford this."), ...paid, ...(loyal && { purchase_type: 'loyalty' }) };
  }
  player.gainItem(id, count);
  if (offer) countSale(player, id, count);
  finishStage(player, 'inventory_gift');
  const msg = `Bought: ${name}${times(count)}`;
  return {
    txn: true,
    msg,
    cost: price,
    purchase_type: offer ? 'offer' : loyal ? 'loyalty' : 'cash',
    ...(loyal && { user_lp_available: player.loyaltyPoints }),
    ...leftOf(offerOf(player, id)),
    should_arm: true,
    ...previewOf(player, id),
  };
}

function sell(player: Player, id: ItemId, count: number): Result {
  const { name } = ITEMS[id];
  const own = ownedBy(player, id);
  if (own < count) return refusal(`You only have ${own} of these.`);
  player.items[id] = own - count;
  const price = count * sellingPriceOf(ITEMS[id]);
  player.cash += price;
  return {
    txn: true,
    msg: `Sold: ${name}${times(count)} for ${price.toLocaleString('en')} coins`,
    image: itemRecord(id).src,
  };
}

/** Returns the selling price. Every item can be sold, so that a full inventory never blocks the shop for good. */
const sellingPriceOf = ({ cost, attack, defence }: Item): number =>
  cost ? Math.floor(cost / 2) : COINS_PER_STRENGTH * (attack + defence);

const times = (count: number): string => (count > 1 ? ` x${count}` : '');

// --- comparing items

const sumOf = (arms: Arms, kind?: Item['kind']) =>
  itemsIn(arms)
    .map((id) => ITEMS[id])
    .filter((item) => !kind || item.kind === kind)
    .reduce((sum, { attack, defence }) => ({ att: sum.att + attack, def: sum.def + defence }), { att: 0, def: 0 });

/** Returns the player's arms with this item in a free slot, or in place of the weakest item. */
function armsWith(player: Player, id: ItemId): Arms {
  const arms = armsOf(player);
  if (itemsIn(arms).includes(id)) return arms;
  const worth = (held?: ItemId) => (held ? ITEMS[held].attack + ITEMS[held].defence : -1);
  const hands = SLOT_NAMES.filter((slot) => SLOTS[slot] === ITEMS[id].kind && isSlotOpen(slot, player));
  const [hand] = hands.sort((one, other) => worth(arms[one]) - worth(arms[other]));
  return hand ? { ...arms, [hand]: id } : arms;
}

export function difference(player: Player, id: ItemId, kind?: Item['kind']) {
  const before = sumOf(armsOf(player), kind);
  const after = sumOf(armsWith(player, id), kind);
  const [att_diff, def_diff] = [after.att - before.att, after.def - before.def];
  return { att_diff, def_diff, att_diff_neg: att_diff < 0, def_diff_neg: def_diff < 0 };
}

const previewOf = (player: Player, id: ItemId) => ({ image: itemRecord(id).src, ...difference(player, id) });

function itemInfoOf(player: Player, id: ItemId): ItemInfo {
  const { attack: pers_att, defence: pers_def } = player;
  const armed = sumOf(armsOf(player));
  const { attack: att, defence: def } = ITEMS[id];
  const offer = offerOf(player, id);
  const loyal = loyaltyItemOf(id);
  const ware = offer ? itemOnOffer(player, offer) : loyal ? loyaltyRecord(player, loyal) : record(player, id);
  return {
    item_stats: { ...ware, att, def, ...difference(player, id) },
    player_stats: {
      pers_att,
      pers_def,
      type_strength: (['weapon', 'soldier'] as const).map((type) => ({
        type,
        ...sumOf(armsOf(player), type),
        ...difference(player, id, type),
      })),
      total_att: pers_att + armed.att,
      total_def: pers_def + armed.def,
    },
  };
}

// --- answers

/** Lists items for sale and those that the player owns. In the tutorial, the first one is the item to buy. */
function inventory(player: Player): InventoryAnswer {
  const ids = (Object.keys(ITEMS) as ItemId[]).filter((id) => ITEMS[id].cost || ownedBy(player, id));
  const shown = isInTutorial(player) ? [TUTORIAL_ITEM.id, ...ids.filter((id) => id !== TUTORIAL_ITEM.id)] : ids;
  return { inventory: { items: shown.map((id) => ({ ...record(player, id), sell: true })) }, stats: clanArms(player) };
}

function record(player: Player, id: ItemId): ShopItem {
  const { kind, attack, defence, cost, level = 0, upkeep = 0 } = ITEMS[id];
  const gold = cost && { price: cost.toLocaleString('en'), price_num: cost, icon: 'cash', name_short: 'Coins' };
  return {
    ...itemRecord(id),
    type: kind,
    type_name: KINDS[kind],
    att: `${attack} Attack`,
    def: `${defence} Defense`,
    own: `${ownedBy(player, id)}`,
    upkeep: `${upkeep}`,
    ...(gold && { cost: gold }),
    ...(isTutorialItem(player, id) && {
      cost: points(TUTORIAL_ITEM.price),
      sale_type: 'sale',
    }),
    ...(player.level < level && { locked: true, level }),
  };
}

export function itemOnOffer(player: Player, offer: Offer): OfferedItem {
  const { id, price, ends, save } = offer;
  return {
    ...record(player, id),
    cost: points(price),
    ...(save !== undefined && { save }),
    ...(ends !== undefined && { e_ts: ends, exp: `Ends ${fromNow(now() + ends)}` }),
    ...leftOf(offer),
  };
}

export function loyaltyRecord(player: Player, { id, tier, price }: LoyaltyItem): ShopItem & { tier?: string } {
  const locked = tier > tierOf(player);
  return { ...record(player, id), is_loyalty: true, cost: price, locked, tier: TIERS[tier]?.name };
}

const points = (price_num: number): Price => ({ price_num, icon: 'credit', name_short: 'FP' });
const leftOf = (offer?: Offer) => (offer?.left === undefined ? {} : { rem: offer.left || (false as const) });

/** Returns the numbers of armed and unused items. */
export function clanArms(player: Player): InventoryStats {
  const { allies, hired } = player;
  const [weapons, soldiers] = [slots(player, 'weapon'), slots(player, 'soldier')];
  return {
    user_item_count: countOf(player),
    max_items: maxItemsOf(player),
    user_armed_count: weapons.armed + soldiers.armed,
    slot_count: SLOT_NAMES.length,
    total_generals: clanSize(player),
    friend_generals: allies.size,
    hired_generals: hired,
    weapon_count: weapons.armed,
    unused_weapons: weapons.unused,
    max_weapons: weapons.all,
    soldier_count: soldiers.armed,
    unused_soldiers: soldiers.unused,
    max_soldiers: soldiers.all,
  };
}

function slots(player: Player, kind: Item['kind']) {
  const ofKind = (ids: ItemId[]) => ids.filter((id) => ITEMS[id].kind === kind).length;
  const armed = ofKind(itemsIn(armsOf(player)));
  const owned = ofKind((Object.keys(ITEMS) as ItemId[]).filter((id) => ownedBy(player, id)));
  return { armed, unused: owned - armed, all: SLOT_NAMES.filter((slot) => SLOTS[slot] === kind).length };
}
