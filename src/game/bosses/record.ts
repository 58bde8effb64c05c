import { type Flag, flagIn, isSameId, type Numeric, numberIn } from '../views/server-values';

/**
 * State of a battle for the player:
 *
 * - "start": the owner hasn't started it yet
 * - "attack": it is running
 * - "timeout": the player has to wait before attacking a world boss again
 * - "failed": the time has run out
 * - "collect": it is won, and the reward can be collected
 * - "locked": it is won, and the reward was collected
 * - "disabled", "world": this player can't fight the boss
 */
export type BossAction = 'start' | 'attack' | 'timeout' | 'failed' | 'collect' | 'locked' | 'disabled' | 'world';

export type Tier = 'low' | 'mid' | 'high';
export type AttackKind = 'normal' | 'power';

/** A battle, as the server sends it for all screens. Missing fields are false or empty. */
export interface BossBattleData {
  id: Numeric;
  /** Owner and start of the battle. Together with the boss's `id` they identify it. */
  u_id?: Numeric;
  s_ts?: Numeric;
  /** Unknown types are treated like "coop". */
  type?: 'coop' | 'single' | 'world' | 'raid';
  action?: BossAction;
  is_owner?: Flag;
  owner?: string;
  is_faction_raid_boss?: boolean;
  /** Whether the player has shared the rewards. */
  has_shared?: boolean;

  name: string;
  lvl?: string;
  src?: string;
  /** Pictures of the boss: alive, and dead or locked. */
  src_lg?: string;
  dsrc_lg?: string;
  att?: Numeric;
  def?: Numeric;
  theme?: string;
  theme_lang?: ThemeTexts;
  unlocked?: boolean;

  /** `rate` is the remaining health in percent. */
  health?: { hp: Numeric; max: Numeric; rate: Numeric };
  /** Seconds until the battle is lost, and until a world boss may be attacked again. */
  timer?: { time?: Numeric; next_time?: Numeric };
  /** The same times, formatted by the server. */
  ts?: string;
  next_ts?: string;
  /** Time that it took to kill the boss. */
  ttd?: string;
  locked?: (Requirement | 'Boss Locked')[] | false | 0;
  rate?: Numeric;
  rate_limit?: Numeric;

  /** Highest amounts for one attack, and those chosen last. */
  stamina?: { normal: Numeric; power: Numeric; last_normal?: Numeric | false; last_power?: Numeric | false };
  power?: { name: string; image: string };
  energy?: { min_heal_value: Numeric; max_heal_value: Numeric; last_heal?: Numeric | false };
  attack_heal_combo_enabled?: boolean;
  attack_heal_combo_layout?: boolean;
  attack_heal_combo?: HealAndAttack;

  raid_object?: RaidParty;
  /** Present if players need enough actions to get a reward. The value is ignored. */
  reward_chance?: unknown;
  total_actions?: Numeric;
  min_actions_percent_progress?: Numeric;

  contrib?: Contribution;
  /** A helper's progress towards the reward for the kill. */
  hlp_req?: { percent: Numeric; complete: boolean };
  /** Limit for the damage of each helper, and the range in which the owner can set it. */
  hlp_dmg?: { current_helper_dmg: Numeric; min_helper_dmg: Numeric; max_helper_dmg: Numeric };
  help?: { url: string; titl: string | null; cap: string | null; img: string | null; desc: string | null };
  /** Whether everybody may join. */
  pub?: boolean;
  /** Link to the battle for the chat. */
  link?: string;
  l_board?: Participant[];
  l_board_imgs?: Record<string, string>;

  // --- set by the client
  /** Position in the server's list. */
  join?: number;
}

/** Texts and pictures of a themed boss. They replace the default ones. */
interface ThemeTexts {
  boss_title_string?: string;
  boss_health_icon?: string;
  party_health_string?: string;
  party_health_icon?: string;
  heal_string?: string;
  attack_heal_string?: string;
  attack_string?: string;
  power_attack_string?: string;
  normal_attack_img?: string;
  power_attack_img?: string;
  done_img?: string;
  dmg_tot?: string;
  dmg_num?: string;
  leader_dmg?: string;
  leader_heal?: string;
  dmg_abbr?: string;
  heal_abbr?: string;
}

