import { OrrinMobile } from '../../application';
import { now, secondsFromNow } from '../../application/formatting/clock';
import { formatShort } from '../../application/formatting/number-formats';
import { readAmount } from '../../application/formatting/numbers';
import { InventoryModel } from '../../models';
import { ZEPLanguage } from '../../plugins';
import type { Amount } from '../../shell';
import { flagIn, isEmpty, isSameId, isTruthy, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { Price, ShopItem } from './answers';

/** The list of offers that a row belongs to. Offers are bought one at a time, other items also in larger quantities. */
export type OfferKind = 'time' | 'qty' | 'sale' | (string & {});

/** An item in a list of the shop. `due` is the time when its offer ends. */
export type Ware = ShopItem & { due?: number };

/** Types of offers that sell a single item. They may have a tag instead of a discount. */
const SINGLE_ITEM_OFFERS: unknown[] = ['singleton', 'lmt_time_singleton'];

const QUANTITIES = [1, 5, 10, 25, 50, 100];
const LOYALTY_QUANTITIES = [1, 2, 3, 4, 5, 10, 20];

export const dueOf = ({ e_ts }: Pick<ShopItem, 'e_ts'>): number | undefined =>
  isEmpty(e_ts) ? undefined : secondsFromNow(e_ts);

/** Tells whether the item is only available for a limited time. Outside of offers, an end time of 0 means none. */
export const hasEnd = ({ e_ts }: Pick<ShopItem, 'e_ts'>, kind?: OfferKind): boolean =>
  Boolean(kind) || numberIn(e_ts) > 0;

/** Creates the model behind an item's rows. Purchases update it. */
export const createWareModel = (item: ShopItem): InventoryModel<Ware> =>
  new InventoryModel<Ware>({ ...item, due: dueOf(item) });

/** Applies fresh records from the server to the items on the screen. */
export function updateWares(wares: InventoryModel<Ware>[], items: ShopItem[] | undefined): void {
  for (const item of listOf(items)) {
    const ware = wares.find(({ id }) => isSameId(id, item.id));
    // An offer that has ended may go on as a normal item, without an end time.
    ware?.unset('due', { silent: true }).set({ ...item, due: dueOf(item) });
  }
}

const isSoldOut = (rem: ShopItem['rem']): boolean => rem !== undefined && rem !== null && numberIn(rem) <= 0;

/** Returns the reason why an item can't be bought now, if there is one. Only items with a limited stock can sell out. */
export function unavailableReason(
  { locked, level, tier_name, rem, due }: Partial<Ware>,
  isLimited: boolean,
): string | undefined {
  const isLocked = flagIn(locked) ?? locked;
  if (isLocked && level) return `${ZEPLanguage.fetch('shop.unlocks_at_level')} ${level}`;
  if (isLocked && tier_name) return `${ZEPLanguage.fetch('shop.unlocks_at_tier')} ${tier_name}`;
  if (isLocked) return ZEPLanguage.fetch('shop.locked');
  if (isLimited && isSoldOut(rem)) return ZEPLanguage.fetch('shop.sold_out');
  if (due !== undefined && due <= now()) return ZEPLanguage.fetch('shop.expired');
  return undefined;
}

const priceRecordOf = (cost: ShopItem['cost']): Price =>
  typeof cost === 'object' ? (cost ?? {}) : { price_num: cost, icon: 'loyalty', name_short: 'LP' };

/** Returns the price of an item. Offers always cost favor points, even if the server doesn't name the currency. */
export const offerCostOf = (cost: ShopItem['cost'], kind?: OfferKind): ShopItem['cost'] =>
  kind && cost ? { ...priceRecordOf(cost), icon: 'credit', name_short: ZEPLanguage.fetch('global.credit') } : cost;

/** Returns the price of several items, in the item's own currency. */
export function totalCostOf(cost: ShopItem['cost'], quantity: number): number {
  const { price, price_num = price } = priceRecordOf(cost);
  return readAmount(price_num) * quantity;
}

export function priceOf(cost: ShopItem['cost'], quantity: number): Amount | undefined {
  if (cost === undefined || cost === null) return undefined;
  const { price, icon = 'cash', name_short } = priceRecordOf(cost);
  const sum = totalCostOf(cost, quantity);
  // Large sums are shortened because the button may share its row with two others.
  const text = sum ? formatShort(sum, 1_000_000) : `${price ?? 0}`;
  // Gold needs no name beside its icon.
  return { icon: `icon-${icon}`, text: icon === 'cash' || !name_short ? text : `${text} ${name_short}` };
}

/** Returns the template variables of an item's row for the chosen quantity. */
export function wareVars(ware: Ware, kind: OfferKind | undefined, quantity: number): object {
  const { is_loyalty, own, cost, sell, upkeep, save, rem } = ware;
  const due = hasEnd(ware, kind) ? ware.due : undefined;
  const closed = unavailableReason({ ...ware, due }, kind === 'qty');
  const isLoyalty = flagIn(is_loyalty);
  const isOffer = Boolean(kind || isLoyalty);
  const quantities = isLoyalty ? LOYALTY_QUANTITIES : kind ? [] : QUANTITIES;
  const sells = isTruthy(sell) && !isOffer && !closed;
  const price = closed ? undefined : priceOf(offerCostOf(cost, kind), quantity);
  return {
    ...ware,
    att: formatStrength(ware.att),
    def: formatStrength(ware.def),
    own: numberIn(own) && formatShort(own),
    upkeep: isOffer ? undefined : upkeep?.toString(),
    type_name: isOffer ? ware.type_name : undefined,
    discount: numberIn(save) > 0 ? `-${save}%` : SINGLE_ITEM_OFFERS.includes(ware.lt_type) && ware.disc_tag,
    left: numberIn(rem) > 0 && rem,
    is_timed: due !== undefined && due > now(),
    closed,
    // Items that can be neither sold nor bought need no choice of a quantity.
    quantities: sells || price ? quantities : [],
    sells,
    price,
  };
}

/** Formats an attack or defence value. Drops the text that may follow the number. */
export const formatStrength = (value?: Numeric): string | undefined =>
  value === undefined || value === null ? undefined : OrrinMobile.commaSplitNumber(value).split(' ')[0];
