import { type Amount, gain } from '../../shell';
import { listOf, numberIn } from '../../views/reading';
import type { HelpSection, Payout } from '../answers';
import { plain } from './plain';

export function gainsOf({ cash, xp, points }: Pick<Payout, 'cash' | 'xp' | 'points'>): Amount[] {
  return [
    ...(numberIn(cash) ? [gain('coin', cash ?? 0)] : []),
    ...(numberIn(xp) ? [gain('other', xp ?? 0, 'XP')] : []),
    ...(numberIn(points) ? [gain('favor', points ?? 0, 'FP')] : []),
  ];
}

/** How often what is won. */
export const payoutRows = (payouts: Payout[] | null | undefined) =>
  listOf(payouts).map((payout) => ({
    payout_percent: payout.payout_percent,
    gains: gainsOf(payout),
    item: payout.item?.name,
  }));

/** Chapters of the help, in their order. */
const CHAPTERS = ['intro', 'clear_payout', 'single_payout', 'ammo', 'store', 'friend_help'] as const;

export type Help = Partial<Record<(typeof CHAPTERS)[number], HelpSection | null>>;

/** `more` goes on where the first one ends. */
export const chaptersOf = (help: Help | null | undefined, more?: HelpSection | null) =>
  CHAPTERS.flatMap((name) => {
    const { title, body } = help?.[name] ?? {};
    return title || body
      ? [{ title: plain(title), body: plain(body), more: name === 'intro' && plain(more?.body) }]
      : [];
  });
