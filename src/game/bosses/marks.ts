// How ranks, progress and pay look, wherever a battle or a raid tells of them.
import { ZEPLanguage } from '../plugins';
import { type Amount, gainsOf } from '../shell';
import { type Numeric, numberIn } from '../views/server-values';

/** For what each kind of raid bounty is paid. */
export const BOUNTY_ICONS = { attack: 'icon-attack', heal: 'icon-health', kill: 'icon-skull' };

/** The colour of a `boss-medal`: only the best three have one. */
export const medalOf = (rank?: Numeric): string => ['', 'gold', 'silver', 'bronze'][numberIn(rank)] ?? '';

/** What is paid beside items, as far as there is any. */
export function payOf({ fp, sp, cash, xp }: Partial<Record<'fp' | 'sp' | 'cash' | 'xp', Numeric>>): Amount[] {
  return gainsOf(
    ['favor', fp, ZEPLanguage.fetch('global.credit')],
    ['skill', sp, ZEPLanguage.fetch('card.skill_point_plural')],
    ['coin', cash],
    ['other', xp, 'XP'],
  );
}

/** The player's way to a raid's reward: 99.96 percent read 100, but only all of it is full. */
export function participationIn(percent: Numeric | undefined): { percent: number; isFull: boolean } {
  const exact = numberIn(percent);
  return { percent: Math.round(exact * 10) / 10, isFull: exact === 100 };
}
