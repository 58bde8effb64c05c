import { OrrinMobile } from '../../application';
import type { InlineCards } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { acceptedResult, type Item, namesOf, type Prize } from '../../shell';
import { flagIn, isEmpty, isTruthy, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { Opening, Treasure, Upgrade } from './answers';

/** The result of opening or upgrading a chest. */
export interface ChestCard {
  name: string;
  level: Numeric;
  is_upgradeable?: Numeric;
  treasures?: Treasure[];
  /** The upgraded chest. */
  upgraded?: { name: string; img: string };
  /** Favor points that the upgrade cost. Undefined if the upgrade was found in a chest. */
  cost?: Numeric;
  /** Contents of the crate that was in the chest. */
  crate?: InlineCards['crate_purchase_response'];
}

/** Returns undefined if the answer is incomplete, which would lead to an empty card. */
export function openedChestIn({
  chest_name,
  chest_level,
  is_upgradeable,
  chest_result,
}: Opening): ChestCard | undefined {
  if (!chest_name || !chest_result) return undefined;
  const chest = { name: chest_name, level: chest_level ?? 1, is_upgradeable };
  if (flagIn(chest_result.item_crate_payout)) return { ...chest, crate: chest_result };
  if (!chest_level) return undefined;
  const { special_payout } = chest_result;
  if (special_payout) return { ...chest, upgraded: special_payout.data };
  const treasures = treasuresIn(chest_result.rewards);
  return treasures && { ...chest, treasures };
}

export const upgradedChestIn = ({ result, data }: Upgrade, cost?: Numeric): ChestCard | undefined =>
  acceptedResult(result) &&
  data && { name: data.name, level: 1, is_upgradeable: data.is_upgradeable, upgraded: data, cost };

/** Returns undefined if there are no treasures or if one of them is incomplete. */
export function treasuresIn(rewards: Treasure[] | null | undefined): Treasure[] | undefined {
  const treasures = listOf(rewards);
  return treasures.length && treasures.every(({ data }) => data) ? treasures : undefined;
}

/** Converts a treasure for the face-down cards. */
export function prizeOf({ data, card_back }: Treasure): Prize {
  const { name, image, rarity, quantity = 1, en, fp, attack, defense } = data;
  const count = isTruthy(en)
    ? { note: `${OrrinMobile.commaSplitNumber(quantity)}` }
    : { qty: isTruthy(fp) ? undefined : quantity };
  return { src: image, name, rarity, back: card_back, ...(strengthOf(attack, defense) ?? count) };
}

/** Adds up treasures of the same name. */
export function totalsOf(treasures: Treasure[]): (Item & { rarity?: string })[] {
  const sums = new Map<string, { data: Treasure['data']; sum: number }>();
  for (const { data } of treasures) {
    const { sum } = sums.get(data.name) ?? { sum: 0 };
    sums.set(data.name, { data, sum: sum + numberIn(data.quantity ?? 1) });
  }
  return [...sums.values()].map(({ data, sum }) => {
    const { name, image, rarity, en, fp, attack, defense } = data;
    const strength = strengthOf(attack, defense);
    const isCounted = strength ? sum > 1 : !isTruthy(en) && !isTruthy(fp);
    return {
      src: image,
      name: isTruthy(en) ? `${OrrinMobile.commaSplitNumber(sum)} ${name}` : name,
      qty: isCounted ? sum : undefined,
      rarity,
      ...strength,
    };
  });
}

/** Returns the toast for players who have left the page before their chest was opened. */
export function toastTextOf({ name, treasures, crate }: ChestCard): string {
  const contents = treasures
    ? namesAndCountsOf(treasures)
    : crate
      ? namesOf(crate.payout)
      : `${ZEPLanguage.fetch('loot_chest.lvl')} 2`;
  return `${name}: ${contents}`;
}

/** Returns a text such as "35 Energy, 3x Rope". */
export const namesAndCountsOf = (treasures: Treasure[]): string =>
  totalsOf(treasures)
    .map(({ name, qty }) => (numberIn(qty) > 1 ? `${qty}x ${name}` : name))
    .join(', ');

/** Returns undefined for items that can't be equipped, which have neither attack nor defence. */
export const strengthOf = (att?: Numeric, def?: Numeric): Pick<Item, 'att' | 'def'> | undefined =>
  isEmpty(att) && !numberIn(def) ? undefined : { att, def };

/** Returns the variables of `chest_level_template`. Chests that can't be upgraded have only one star. */
export function levelVars(level: Numeric, isUpgradeable?: Numeric): object {
  const isUpgraded = Number(level) > 1;
  const second = isUpgraded || Number(isUpgradeable) > 0;
  return { level, stars: [{ earned: true }, ...(second ? [{ earned: isUpgraded }] : [])] };
}
