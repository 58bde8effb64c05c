import type { Drop, DropTier, FightDrops } from '../../src/game/fights/drops/answers';
import { answers } from '../answers';
import { armRecord, type ItemId } from '../world/items';
import type { Player } from '../world/player';

interface Tier {
  /** Lowest level of the tier. */
  from: number;
  common: ItemId[];
  rare: ItemId;
}

/** Upper end of the last tier, for display. */
const MAX_LEVEL = 999;

/** Items that fights can bring. The level of the weaker fighter decides on the tier. */
export const TIERS: Tier[] = [
  { from: 1, common: ['knife', 'helm'], rare: 'goat' },
  { from: 10, common: ['feather', 'tooth'], rare: 'ring' },
  { from: 20, common: ['flail', 'cloak'], rare: 'amber' },
  { from: 30, common: ['bracers', 'drum'], rare: 'rune' },
];

export const tierAt = (level: number): Tier => TIERS.filter(({ from }) => from <= level).at(-1) as Tier;

/** Returns how many kinds of items can be found in fights, and how many of them the player owns. */
export function dropCounts({ items }: Player): { owned_drop: number; total_drop: number } {
  const drops = TIERS.flatMap(({ common, rare }) => [...common, rare]);
  return { owned_drop: drops.filter((item) => items[item]).length, total_drop: drops.length };
}

export const drops = answers({
  'get_fight_drops/': ({ player }) => list(player, ({ from }) => from <= player.level),
  'get_fight_drops/1': ({ player }) => list(player, () => true),
});

function list(player: Player, shows: (tier: Tier) => boolean): FightDrops {
  const { owned_drop: owned_counts, total_drop: total_counts } = dropCounts(player);
  return { owned_counts, total_counts, drops: TIERS.filter(shows).map((tier) => tierRecord(player, tier)) };
}

function tierRecord(player: Player, tier: Tier): DropTier {
  const { from, common, rare } = tier;
  const next = TIERS[TIERS.indexOf(tier) + 1];
  return {
    min_level: from,
    max_level: next ? next.from - 1 : MAX_LEVEL,
    owned_count: [...common, rare].filter((item) => player.items[item]).length,
    item_count: common.length + 1,
    current: tier === tierAt(player.level),
    has_rare: true,
    rare: [dropRecord(player, rare)],
    common: common.map((item) => dropRecord(player, item)),
  };
}

const dropRecord = ({ items }: Player, item: ItemId): Drop => ({
  ...armRecord(item),
  qty: items[item] ?? 0,
});
