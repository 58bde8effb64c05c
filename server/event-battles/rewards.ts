import type { RewardTier } from '../../src/game/event-battles/answers';
import { incomeOf } from '../world/money';
import type { Player } from '../world/player';
import type { War } from './clock';

/** A row of the rewards page. `cash` is in hours of income and `xp` in percent of a level. */
type Tier = { [F in keyof RewardTier]: number };

/** Rewards by rank. The last tier also covers all lower ranks. */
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

/** Hourly income that is assumed for players who earn less. */
const MIN_INCOME = 100;

export interface Pay {
  rank: number;
  xp: number;
  cash: number;
  /** Favor Points. */
  offer: number;
}

/** Returns the reward for a rank, which depends on the player's income and level. */
export function payFor(player: Player, board: Board, rank: number): Pay {
  const tiers = tiersOf(board);
  const { fp = 0, cash, xp } = tiers.find((tier) => rank <= tier.rank) ?? (tiers.at(-1) as Tier);
  return {
    rank,
    xp: Math.ceil((xp * player.experienceNeeded) / 100),
    cash: cash * Math.max(incomeOf(player), MIN_INCOME),
    offer: fp,
  };
}

/** Marks the reward as paid. Returns the reason if it can't be collected. */
export function claimReward({ secondsToCollect }: War, claimant: { isPaid: boolean }): string | undefined {
  if (claimant.isPaid) return "You've already collected this reward.";
  if (secondsToCollect <= 0) return 'Your reward has expired. The ravens took it.';
  claimant.isPaid = true;
  return undefined;
}

export function giveWarReward(player: Player, { xp, cash, offer }: Pay): void {
  player.cash += cash;
  player.favorPoints += offer;
  player.gainExperience(xp);
}
