import type { RewardTier } from '../../src/game/event-battles/answers';
import { incomeOf } from '../world/money';
import type { Player } from '../world/player';
import type { War } from './clock';

/** As the rewards pages show it. */
type Tier = { [F in keyof RewardTier]: number };

/** The last tier is for everybody who comes later. */
const TIERS = {
  arena: [
    { rank: 1, fp: 12, cash: 10, xp: 100 },
    { rank: 2, fp: 8, cash: 8, xp: 75 },
    { rank: 3, fp: 5, cash: 6, xp: 60 },
    { rank: 8, cash: 4, xp: 40 },
    { rank: 50, cash: 2, xp: 20 },
  ],
  overall: [
    { rank: 1, fp: 10, cash: 12, xp: 100 },
    { rank: 2, fp: 6, cash: 9, xp: 75 },
    { rank: 3, fp: 4, cash: 6, xp: 50 },
    { rank: 50, cash: 3, xp: 25 },
  ],
  division: [
    { rank: 1, fp: 4, cash: 5, xp: 40 },
    { rank: 2, fp: 2, cash: 4, xp: 30 },
    { rank: 50, cash: 2, xp: 15 },
  ],
} satisfies Record<string, Tier[]>;
type Board = keyof typeof TIERS;

export const tiersOf = (board: Board): Tier[] => TIERS[board];

/** Who has no land yet is paid as if it brought so much. */
const LEAST_INCOME = 100;

export interface Pay {
  rank: number;
  xp: number;
  cash: number;
  /** Favor points. */
  offer: number;
}

/** What a rank is worth to this player now. */
export function payFor(player: Player, board: Board, rank: number): Pay {
  const tiers = tiersOf(board);
  const { fp = 0, cash, xp } = tiers.find((tier) => rank <= tier.rank) ?? (tiers.at(-1) as Tier);
  return {
    rank,
    xp: Math.ceil((xp * player.experienceNeeded) / 100),
    cash: cash * Math.max(incomeOf(player), LEAST_INCOME),
    offer: fp,
  };
}

/** Once, and in time. Says what is in the way, if anything is. */
export function claim({ payday }: War, claimant: { isPaid: boolean }): string | undefined {
  if (claimant.isPaid) return 'You have had your share.';
  if (payday <= 0) return 'You come too late. It was shared out among the ravens.';
  claimant.isPaid = true;
  return undefined;
}

export function pay(player: Player, { xp, cash, offer }: Pay): void {
  player.cash += cash;
  player.favorPoints += offer;
  player.gainExperience(xp);
}
