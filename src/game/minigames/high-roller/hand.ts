import { flagIn, isEmpty, isSameId, numberIn } from '../../views/server-values';
import type { CardGame, ClearedTable, HandAnswer } from './answers';

export type Call = 'higher' | 'lower';
export type Outcome = 'win' | 'lose' | 'draw';

/** Equal cards are a draw, whatever else the answer says. */
export function outcomeOf({ cards, process }: HandAnswer): Outcome {
  const { dealer, player } = cards ?? {};
  if (dealer && player && isSameId(dealer.symbol, player.symbol)) return 'draw';
  return flagIn(process?.game_won) ? 'win' : 'lose';
}

/** For the last win. Until then it may be an empty list. */
export function bonusIn({ complete }: HandAnswer): ClearedTable | undefined {
  const bonus = complete?.response_message;
  return isEmpty(bonus) ? undefined : bonus;
}

/** What the game's record learns from a hand. */
export function newsIn(answer: HandAnswer): Partial<CardGame> {
  const { chips, wins_earned, wins_required } = answer.data ?? {};
  return {
    ...(!isEmpty(chips) && { num_shots: chips }),
    ...(!isEmpty(wins_required) && {
      total_targets: wins_required,
      targets_left: numberIn(wins_required) - numberIn(wins_earned),
    }),
    ...(bonusIn(answer) && { active: false, first_game: false }),
  };
}

/** A finished game offers no more cards until it begins anew. */
export const isOver = ({ active, first_game }: CardGame): boolean =>
  flagIn(active) === false && flagIn(first_game) === false;

/** More shields than these don't fit in a line: each then stands for several wins. */
const SHIELDS = 10;

/** The wins so far, and how many of how many shields are lit for them. */
export function progressOf({ total_targets, targets_left }: CardGame) {
  const total = numberIn(total_targets);
  const wins = Math.max(0, total - numberIn(targets_left ?? total));
  const count = Math.min(total, SHIELDS);
  return { wins, total, count, lit: total && Math.floor((count * wins) / total) };
}
