import type { Envelope } from '../../application/answers';
import type { Flag, Numeric } from '../../views/server-values';
import type { Minigame, Timer } from '../answers';

/** The card game's own fields. */
export interface CardGame extends Minigame {
  first_game?: Flag;
  /** Wins needed to finish the game, and wins still missing. */
  total_targets?: Numeric;
  targets_left?: Numeric;
  achievement?: CardAchievement | null;
}

/** The achievement that the player is working towards. */
export interface CardAchievement {
  /** Address of the picture, relative to the content network. */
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

/** The answer to a dealt card: first with the dealer's card, then with both cards and the result of the hand. */
export interface HandAnswer extends Omit<Envelope, 'msg'> {
  txn?: Flag;
  /** The reason if no card was dealt. */
  msg?: { err?: string; msg?: string } | string;
  cards?: { dealer?: PlayingCard; player?: PlayingCard } | null;
  achievement?: CardAchievement | null;
  game_timer?: Timer | null;
  process?: { game_won?: Flag } | null;
  payout?: { response_array?: { cash?: Numeric; xp?: Numeric } | null } | null;
  /** Set if this hand has finished the game. */
  complete?: { response_message?: ClearedTable | null } | null;
  data?: { chips?: Numeric; wins_earned?: Numeric; wins_required?: Numeric } | null;
}

export interface ClearedTable {
  cash?: Numeric;
  fps?: Numeric;
  xp?: Numeric;
  items?: { name: string; cdn_url?: string; src: string }[] | null;
}

/** The game after a reset. It may be a new one with another id, if the old one has ended. */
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
