import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { MinigameAnswer, MoveResponse, Timer } from '../answers';

export interface Door {
  /** Its id. The server knows it by the row, too. */
  door: Numeric;
  row?: Numeric;
  open?: boolean | Numeric;
  /** How many locks are on it. */
  target_locks?: Numeric;
}

export interface DoorsAnswer extends Envelope {
  doors?: Record<string, Door> | Door[] | null;
  /** Six hex digits each, for the numbers on the doors. */
  even_color?: string;
  even_border?: string;
  odd_color?: string;
  odd_border?: string;
  /** Plain wood without them. */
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
  /** An empty list until the last door is open. */
  clear_payout?: never[] | ClearBonus | null;
  /** How often the player has opened all doors, and how often they may. */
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
