import type { Envelope } from '../application/answers';
import type { BossBattleData } from '../bosses/record';
import type { Numeric } from '../views/server-values';

/** One quest, as the list and its result show it. */
export interface Quest {
  id: Numeric;
  name: string;
  /** Energy that it takes. */
  en: Numeric;
  cash_val: Numeric;
  /** With a plus sign in front. */
  xp: string;
  kills?: Numeric;
  /** How far the player has come with it, in percent. */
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
  /** The player hasn't enough of it: `need` more at `cost` coins each, or from the quest that `linkMessage` leads to. */
  is_short?: boolean;
  need?: Numeric;
  cost?: Numeric;
  upkeep?: Numeric;
  link?: string;
}

/** Stars for doing a quest again and again. */
export interface Mastery {
  /** Earned so far, out of three. */
  current_completes: Numeric;
  star_count: Numeric;
  /** The last attempt has earned one. */
  target_achieved: boolean;
  is_complete: boolean;
  img: string;
}

export interface Location {
  loc_id: Numeric;
  loc_name: string;
  loc_src: string;
  /** Why the player can't go there yet. */
  locked?: false | string;
  progress?: Numeric;
  /** Records of the bosses that wait there. */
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
  /** `intro` darkens all but the first quest. */
  location?: { loc_name: string; loc_img: string; intro?: boolean };
  raid?: { raid_keys_enabled?: boolean; has_turn_in?: boolean } & { [key in `key_${0 | 1 | 2 | 3}`]?: RaidKey };
  loc_data?: Journey;
  /** The player has just arrived. */
  travel?: boolean;
  /** One of the quests is what the player was looking for. */
  l_id?: Numeric;
  q_id?: Numeric;
}

/** The screen at the place of arrival, or the reason why the player stays. */
export interface TravelAnswer extends Partial<QuestList> {
  msg?: string;
}

/** An answer with nothing but the player's record means that the quest is done. */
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
  /** Whether a raid key was found. Missing where none can be. */
  raid_drop?: boolean;
  raid_info?: { count: Numeric; name: string };
  /** Allies may be asked for help. Anything but a no says so. */
  help_button?: unknown;
  alliance_assist?: AllyAssist | null;
  /** With a place for an ally: the player may look for one. */
  can_share_contract?: boolean;
}

interface AllyAssist {
  /** Who has helped. */
  squad_user?: Ally;
  /** 1 while there is a place for somebody. */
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
  /** What would help. */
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
    /** The location, and the screen that the player travels from. */
    [path: `do_location_new/${string}`]: TravelAnswer;
    [path: `do_quest/${string}`]: QuestAnswer;
    'do_ask_for_quest_help/': HelpRequestAnswer;
  }
}
