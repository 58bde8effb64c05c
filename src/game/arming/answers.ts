import type { Envelope, RoutedAnswer } from '../application/answers';
import type { Numeric } from '../views/server-values';

export interface OwnedItem {
  id: Numeric;
  name: string;
  src: string;
  att: Numeric;
  def: Numeric;
  /** How many of them. */
  count?: Numeric;
}

/** Its id is "0" while nothing lies in it. */
export interface Slot extends OwnedItem {
  /** "lock" while the slot is closed. */
  type?: string;
}

export interface Loadout {
  /** The player's own attack and defence, then with all that is armed. */
  att: Numeric;
  def: Numeric;
  t_att: Numeric;
  t_def: Numeric;
  /** Three weapons, then one warrior. */
  data: { i_data: Slot[] }[];
}

/** As requests name them. */
export type Kind = 'weapons' | 'soldier';

interface ArmAnswer extends Envelope {
  /** What is armed now. */
  arm?: Loadout;
}

export interface LoadoutAnswer extends Envelope {
  arming_array?: { arm?: Loadout };
  /** What the player owns of a kind. */
  arming_data?: { data?: OwnedItem[] };
}

declare module '../../framework/names' {
  interface Answers {
    /** The loadout in use counts from 0. */
    'load_arming/': RoutedAnswer & { loadout_in_use?: string };
    /** Takes the loadout into use. Then a kind of item, or "loadout". */
    [path: `toggle_loadout_and_get_arming_data/${string}`]: LoadoutAnswer;
    [path: `load_arming_data/${string}`]: Envelope & { data?: OwnedItem[] };
    /** The new item and the one that it replaces: "0" is none. */
    [path: `do_arm_item/${string}`]: ArmAnswer;
    /** What shall be strongest: attack, defense or overall. "overall/true" empties all slots. */
    [path: `auto_loadout/${string}`]: ArmAnswer;
  }
}
