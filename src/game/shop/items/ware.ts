import { OrrinMobile } from '../../application';
import { now, secondsFromNow } from '../../application/formatting/clock';
import { formatShort } from '../../application/formatting/number-formats';
import { readAmount } from '../../application/formatting/numbers';
import { InventoryModel } from '../../models';
import { ZEPLanguage } from '../../plugins';
import type { Amount } from '../../shell';
import { flagIn, isEmpty, isSameId, isTruthy, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { Price, ShopItem } from './answers';

/** The list of offers that a row stands in. The others are sold in numbers of the player's choice. */
export type Kind = 'time' | 'qty' | 'sale' | (string & {});

/** An item on the screen. `due` is when its offer ends. */
export type Ware = ShopItem & { due?: number };

/** Offers of a single item, which may have a tag of their own in place of a discount. */
const SINGLE: unknown[] = ['singleton', 'lmt_time_singleton'];

const NUMBERS = [1, 5, 10, 25, 50, 100];
const LOYALTY_NUMBERS = [1, 2, 3, 4, 5, 10, 20];

export const dueOf = ({ e_ts }: Pick<ShopItem, 'e_ts'>): number | undefined =>
  isEmpty(e_ts) ? undefined : secondsFromNow(e_ts);

/** Whether the item's time is limited. An item that isn't on offer can have an end date of 0, which means none. */
export const hasEnd = ({ e_ts }: Pick<ShopItem, 'e_ts'>, kind?: Kind): boolean => Boolean(kind) || numberIn(e_ts) > 0;

/** The record that the rows of an item show, and that purchases bring up to date. */
export const wareModel = (item: ShopItem): InventoryModel<Ware> =>
  new InventoryModel<Ware>({ ...item, due: dueOf(item) });

/** What the server says of them now. */
export function updateWares(wares: InventoryModel<Ware>[], items: ShopItem[] | undefined): void {
  for (const item of listOf(items)) {
    const ware = wares.find(({ id }) => isSameId(id, item.id));
    // An offer may have become a usual ware.
    ware?.unset('due', { silent: true }).set({ ...item, due: dueOf(item) });
  }
}

const isGone = (rem: ShopItem['rem']): boolean => rem !== undefined && rem !== null && numberIn(rem) <= 0;

/** Why nobody can buy it now, if so. Only a limited number can be sold out. */
export function closedBy(
  { locked, level, tier_name, rem, due }: Partial<Ware>,
  isLimited: boolean,
): string | undefined {
  const isLocked = flagIn(locked) ?? locked;
  if (isLocked && level) return `${ZEPLanguage.fetch('shop.unlocks_at_level')} ${level}`;
  if (isLocked && tier_name) return `${ZEPLanguage.fetch('shop.unlocks_at_tier')} ${tier_name}`;
  if (isLocked) return ZEPLanguage.fetch('shop.locked');
  if (isLimited && isGone(rem)) return ZEPLanguage.fetch('shop.sold_out');
  if (due !== undefined && due <= now()) return ZEPLanguage.fetch('shop.expired');
  return undefined;
}

const priceIn = (cost: ShopItem['cost']): Price =>
  typeof cost === 'object' ? (cost ?? {}) : { price_num: cost, icon: 'loyalty', name_short: 'LP' };

/** Offers are always paid in favor points, whether the server says so or not. */
export const costIn = (cost: ShopItem['cost'], kind?: Kind): ShopItem['cost'] =>
  kind && cost ? { ...priceIn(cost), icon: 'credit', name_short: ZEPLanguage.fetch('global.credit') } : cost;

/** What so many cost, in whatever currency. */
export function sumOf(cost: ShopItem['cost'], number: number): number {
  const { price, price_num = price } = priceIn(cost);
  return readAmount(price_num) * number;
}

export function priceOf(cost: ShopItem['cost'], number: number): Amount | undefined {
  if (cost === undefined || cost === null) return undefined;
  const { price, icon = 'cash', name_short } = priceIn(cost);
  const sum = sumOf(cost, number);
  // Its button may stand beside two others.
  const text = sum ? formatShort(sum, 1_000_000) : `${price ?? 0}`;
  // Gold is known by its icon.
  return { icon: `icon-${icon}`, text: icon === 'cash' || !name_short ? text : `${text} ${name_short}` };
}

/** What the row of an item shows when the player has chosen that number. */
export function wareVars(ware: Ware, kind: Kind | undefined, number: number): object {
  const { is_loyalty, own, cost, sell, upkeep, save, rem } = ware;
  const due = hasEnd(ware, kind) ? ware.due : undefined;
  const closed = closedBy({ ...ware, due }, kind === 'qty');
  const isLoyalty = flagIn(is_loyalty);
  const isOffer = Boolean(kind || isLoyalty);
  const numbers = isLoyalty ? LOYALTY_NUMBERS : kind ? [] : NUMBERS;
  const sells = isTruthy(sell) && !isOffer && !closed;
  const price = closed ? undefined : priceOf(costIn(cost, kind), number);
  return {
    ...ware,
    att: strength(ware.att),
    def: strength(ware.def),
    own: numberIn(own) && formatShort(own),
    upkeep: isOffer ? undefined : upkeep?.toString(),
    type_name: isOffer ? ware.type_name : undefined,
    discount: numberIn(save) > 0 ? `-${save}%` : SINGLE.includes(ware.lt_type) && ware.disc_tag,
    left: numberIn(rem) > 0 && rem,
    is_timed: due !== undefined && due > now(),
    closed,
    // What was found may be neither sold nor bought.
    numbers: sells || price ? numbers : [],
    sells,
    price,
  };
}

/** Without the words that may follow the number. */
export const strength = (value?: Numeric): string | undefined =>
  value === undefined || value === null ? undefined : OrrinMobile.commaSplitNumber(value).split(' ')[0];
