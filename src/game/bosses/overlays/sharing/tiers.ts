import { ZEPLanguage } from '../../../plugins';
import type { RaidParty, Tier } from '../../record';

interface ShareTier {
  tier: Tier;
  name: string;
  /** Places taken, of how many. */
  places: string;
}

const ABSENT = -1;

/** The places of a raid are kept for tiers of levels. Not every raid has all three. */
export function tiersOf({ info_tiers, tier: taken }: RaidParty, network: string | false): ShareTier[] {
  const table = info_tiers?.[network === 'fb' ? 'facebook' : 'myspace'];
  if (!table) return [];
  const [low, mid, high] = [table.low, table.mid, table.high].map(({ level }) => Number(level)) as Levels;
  const text = ZEPLanguage.fetch('share_panel.level');
  const names: Record<Tier, string | false> = {
    low: low !== ABSENT && `${text} 1 - ${low}`,
    mid: mid !== ABSENT && `${text} ${low === ABSENT ? 1 : low + 1} - ${high - 1}`,
    high: low === ABSENT && mid === ABSENT ? ZEPLanguage.fetch('share_panel.private') : `${text} ${high}+`,
  };
  return (['low', 'mid', 'high'] as const).flatMap((tier) => {
    const name = names[tier];
    return name ? { tier, name, places: `${taken?.[tier] ?? 0}/${table[tier].num}` } : [];
  });
}

type Levels = [low: number, mid: number, high: number];
