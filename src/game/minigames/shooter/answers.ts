import type { Envelope } from '../../application/answers';
import type { Flag, Numeric } from '../../views/server-values';
import type { HelpSection, Minigame, MoveResponse, Payout } from '../answers';

/** The shooter's own fields. The server sends the labels for its targets and its ammunition. */
export interface ShooterGame extends Minigame {
  location_name?: string;
  theme_name?: string;
  /** Selects the picture of the target. */
  container_theme_name?: string;
  /** Shots displayed in the clip, places in the clip, and further shots that don't fit in. */
  shots_to_show?: Numeric;
  max_shots_to_show?: Numeric;
  shots_to_hide?: Numeric;
  /** False once the game is over. */
  store_open?: Flag;
  can_start?: Flag;
  /** True until the player starts the game for the first time. */
  first_game?: Flag;
  rate?: Numeric;
  rate_text?: string;
  ammo_label?: string;
  ammo_label_upper?: string;
  action_label?: string;
  target_label_upper?: string;
  targets_left?: Numeric;
  total_targets?: Numeric;
}

interface Won {
  xp?: Numeric;
  cash?: Numeric;
}

interface Item {
  type?: string;
  name: string;
}

export interface ShotResponse extends Omit<MoveResponse, 'txn'> {
  /** Null if there is no message to show. */
  txn?: Flag | null;
  state?: { won_payout?: Flag; missed_payout?: Flag } | null;
  payout?: (Won & { fps?: Numeric; item?: Item | null }) | null;
  /** Bonus for hitting the last target. */
  clear_payout?: (Won & { points?: Numeric; items?: Item[] | null }) | never[] | null;
  /** Title of the bonus. */
  title?: string;
  /** True if the player has run out of shots. */
  buy_shots?: Flag;
  ammo_label_upper?: string;
}

export interface ShotAnswer extends Envelope {
  minigame?: Partial<ShooterGame> | null;
  response?: ShotResponse | null;
  generic_response?: { msg?: string; txn?: Flag } | null;
}

export interface HowToAnswer
  extends Envelope,
    Partial<
      Record<
        'intro' | 'intro2' | 'clear_payout' | 'single_payout' | 'ammo' | 'store' | 'friend_help',
        HelpSection | null
      >
    > {}

export interface PayoutList extends Envelope {
  clear_payout_title?: Flag | string;
  clear_payout?: (Won & { points?: Numeric; items?: Item[] | null })[] | null;
  single_payout_title?: Flag | string;
  single_payout?: Payout[] | null;
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `do_minigame_start/${string}`]: ShotAnswer;
    [path: `do_minigame_shoot/${string}`]: ShotAnswer;
    [path: `do_minigame_howtoplay/${string}`]: HowToAnswer;
    [path: `do_minigame_payoutlist_shooter/${string}`]: PayoutList;
  }
}
