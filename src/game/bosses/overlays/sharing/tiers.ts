import { ZEPLanguage } from '../../../plugins';
import type { RaidParty, Tier } from '../../record';

interface ShareTier {
  tier: Tier;
  name: string;
  /** Taken and available places, such as "3/10". */
  places: string;
}

const NO_TIER = -1;

/** Returns the tiers of player levels for which a raid has places. Not every raid has all three. */
export function tiersOf({ info_tiers, tier: takenPlaces }: RaidParty, network: string | false): ShareTier[] {
  const table = info_tiers?.[network === 'fb' ? 'facebook' : 'myspace'];
  if (!table) return [];
  const [low, mid, high] = [table.low, table.mid, table.high].map(({ level }) => Number(level)) as Levels;
  const text = ZEPLanguage.fetch('share_panel.level');
  const names: Record<Tier, string | false> = {
    low: low !== NO_TIER && `${text} 1 - ${low}`,
    mid: mid !== NO_TIER && `${text} ${low === NO_TIER ? 1 : low + 1} - ${high - 1}`,
    high: low === NO_TIER && mid === NO_TIER ? ZEPLanguage.fetch('share_panel.private') : `${text} ${high}+`,
  };
  return (['low', 'mid', 'high'] as const).flatMap((tier) => {
    const name = names[tier];
    return name ? { tier, name, places: `${takenPlaces?.[tier] ?? 0}/${table[tier].num}` } : [];
  });
}

type Levels = [low: number, mid: number, high: number];
