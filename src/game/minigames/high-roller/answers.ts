import type { Envelope } from '../../application/answers';
import type { Flag, Numeric } from '../../views/server-values';
import type { Minigame, Timer } from '../answers';

/** What a card game has beside other games. */
export interface CardGame extends Minigame {
  first_game?: Flag;
  /** Wins that finish the game, and those still missing. */
  total_targets?: Numeric;
  targets_left?: Numeric;
  achievement?: CardAchievement | null;
}

/** The next one that hands count for. */
export interface CardAchievement {
  /** Below the pictures' folder. */
  image: string;
  text: string;
  completed: Numeric;
  count: Numeric;
}

export interface PlayingCard {
  /** The suit, from 1 to 4. */
  class: Numeric;
  /** The rank: "7", "K". */
  symbol: Numeric;
}

/** First the dealer's card, then the player's with what came of the hand. */
export interface HandAnswer extends Omit<Envelope, 'msg'> {
  txn?: Flag;
  /** Why no card was dealt. */
  msg?: { err?: string; msg?: string } | string;
  cards?: { dealer?: PlayingCard; player?: PlayingCard } | null;
  achievement?: CardAchievement | null;
  game_timer?: Timer | null;
  process?: { game_won?: Flag } | null;
  payout?: { response_array?: { cash?: Numeric; xp?: Numeric } | null } | null;
  /** This hand has finished the game. */
  complete?: { response_message?: ClearedTable | null } | null;
  data?: { chips?: Numeric; wins_earned?: Numeric; wins_required?: Numeric } | null;
}

export interface ClearedTable {
  cash?: Numeric;
  fps?: Numeric;
  xp?: Numeric;
  items?: { name: string; cdn_url?: string; src: string }[] | null;
}

/** The game begins anew, or the next one after it has ended. */
export interface ResetAnswer extends Envelope {
  minigame?: Partial<CardGame> | null;
  status?: Partial<CardGame> | null;
  game_timer?: Timer | null;
}

declare module '../../../framework/names' {
  interface Answers {
    'deal_card/': HandAnswer;
    'reset_minigame/': ResetAnswer;
  }
}
