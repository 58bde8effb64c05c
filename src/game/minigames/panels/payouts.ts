import { type Amount, gainsOf, withPlainSpaces } from '../../shell';
import { listOf } from '../../views/server-values';
import type { HelpSection, Payout } from '../answers';

export const gainsOfPayout = ({ cash, xp, points }: Pick<Payout, 'cash' | 'xp' | 'points'>): Amount[] =>
  gainsOf(['coin', cash], ['other', xp, 'XP'], ['favor', points, 'FP']);

/** Returns the rows of a payout table, with the chance of each prize. */
export const payoutRows = (payouts: Payout[] | null | undefined) =>
  listOf(payouts).map((payout) => ({
    payout_percent: payout.payout_percent,
    gains: gainsOfPayout(payout),
    item: payout.item?.name,
  }));

/** Chapters of the help, in display order. */
const CHAPTERS = ['intro', 'clear_payout', 'single_payout', 'ammo', 'store', 'friend_help'] as const;

export type Help = Partial<Record<(typeof CHAPTERS)[number], HelpSection | null>>;

/** Returns the chapters that have a text. `more` is a second paragraph of the intro. */
export const chaptersOf = (help: Help | null | undefined, more?: HelpSection | null) =>
  CHAPTERS.flatMap((name) => {
    const { title, body } = help?.[name] ?? {};
    return title || body
      ? [
          {
            title: withPlainSpaces(title),
            body: withPlainSpaces(body),
            more: name === 'intro' && withPlainSpaces(more?.body),
          },
        ]
      : [];
  });
