import { type Flag, flagIn, isSameId, type Numeric, numberIn } from '../views/server-values';

/**
 * How a battle stands for the player. "start" waits for its owner, "attack" goes on, "timeout" goes on later (a world
 * boss), "failed" ran out of time, "collect" is won and pays, "locked" is won and has paid. The other two were never
 * open to this player.
 */
export type BossAction = 'start' | 'attack' | 'timeout' | 'failed' | 'collect' | 'locked' | 'disabled' | 'world';

export type Tier = 'low' | 'mid' | 'high';
export type AttackKind = 'normal' | 'power';

/** One battle, as every screen about it shows it. What is absent is false or empty. */
export interface BossBattleData {
  id: Numeric;
  /** Whose battle it is, and when it began: with `id` they name it. */
  u_id?: Numeric;
  s_ts?: Numeric;
  /** Any other value looks like "coop" or "single". */
  type?: 'coop' | 'single' | 'world' | 'raid';
  action?: BossAction;
  is_owner?: Flag;
  owner?: string;
  is_faction_raid_boss?: boolean;
  /** The player has shared the rewards already. */
  has_shared?: boolean;

  name: string;
  lvl?: string;
  src?: string;
  /** Alive, and dead or out of reach. */
  src_lg?: string;
  dsrc_lg?: string;
  att?: Numeric;
  def?: Numeric;
  theme?: string;
  theme_lang?: ThemeTexts;
  unlocked?: boolean;

  /** `rate` is what is left, in percent. */
  health?: { hp: Numeric; max: Numeric; rate: Numeric };
  /** Seconds until the battle is lost, and until a world boss may be attacked again. */
  timer?: { time?: Numeric; next_time?: Numeric };
  /** The same two, written out. */
  ts?: string;
  next_ts?: string;
  /** How long it took to win. */
  ttd?: string;
  locked?: (Requirement | 'Boss Locked')[] | false | 0;
  rate?: Numeric;
  rate_limit?: Numeric;

  /** The most that one attack takes, and what was last chosen. */
  stamina?: { normal: Numeric; power: Numeric; last_normal?: Numeric | false; last_power?: Numeric | false };
  power?: { name: string; image: string };
  energy?: { min_heal_value: Numeric; max_heal_value: Numeric; last_heal?: Numeric | false };
  attack_heal_combo_enabled?: boolean;
  attack_heal_combo_layout?: boolean;
  attack_heal_combo?: HealAndAttack;

  raid_object?: RaidParty;
  /** There, with any value, where enough actions bring a reward. */
  reward_chance?: unknown;
  total_actions?: Numeric;
  min_actions_percent_progress?: Numeric;

  contrib?: Contribution;
  /** A helper's way to the reward for the kill. */
  hlp_req?: { percent: Numeric; complete: boolean };
  /** The most that one helper may do. */
  hlp_dmg?: { current_helper_dmg: Numeric; min_helper_dmg: Numeric; max_helper_dmg: Numeric };
  help?: { url: string; titl: string | null; cap: string | null; img: string | null; desc: string | null };
  /** Everybody may join. */
  pub?: boolean;
  /** For the chat. */
  link?: string;
  l_board?: Participant[];
  l_board_imgs?: Record<string, string>;

  // --- set here, never sent
  /** The place in the list that the server sent. */
  join?: number;
}

/** Texts and pictures of a themed boss, which replace the usual ones. */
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

/** What keeps the player from a boss. */
export interface Requirement {
  title: string;
  subtitle: string;
  category: string;
  path?: string;
  alt_path?: string;
  location_id?: Numeric;
  quest_id?: Numeric;
  /** Where a key is found. */
  zone?: Numeric;
}

export interface HealAndAttack {
  /** The smallest amount, and the step. */
  min_value: Numeric;
  max_st_value: Numeric;
  max_en_value: Numeric;
  /** Energy for each stamina. */
  en_stam_ratio: Numeric;
  ratio_one_to_one?: boolean;
  last_amounts?: { stamina: Numeric; energy: Numeric };
}

/** Who fights a raid boss together. */
export interface RaidParty {
  _id: Numeric;
  boss_id: Numeric;
  user_id: Numeric;
  start_ts: Numeric;
  owner_alias: string;
  /** The party's health, and at most. */
  defense: Numeric;
  max_defense: Numeric;
  num_helpers: Numeric;
  dead?: boolean | Numeric;
  /** Places taken in each tier of levels. */
  tier?: Record<Tier, Numeric>;
  /** The tiers for those who play through the social network, and for all others. */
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

/** Or the boss was killed by others. Amounts that have just been collected may be written out. */
export const hasPart = ({ contrib }: Pick<BossBattleData, 'contrib'>): boolean =>
  !contrib || [contrib.dmg, contrib.cash, contrib.xp].some((amount = 0) => Number(amount) !== 0);

export interface Participant {
  u_id: Numeric;
  name: string;
  dam: Numeric;
  num_att: Numeric;
  heal?: Numeric;
}

/** Another player's. One that says nothing of an owner isn't. */
export const isOthers = ({ is_owner }: Pick<BossBattleData, 'is_owner'>): boolean =>
  is_owner !== undefined && !flagIn(is_owner);

export const themeOf = ({ theme_lang }: Pick<BossBattleData, 'theme_lang'>): ThemeTexts => theme_lang ?? {};

/** Returns whether there is a time to show: one to count down, or one that the server has written out. */
export const hasClock = ({ timer, ts }: Pick<BossBattleData, 'timer' | 'ts'>): boolean =>
  numberIn(timer?.time) > 0 || Boolean(ts);

type Named = Pick<BossBattleData, 'id' | 'u_id' | 's_ts'>;

/** Names a boss in what players do to it. That of the world has no owner. */
export const bossPath = ({ id, u_id }: Named): string => `${id}/${u_id || 0}`;

/** Names the battle there. */
export const battlePath = (battle: Named): string => `${bossPath(battle)}/${battle.s_ts}`;

/** Returns the path that loads a battle. Raids that are over have a path of their own. */
export const viewPath = ({ raid_object: raid, ...boss }: BossBattleData) =>
  flagIn(raid?.dead)
    ? (`do_view_collect_raid/${raid?.boss_id}/${raid?.user_id}/${raid?.start_ts}/${raid?._id}` as const)
    : (`do_load_boss_new/${battlePath(boss)}` as const);

/** Names a boss in what is asked about it, and in links: the owner comes first. */
export const ownerPath = ({ id, u_id }: Named): string => `${u_id || 0}/${id}`;

export const isSameBattle = (one: BossBattleData, other: BossBattleData): boolean =>
  battlePath(one) === battlePath(other) && isSameId(one.raid_object?._id, other.raid_object?._id);

/** The element that shows how long the battle lasts. Raids of one boss and owner run side by side. */
export const clockId = ({ id, u_id, raid_object }: Named & Pick<BossBattleData, 'raid_object'>): string =>
  `${id}_${u_id || 0}_clock${raid_object ? `_${raid_object.start_ts}` : ''}`;
