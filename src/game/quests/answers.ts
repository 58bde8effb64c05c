import type { Envelope } from '../application/answers';
import type { BossBattleData } from '../bosses/record';
import type { Numeric } from '../views/server-values';

/** A quest, as the server sends it for the list and for the result. */
export interface Quest {
  id: Numeric;
  name: string;
  /** Energy that the quest costs. */
  en: Numeric;
  cash_val: Numeric;
  /** Formatted with a plus sign, such as "+6 XP". */
  xp: string;
  kills?: Numeric;
  /** The player's progress in percent. */
  rate: Numeric;
  locked?: { msg: string };
  inv_in?: RequiredItem[];
  inv_out?: { name: string; src: string }[];
  ach?: Mastery;
}

export interface RequiredItem {
  id: Numeric;
  name: string;
  src: string;
  qty: Numeric;
  /**
   * Whether the player has too few of this item. They need `need` more, which cost `cost` coins each. If `link` begins
   * with "quests", the item can't be bought, but is found in the quest that the link names.
   */
  is_short?: boolean;
  need?: Numeric;
  cost?: Numeric;
  upkeep?: Numeric;
  link?: string;
}

/** Stars that the player earns by repeating a quest. */
export interface Mastery {
  /** Earned stars, and how many there are. Usually three. */
  current_completes: Numeric;
  star_count: Numeric;
  /** Whether the last attempt has earned a star. */
  target_achieved: boolean;
  is_complete: boolean;
  img: string;
}

export interface Location {
  loc_id: Numeric;
  loc_name: string;
  loc_src: string;
  /** Reason why the player can't travel there yet. */
  locked?: false | string;
  progress?: Numeric;
  /** Bosses of this location. */
  boss?: BossBattleData;
  single_boss?: BossBattleData;
}

export interface Journey {
  /** The id of the location where the player is. */
  current: Numeric;
  loc_name: string;
  loc_prog: Numeric;
  loc_complete: boolean;
  loc_item: Location[];
}

interface RaidKey {
  image: string;
  own: boolean;
}

export interface QuestList extends Envelope {
  quests: Quest[];
  /** With `intro`, everything but the first quest is darkened. */
  location?: { loc_name: string; loc_img: string; intro?: boolean };
  raid?: { raid_keys_enabled?: boolean; has_turn_in?: boolean } & { [key in `key_${0 | 1 | 2 | 3}`]?: RaidKey };
  loc_data?: Journey;
  /** Whether the player has just arrived. */
  travel?: boolean;
  /** Location and quest that the player was looking for, if any. The quest is highlighted. */
  l_id?: Numeric;
  q_id?: Numeric;
}

/** The screen of the new location, or the reason why the player can't travel there. */
export interface TravelAnswer extends Partial<QuestList> {
  msg?: string;
}

/** If the answer contains only the player's record, the quest has succeeded. */
export interface QuestAnswer extends Envelope {
  quests?: Quest[];
  quest_response?: QuestOutcome | QuestRefusal;
}

export interface QuestOutcome {
  txn: true;
  title?: string;
  cash?: string;
  xp?: string;
  kills?: Numeric;
  kills_remaining?: Numeric;
  /** Gamer points. */
  gps?: Numeric;
  inv_out?: Drop[] | null;
  /** Whether a raid key was found. Missing if the quest has none. */
  raid_drop?: boolean;
  raid_info?: { count: Numeric; name: string };
  /** Whether the player can ask allies for help. Any value except a no counts. */
  help_button?: unknown;
  alliance_assist?: AllyAssist | null;
  /** Whether the player can publish a contract to find an ally. */
  can_share_contract?: boolean;
}

interface AllyAssist {
  /** The ally who has helped. */
  squad_user?: Ally;
  /** 1 if an ally can still join. */
  space_avail?: Numeric;
}
export interface Ally {
  u_id: Numeric;
  name: string;
}

export interface Drop {
  name: string;
  src: string;
  qty: Numeric;
  att: Numeric;
  def: Numeric;
  own: Numeric;
}

export interface QuestRefusal {
  txn: false;
  msg?: string;
  /** Describes what the player lacks: energy, items or income. */
  act?: { data?: unknown; icon?: string; class?: string } | null;
}

export interface HelpRequestAnswer extends Envelope {
  response: { txn: boolean; msg: string; footer?: string };
}

declare module '../../framework/names' {
  interface Answers {
    load_quest: QuestList;
    'load_quest/': QuestList;
    [path: `load_quest/${string}`]: QuestList;
    [path: `do_location/${string}`]: QuestList;
    /** The path holds the new location, then the screen to open there. */
    [path: `do_location_new/${string}`]: TravelAnswer;
    [path: `do_quest/${string}`]: QuestAnswer;
    'do_ask_for_quest_help/': HelpRequestAnswer;
  }
}
