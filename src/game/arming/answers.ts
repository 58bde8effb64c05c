import type { Envelope, RoutedAnswer } from '../application/answers';
import type { Numeric } from '../views/server-values';

export interface OwnedItem {
  id: Numeric;
  name: string;
  src: string;
  att: Numeric;
  def: Numeric;
  /** Number of these items that the player owns. */
  count?: Numeric;
}

/** A slot of a loadout. The id is "0" while it is empty. */
export interface Slot extends OwnedItem {
  /** "lock" if the player hasn't unlocked the slot yet. */
  type?: string;
}

export interface Loadout {
  /** The player's own attack and defence. `t_att` and `t_def` are the totals with all equipped items. */
  att: Numeric;
  def: Numeric;
  t_att: Numeric;
  t_def: Numeric;
  /** Two groups of slots: three for weapons, then one for a warrior. */
  data: { i_data: Slot[] }[];
}

/** Types of items in requests. */
export type Kind = 'weapons' | 'soldier';

interface ArmAnswer extends Envelope {
  /** The loadout after the change. */
  arm?: Loadout;
}

export interface LoadoutAnswer extends Envelope {
  arming_array?: { arm?: Loadout };
  /** The player's items of the requested type. */
  arming_data?: { data?: OwnedItem[] };
}

declare module '../../framework/names' {
  interface Answers {
    /** `loadout_in_use` is an index that starts at 0. */
    'load_arming/': RoutedAnswer & { loadout_in_use?: string };
    /** Switches to a loadout. The variable part is its index, and a type of items or "loadout": "1/weapons". */
    [path: `toggle_loadout_and_get_arming_data/${string}`]: LoadoutAnswer;
    [path: `load_arming_data/${string}`]: Envelope & { data?: OwnedItem[] };
    /** The variable part is the new item and the one that it replaces: "12/7". "0" stands for none. */
    [path: `do_arm_item/${string}`]: ArmAnswer;
    /** Fills the slots for the strongest "attack", "defense" or "overall". "overall/true" empties them. */
    [path: `auto_loadout/${string}`]: ArmAnswer;
  }
}
