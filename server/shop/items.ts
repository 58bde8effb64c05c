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
import { LOYAL_NUMBERS, type LoyalWare, loyalWare, TIERS, tierOf } from './loyal-wares';
import { countSale, type Offer, offersFor } from './on-offer';

/** How many items the chest holds. */
const spaceOf = ({ level }: Player): number => 100 * (1 + Math.floor(level / 20));
export const NO_ROOM = 'Your chest is full. Sell some items first.';
const NUMBERS = [1, 5, 10, 25, 50, 100];
/** Beginners learn with it how to buy. It costs favor points. */
const GIFT: Offer = { id: 'sword', price: 5 };
/** Gold for each point of strength of what nobody buys with gold. */
const STRENGTH = 25;
const KINDS = { weapon: 'Weapon', soldier: 'Warrior' };
const NO_INCOME = 2;
const FINISHED = 'It is as good as it will ever be.';

export const items = answers({
  'load_inventory_new/': ({ player }) => inventory(player),
  'load_inventory_new/1': ({ player }) => inventory(player),
  'get_inventory_item_info/:item': ({ player }, item) => (isItem(item) ? strengthOf(player, item) : {}),
  'do_item_buy_new/:item/:number': ({ player }, item, number) => trade(player, item, number, buy),
  'do_item_remove/:item/:number': ({ player }, item, number) => trade(player, item, number, sell),
  'do_inventory_upgrade/:item': () => ({ response: refusal(FINISHED) }),
  'do_inventory_quick_upgrade/:item': () => ({ response: refusal(FINISHED) }),
});

const isItem = (id: string): id is ItemId => Object.hasOwn(ITEMS, id);
const ownedBy = ({ items }: Player, id: ItemId): number => items[id] ?? 0;
const offerOf = (player: Player, id: ItemId): Offer | undefined => offersFor(player).find((offer) => offer.id === id);
const isInLesson = ({ extraFields }: Player): boolean => extraFields.ftue_key?.startsWith('inventory_') ?? false;
const isGift = (player: Player, id: ItemId): boolean => id === GIFT.id && isInLesson(player) && !ownedBy(player, id);
const countOf = ({ items }: Player): number => Object.values(items).reduce((sum, count) => sum + count, 0);
export const hasRoom = (player: Player, count: number): boolean => countOf(player) + count <= spaceOf(player);

// --- the rules

type Result = NonNullable<TradeAnswer['response']>;

/** Whatever is refused costs nothing. */
function trade(player: Player, id: string, number: string, act: typeof buy): TradeAnswer {
  const numbers = act === buy && isItem(id) && loyalWare(id) ? LOYAL_NUMBERS : NUMBERS;
  const count = numbers.find((offered) => String(offered) === number);
  if (!isItem(id) || !count) return { response: refusal('The trader has never heard of that.') };
  const response = act(player, id, count);
  return { response: { ...response, id, own: ownedBy(player, id) }, stats: clanArms(player) };
}

function buy(player: Player, id: ItemId, count: number): Result {
  const { name, cost, level = 0, upkeep = 0 } = ITEMS[id];
  const offer = isGift(player, id) ? GIFT : offerOf(player, id);
  const loyal = loyalWare(id);
  if (!cost && !offer && !loyal) return refusal('Nobody sells that. Somebody drops it, though.');
  if (offer?.left !== undefined && offer.left < count) return refusal('That was the last one for today.');
  if (loyal && loyal.tier > tierOf(player)) return refusal(`That is for those of the tier ${TIERS[loyal.tier]?.name}.`);
  if (player.level < level) return refusal(`Come back at level ${level}.`);
  if (!hasRoom(player, count)) return refusal(NO_ROOM);
  if (upkeep && upkeepOf(player) + count * upkeep > incomeOf(player)) {
    return { ...refusal('Your land does not feed that many warriors.'), error_code: NO_INCOME };
  }
  const price = count * (offer?.price ?? loyal?.price ?? cost ?? 0);
  const paid = offer ? payFavorPoints(player, price) : pay(player, loyal ? 'loyaltyPoints' : 'cash', price);
  if (!paid.txn) {
    return { ...refusal('The trader wants to be paid first.'), ...paid, ...(loyal && { purchase_type: 'loyalty' }) };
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
    ...looks(player, id),
  };
}

function sell(player: Player, id: ItemId, count: number): Result {
  const { name } = ITEMS[id];
  const own = ownedBy(player, id);
  if (own < count) return refusal(`You have only ${own} of them.`);
  player.items[id] = own - count;
  const price = count * worthOf(ITEMS[id]);
  player.cash += price;
  return {
    txn: true,
    msg: `Sold: ${name}${times(count)} for ${price.toLocaleString('en')} gold`,
    image: itemRecord(id).src,
  };
}

/** Everything is taken back: a full chest would close the shop for good. */
const worthOf = ({ cost, attack, defence }: Item): number =>
  cost ? Math.floor(cost / 2) : STRENGTH * (attack + defence);

const times = (count: number): string => (count > 1 ? ` x${count}` : '');

// --- what it does for the player's strength

const sumOf = (arms: Arms, kind?: Item['kind']) =>
  itemsIn(arms)
    .map((id) => ITEMS[id])
    .filter((item) => !kind || item.kind === kind)
    .reduce((sum, { attack, defence }) => ({ att: sum.att + attack, def: sum.def + defence }), { att: 0, def: 0 });

/** The item goes to a free hand, or to that with the weakest item. */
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

const looks = (player: Player, id: ItemId) => ({ image: itemRecord(id).src, ...difference(player, id) });

function strengthOf(player: Player, id: ItemId): ItemInfo {
  const { attack: pers_att, defence: pers_def } = player;
  const armed = sumOf(armsOf(player));
  const { attack: att, defence: def } = ITEMS[id];
  const offer = offerOf(player, id);
  const loyal = loyalWare(id);
  const ware = offer ? itemOnOffer(player, offer) : loyal ? loyalRecord(player, loyal) : record(player, id);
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

// --- as the client draws it

/** What is sold, and what the player has found. A beginner's gift comes first. */
function inventory(player: Player): InventoryAnswer {
  const ids = (Object.keys(ITEMS) as ItemId[]).filter((id) => ITEMS[id].cost || ownedBy(player, id));
  const shown = isInLesson(player) ? [GIFT.id, ...ids.filter((id) => id !== GIFT.id)] : ids;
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
    ...(isGift(player, id) && {
      cost: points(GIFT.price),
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

export function loyalRecord(player: Player, { id, tier, price }: LoyalWare): ShopItem & { tier?: string } {
  const locked = tier > tierOf(player);
  return { ...record(player, id), is_loyalty: true, cost: price, locked, tier: TIERS[tier]?.name };
}

const points = (price_num: number): Price => ({ price_num, icon: 'credit', name_short: 'FP' });
const leftOf = (offer?: Offer) => (offer?.left === undefined ? {} : { rem: offer.left || (false as const) });

/** What the player's clan fights with. */
export function clanArms(player: Player): InventoryStats {
  const { allies, hired } = player;
  const [weapons, soldiers] = [slots(player, 'weapon'), slots(player, 'soldier')];
  return {
    user_item_count: countOf(player),
    max_items: spaceOf(player),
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
