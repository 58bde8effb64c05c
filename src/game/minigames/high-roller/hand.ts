import { flagIn, isEmpty, isSameId, numberIn } from '../../views/server-values';
import type { CardGame, ClearedTable, HandAnswer } from './answers';

export type Call = 'higher' | 'lower';
export type Outcome = 'win' | 'lose' | 'draw';

/** Returns the result of a hand. Equal cards are a draw, even if the server says that the player has won. */
export function outcomeOf({ cards, process }: HandAnswer): Outcome {
  const { dealer, player } = cards ?? {};
  if (dealer && player && isSameId(dealer.symbol, player.symbol)) return 'draw';
  return flagIn(process?.game_won) ? 'win' : 'lose';
}

/** Returns the bonus for finishing the game. Until the last win the server may send an empty list. */
export function bonusIn({ complete }: HandAnswer): ClearedTable | undefined {
  const bonus = complete?.response_message;
  return isEmpty(bonus) ? undefined : bonus;
}

/** Returns the changes to the game's state after a hand. */
export function gameUpdateIn(answer: HandAnswer): Partial<CardGame> {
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

/** Returns whether the game is finished. It must then be reset before the next hand. */
export const isOver = ({ active, first_game }: CardGame): boolean =>
  flagIn(active) === false && flagIn(first_game) === false;

/** Most shields that fit in a row. If a game needs more wins, each shield stands for several. */
const MAX_SHIELDS = 10;

/** Returns the number of wins and the number of shields, `lit` of which are lit. */
export function progressOf({ total_targets, targets_left }: CardGame) {
  const total = numberIn(total_targets);
  const wins = Math.max(0, total - numberIn(targets_left ?? total));
  const count = Math.min(total, MAX_SHIELDS);
  return { wins, total, count, lit: total && Math.floor((count * wins) / total) };
}
