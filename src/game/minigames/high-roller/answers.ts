import type { Envelope } from '../../application/answers';
import type { Count, Flag } from '../../views/reading';
import type { Minigame, Timer } from '../answers';

/** What a card game has beside other games. */
export interface CardGame extends Minigame {
  first_game?: Flag;
  /** Wins that finish the game, and those still missing. */
  total_targets?: Count;
  targets_left?: Count;
  achievement?: CardAchievement | null;
}

/** The next one that hands count for. */
export interface CardAchievement {
  /** Below the pictures' folder. */
  image: string;
  text: string;
  completed: Count;
  count: Count;
}

export interface PlayingCard {
  /** The suit, from 1 to 4. */
  class: Count;
  /** The rank: "7", "K". */
  symbol: Count;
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
  payout?: { response_array?: { cash?: Count; xp?: Count } | null } | null;
  /** This hand has finished the game. */
  complete?: { response_message?: ClearedTable | null } | null;
  data?: { chips?: Count; wins_earned?: Count; wins_required?: Count } | null;
}

export interface ClearedTable {
  cash?: Count;
  fps?: Count;
  xp?: Count;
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