/** Something that the player needs before they can fight a boss. */
export interface Requirement {
  title: string;
  subtitle: string;
  category: string;
  path?: string;
  alt_path?: string;
  location_id?: Numeric;
  quest_id?: Numeric;
  /** Location of a missing key. */
  zone?: Numeric;
}

export interface HealAndAttack {
  /** Smallest amount, and also the step. */
  min_value: Numeric;
  max_st_value: Numeric;
  max_en_value: Numeric;
  /** Energy for each point of stamina. */
  en_stam_ratio: Numeric;
  ratio_one_to_one?: boolean;
  last_amounts?: { stamina: Numeric; energy: Numeric };
}

/** The players who fight a raid boss together. */
export interface RaidParty {
  _id: Numeric;
  boss_id: Numeric;
  user_id: Numeric;
  start_ts: Numeric;
  owner_alias: string;
  /** Current and highest health of the party. */
  defense: Numeric;
  max_defense: Numeric;
  num_helpers: Numeric;
  dead?: boolean | Numeric;
  /** Taken places in each tier of player levels. */
  tier?: Record<Tier, Numeric>;
  /** The tiers for players on Facebook, and for all others. */
  info_tiers?: Record<'facebook' | 'myspace', Record<Tier, { level: Numeric; num: Numeric }>>;
  invites?: Record<Tier, string>;
}

export interface Contribution {
  dmg?: Numeric;
  cash?: Numeric;
  xp?: Numeric;
  inv?: { src: string; name: string }[];
  is_epic?: boolean;
}

/** Returns whether the player contributed to the kill. Just after a payout the amounts may be formatted texts. */
export const hasContributed = ({ contrib }: Pick<BossBattleData, 'contrib'>): boolean =>
  !contrib || [contrib.dmg, contrib.cash, contrib.xp].some((amount = 0) => Number(amount) !== 0);

export interface Participant {
  u_id: Numeric;
  name: string;
  dam: Numeric;
  num_att: Numeric;
  heal?: Numeric;
}

/** Returns whether the battle belongs to another player. Battles without `is_owner` don't. */
export const belongsToOther = ({ is_owner }: Pick<BossBattleData, 'is_owner'>): boolean =>
  is_owner !== undefined && !flagIn(is_owner);

export const themeOf = ({ theme_lang }: Pick<BossBattleData, 'theme_lang'>): ThemeTexts => theme_lang ?? {};

/** Returns whether there is a time to show: one to count down, or one that the server has written out. */
export const hasClock = ({ timer, ts }: Pick<BossBattleData, 'timer' | 'ts'>): boolean =>
  numberIn(timer?.time) > 0 || Boolean(ts);

type BattleId = Pick<BossBattleData, 'id' | 'u_id' | 's_ts'>;

/** Identifies a boss in paths for actions. World bosses have the owner 0. */
export const bossPath = ({ id, u_id }: BattleId): string => `${id}/${u_id || 0}`;

/** Identifies a battle in paths for actions. */
export const battlePath = (battle: BattleId): string => `${bossPath(battle)}/${battle.s_ts}`;

/** Returns the path that loads a battle. Raids that are over have a path of their own. */
export const viewPath = ({ raid_object: raid, ...boss }: BossBattleData) =>
  flagIn(raid?.dead)
    ? (`do_view_collect_raid/${raid?.boss_id}/${raid?.user_id}/${raid?.start_ts}/${raid?._id}` as const)
    : (`do_load_boss_new/${battlePath(boss)}` as const);

/** Identifies a boss in links and in paths that load information. Here the owner comes first. */
export const ownerPath = ({ id, u_id }: BattleId): string => `${u_id || 0}/${id}`;

export const isSameBattle = (one: BossBattleData, other: BossBattleData): boolean =>
  battlePath(one) === battlePath(other) && isSameId(one.raid_object?._id, other.raid_object?._id);

/** Returns the element id of a battle's clock. An owner can have several raids against a boss, so theirs has the start. */
export const clockId = ({ id, u_id, raid_object }: BattleId & Pick<BossBattleData, 'raid_object'>): string =>
  `${id}_${u_id || 0}_clock${raid_object ? `_${raid_object.start_ts}` : ''}`;
