import { OrrinMobile } from '../../application';
import type { InlineCards } from '../../cards/table';
import { ZEPLanguage } from '../../plugins';
import { acceptedResult, type Item, namesOf, type Prize } from '../../shell';
import { flagIn, isEmpty, isTruthy, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { Opening, Treasure, Upgrade } from './answers';

/** What came of opening a chest, or of paying for its next level. */
export interface ChestCard {
  name: string;
  level: Numeric;
  is_upgradeable?: Numeric;
  treasures?: Treasure[];
  /** The chest itself, now that it is better. */
  upgraded?: { name: string; img: string };
  /** Favor points paid for that. */
  cost?: Numeric;
  /** What came out of the crate that was in it. */
  crate?: InlineCards['crate_purchase_response'];
}

/** Nothing, when the answer isn't whole: there would be an empty card. */
export function opened({ chest_name, chest_level, is_upgradeable, chest_result }: Opening): ChestCard | undefined {
  if (!chest_name || !chest_result) return undefined;
  const chest = { name: chest_name, level: chest_level ?? 1, is_upgradeable };
  if (flagIn(chest_result.item_crate_payout)) return { ...chest, crate: chest_result };
  if (!chest_level) return undefined;
  const { special_payout } = chest_result;
  if (special_payout) return { ...chest, upgraded: special_payout.data };
  const treasures = treasuresIn(chest_result.rewards);
  return treasures && { ...chest, treasures };
}

export const upgraded = ({ result, data }: Upgrade, cost?: Numeric): ChestCard | undefined =>
  acceptedResult(result) &&
  data && { name: data.name, level: 1, is_upgradeable: data.is_upgradeable, upgraded: data, cost };

/** All of them, or none. */
export function treasuresIn(rewards: Treasure[] | null | undefined): Treasure[] | undefined {
  const treasures = listOf(rewards);
  return treasures.length && treasures.every(({ data }) => data) ? treasures : undefined;
}

/** As a card to turn over. */
export function prizeOf({ data, card_back }: Treasure): Prize {
  const { name, image, rarity, quantity = 1, en, fp, attack, defense } = data;
  const count = isTruthy(en)
    ? { note: `${OrrinMobile.commaSplitNumber(quantity)}` }
    : { qty: isTruthy(fp) ? undefined : quantity };
  return { src: image, name, rarity, back: card_back, ...(strengthOf(attack, defense) ?? count) };
}

/** Each kind once, in the order of the cards, with how many there are on all of them. */
export function sumUp(treasures: Treasure[]): (Item & { rarity?: string })[] {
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

/** What came of a chest, for who has gone on meanwhile. */
export function newsOf({ name, treasures, crate }: ChestCard): string {
  const news = treasures
    ? inWords(treasures)
    : crate
      ? namesOf(crate.payout)
      : `${ZEPLanguage.fetch('loot_chest.lvl')} 2`;
  return `${name}: ${news}`;
}

/** "35 Energy, 3x Rope" */
export const inWords = (treasures: Treasure[]): string =>
  sumUp(treasures)
    .map(({ name, qty }) => (numberIn(qty) > 1 ? `${qty}x ${name}` : name))
    .join(', ');

/** Only what can be armed has it, and a shield has no attack. */
export const strengthOf = (att?: Numeric, def?: Numeric): Pick<Item, 'att' | 'def'> | undefined =>
  isEmpty(att) && !numberIn(def) ? undefined : { att, def };

/** What `{{> chest_level_template}}` draws. Only a chest that can have a second star has a place for it. */
export function levelOf(level: Numeric, isUpgradeable?: Numeric): object {
  const isUpgraded = Number(level) > 1;
  const second = isUpgraded || Number(isUpgradeable) > 0;
  return { level, stars: [{ earned: true }, ...(second ? [{ earned: isUpgraded }] : [])] };
}
