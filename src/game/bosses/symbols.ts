// Icons, medals and amounts that battles and raids have in common.
import { ZEPLanguage } from '../plugins';
import { type Amount, gainsOf } from '../shell';
import { type Numeric, numberIn } from '../views/server-values';

/** Icon of each kind of raid bounty. */
export const BOUNTY_ICONS = { attack: 'icon-attack', heal: 'icon-health', kill: 'icon-skull' };

/** Returns the colour class of a `boss-medal`. Only the first three ranks have one. */
export const medalOf = (rank?: Numeric): string => ['', 'gold', 'silver', 'bronze'][numberIn(rank)] ?? '';

/** Returns the amounts of a reward, without its items. */
export function rewardAmounts({ fp, sp, cash, xp }: Partial<Record<'fp' | 'sp' | 'cash' | 'xp', Numeric>>): Amount[] {
  return gainsOf(
    ['favor', fp, ZEPLanguage.fetch('global.credit')],
    ['skill', sp, ZEPLanguage.fetch('card.skill_point_plural')],
    ['coin', cash],
    ['other', xp, 'XP'],
  );
}

/** Returns the progress towards a raid's reward. 99.96 is rounded to 100 percent, but doesn't count as full. */
export function participationOf(percent: Numeric | undefined): { percent: number; isFull: boolean } {
  const exact = numberIn(percent);
  return { percent: Math.round(exact * 10) / 10, isFull: exact === 100 };
}
