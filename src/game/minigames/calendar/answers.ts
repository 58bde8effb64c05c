import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { MinigameAnswer, MoveResponse, Timer } from '../answers';

export interface Door {
  /** Number of the door. It may only be unique together with `row`. */
  door: Numeric;
  row?: Numeric;
  open?: boolean | Numeric;
  /** Number of locks on the door. */
  target_locks?: Numeric;
}

export interface DoorsAnswer extends Envelope {
  doors?: Record<string, Door> | Door[] | null;
  /** Colours of the numbers on the doors, as six hex digits. */
  even_color?: string;
  even_border?: string;
  odd_color?: string;
  odd_border?: string;
  /** Pictures of closed doors. Without them, doors are plain wood. */
  door_imgs?: string[] | null;
  targets_left?: Numeric;
  total_targets?: Numeric;
  bg_src?: string;
  header_src?: string;
  start_ts?: Numeric;
  end_ts?: Numeric;
  game_timer?: Timer | null;
}

export interface DoorOpened extends MinigameAnswer {
  response?: DoorResponse;
}

export interface DoorResponse extends MoveResponse {
  payout?: { cash?: Numeric; xp?: Numeric } | null;
  /** Bonus for the last door. An empty list until then. */
  clear_payout?: never[] | ClearBonus | null;
  /** How many times the player has finished the calendar, and the maximum. */
  completed?: Numeric;
  max_plays?: Numeric;
}

export interface ClearBonus {
  cash?: Numeric;
  xp?: Numeric;
  items?: { simple_name: string; src: string }[] | null;
}

declare module '../../../framework/names' {
  interface Answers {
    [path: `get_calendar_doors/${string}`]: DoorsAnswer;
    [path: `do_minigame_shoot_target/${string}`]: DoorOpened;
  }
}
