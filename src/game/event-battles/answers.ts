import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Flag, Numeric } from '../views/server-values';

// Both wars share most of their answers. Fields that end in `_ts` are seconds since 1970. A war is identified by its
// start time. An `eu_id` identifies a fighter within one war: a player in the arena, a guild in a guild war.

// --- the header

/** After a fight, the server only sends changed fields. In guild wars, false also means "unchanged". */
interface WarHeader {
  /** Whether the war is running. */
  is_active?: Flag;
  /** Whether the player has joined it. */
  is_in?: Flag;
  /** Seconds until the war begins or, once it is running, until it ends. */
  time?: Numeric | false;
  /** In guild wars, false means that the war is over for this player. */
  health?: Numeric | false;
  max_health?: Numeric;
  hp_string?: string | false;
  /** Favor points. */
  offer_points?: Numeric | false;
  stamina?: Numeric | false;
  /** Seconds until the next point of stamina. */
  st_curr?: Numeric;
  st_timer?: string | false;
  /** Time of the player's respawn. In guild wars, that of their guild. */
  r_ts?: Numeric | false;
  /** The war that is running or comes next. */
  current_ts?: Numeric | false;
  last_war_ts?: Numeric | false;
  /** The player's `eu_id` in the current war. In guild wars, that of their guild. */
  curr_encd_id?: string | false;
  /** The same for the last war. */
  last_encd_id?: string | false;
}

export interface ArenaHeader extends WarHeader {
  b_ts?: Numeric;
  sudden_death?: Flag;
  /** Whether the player is unconscious until they revive. */
  dead?: Flag;
  /** Whether the player is eliminated. */
  killed?: Flag;
  score?: Numeric;
  kills?: Numeric;
}

export interface GuildWarHeader extends WarHeader {
  w_ts?: Numeric;
  tokens?: Numeric | false;
  tokens_max?: Numeric;
  /** Seconds until the next war token. */
  token_ts?: Numeric | false;
  /** Formatted, such as "12,345". */
  war_points?: string | false;
  /** The player's level in the game and their progress to the next one. */
  lvl?: Numeric;
  lvl_xp?: Numeric;
  lvl_max?: Numeric;
  lvl_prog?: Numeric;
}

// --- the lobby

export interface WarLobby {
  current_data: {
    start_ts: Numeric;
    end_ts: Numeric;
    is_active: Flag;
    is_enrolled: Flag;
    /** Whether the player's guild takes part, with or without the player. Only in guild wars. */
    is_faction_enrolled?: Flag;
    /** Number of participants. */
    count: Numeric;
  };
  /** If missing, players who haven't joined can do so until the war begins. */
  can_join?: Flag;
  flags?: { collect_pending?: Flag; has_last_war?: Flag };
  collect_data?: WarRewards;
  last_war_data?: { rank: Numeric; xp: Numeric; w_ts: Numeric };
  /** Whether the player is eliminated and only sees when the arena ends. */
  killed?: Flag;
}

export interface RewardAmounts {
  rank?: Numeric;
  xp?: Numeric;
  /** Coins. */
  cash?: Numeric;
  /** Favor points. */
  offer?: Numeric;
}

/** Rewards from the last war that the player can collect. */
export interface WarRewards extends RewardAmounts {
  war_ts: Numeric;
  /** Seconds until the rewards are lost. */
  expires_in?: Numeric;
  /** Whether the player has done enough to be rewarded. */
  eligible?: Flag;
  tiered?: Flag;
  division?: RewardAmounts & { name: string };
}

interface LobbyAnswer extends Envelope {
  response?: RequestResult & Partial<WarLobby>;
}

interface ArenaJoinAnswer extends Envelope {
  response?: { join_result: Flag; msg?: string };
  /** The lobby after joining. */
  lobby_data?: WarLobby;
}

// --- the list

export interface WarTarget {
  eu_id: string;
  alias: string;
  img?: string;
  /** A guild's division, "A" to "E". */
  div?: string;
}

export interface TargetList extends Envelope {
  is_empty?: Flag;
  targets?: WarTarget[];
}

export interface ArenaList extends TargetList {
  /** Whether the player is unconscious. */
  dead?: Flag;
  /** Whether they can revive now. */
  respawn?: Flag;
}

export interface GuildList extends TargetList {
  rank_available?: Flag;
  rank?: Numeric;
  division_rank?: Numeric;
}

// --- a fight

/** Both fighters after the attack. */
interface FightView {
  our_img?: string;
  our_alias: string;
  our_hp: Numeric;
  our_max_hp: Numeric;
  our_alive?: Flag;
  their_img?: string;
  their_alias: string;
  their_hp: Numeric;
  their_max_hp: Numeric;
  is_saved?: Flag;
}

interface FightData {
  winner?: Flag;
  /** Whether the attack knocked out the opponent. */
  kill_opp?: Flag;
  xp?: Numeric;
  stamina?: Numeric;
  health_lost?: Numeric;
}

interface Fight<Header, View, Data> extends RequestResult {
  /** Reason for a refusal. The codes differ between the wars. */
  er_code?: Numeric;
  header?: Header;
  view?: View;
  data?: Data;
  /** Time of the respawn if the player or their guild is knocked out. */
  r_ts?: Numeric;
}

export interface ArenaFight extends Fight<ArenaHeader, FightView, FightData & { score?: Numeric }> {
  /** Whether the player is eliminated. */
  killed?: Flag;
}

interface GuildFightView extends FightView {
  our_div?: string;
  their_div?: string;
  /** War points for knocking out the opponent. */
  their_kill_reward?: Numeric;
}
interface GuildFightData extends FightData {
  /** War points that the attack has won. */
  points?: Numeric;
  /** War tokens that it has cost. */
  token?: Numeric;
  health_gained?: Numeric;
}

/** Answer to an attack or to healing the guild. */
export interface GuildFight extends Fight<GuildWarHeader, GuildFightView, GuildFightData> {
  /** If the player is out of war tokens: price of a refill in favor points. */
  refill_cost?: Numeric;
  /** Number of war tokens in a refill. */
  refill_amount?: Numeric;
}

export interface HealAnswer extends Envelope {
  health?: Numeric;
  max_health?: Numeric;
  /** Number of heals that are left. */
  heals?: Numeric;
  max_heals?: Numeric;
  /** Seconds until all heals are available again. Missing if they are. */
  seconds_left?: Numeric;
}

// --- profiles

export interface Strength {
  atk: Numeric;
  def: Numeric;
}
type StrengthRow = 'personal' | 'weapon' | 'armor' | 'armed' | 'vehicle' | 'total' | 'total_mod';

export interface ArenaProfile {
  own?: Flag;
  src?: string;
  alias?: string;
  user?: {
    status?: string;
    dead?: Flag;
    /** Formatted, such as "90 / 100". Only in the player's own profile. */
    health?: Numeric;
    health_perk?: Numeric;
    min_dmg?: Numeric;
    def_mode_ts?: Numeric;
    def_rchg_ts?: Numeric;
    def_dmg_per?: Numeric;
    strength?: { [Row in StrengthRow]?: Strength } & { basic?: { armed: Strength; total_mod: Strength } };
  };
  stats?: { attacks: Numeric; kills: Numeric; wins: Numeric; loses: Numeric; biggest: Numeric };
  /** In the player's own profile: true if other fighters can see who they are. */
  hidden?: Flag;
  /** Only in the profiles of other fighters. */
  eu_id?: string;
  saved?: Flag;
}

export interface GuildWarProfile {
  img?: string;
  alias?: string;
  is_dead?: Flag;
  division?: string;
  hp_string?: string;
  war_points?: Numeric;
  attacks?: Numeric;
  wins?: Numeric;
  losses?: Numeric;
  kills?: Numeric;
  deaths?: Numeric;
  division_rank?: Numeric;
  rank?: Numeric;
  /** The player's own strength and its effects. */
  self?: { atk_str: Numeric; def_str: Numeric; dmg_perk: Numeric; heal_perk: Numeric };
  /** Number of the player's attacks and heals. */
  total_actions?: Numeric;
  /** Number of actions needed for a reward. */
  min_actions?: Numeric;
  /** Whether the player has reached it. */
  actions_comp?: Flag;
  actions_perc?: Numeric;
  /** Fights between the player's guild and this one. */
  vs?: { wins: Numeric; losses: Numeric; kills: Numeric; deaths: Numeric };
  is_saved?: Flag;
  /** Whether the guild's page can't be opened. */
  hidden?: Flag;
  g_id?: Numeric;
}

export interface GuildMate {
  /** Position in the list. */
  num: Numeric;
  u_id: Numeric;
  alias: string;
  tokens: Numeric;
  skills: Numeric;
  points: Numeric;
  attacks: Numeric;
  wins: Numeric;
  losses: Numeric;
  kills: Numeric;
  deaths: Numeric;
  heals: Numeric;
  refills: Numeric;
}

// --- feed, leaderboard, rewards

export interface WarMessage {
  feed_ts: Numeric;
  /** 1 won, 2 killed, 3 lost, 4 was killed. */
  result_id: Numeric;
  did_initiate: Flag;
  attacker_eu_id: string;
  attacker_alias: string;
  attacker_img?: string;
  is_saved?: Flag;
  /** Arena only: the player's nickname, whether they won, and how often this outcome has happened between the two. */
  defender_alias?: string;
  win?: Flag;
  lose?: Flag;
  count?: Numeric;
}

export interface WarFeed extends Envelope {
  is_empty?: Flag;
  messages?: WarMessage[];
  /** Whether the player is fighting in the current war. */
  active?: Flag;
}

export interface Ranked {
  eu_id: string;
  alias: string;
  rank: Numeric;
  war_points: Numeric;
}

export interface RewardTier {
  /** The last rank of this tier. */
  rank: Numeric;
  fp?: Numeric;
  /** Multiple of the player's income. */
  cash: Numeric;
  /** Percentage of the experience for the next level. */
  xp: Numeric;
}

interface Rewards extends Envelope {
  rewards?: RewardTier[];
}

// --- defensive stance

export interface StanceAnswer extends Envelope {
  txn: Flag;
  /** `status` is false while the stance is on. `delay` is in seconds. */
  response?: { status: Flag; delay?: Numeric };
}

type ArenaFightAnswer = Envelope & { response?: ArenaFight };
type GuildFightAnswer = Envelope & { response?: GuildFight };
type ArenaProfileAnswer = Envelope & { response?: RequestResult & ArenaProfile };
type GuildWarProfileAnswer = Envelope & { response?: RequestResult & { data?: GuildWarProfile } };
type Members = Envelope & { is_empty?: Flag; members?: GuildMate[] };
type ResultAnswer = Envelope & { response?: RequestResult };

declare module '../../framework/names' {
  interface Answers {
    'get_battle_arena_header_data/': Envelope & ArenaHeader;
    'get_battle_arena_lobby_data/': LobbyAnswer;
    'get_battle_arena_chars/': Envelope & { chars?: { id: Numeric; img: string }[] };
    /** Followed by character id and nickname. */
    [path: `do_join_battle_arena/${string}`]: ArenaJoinAnswer;
    /** Followed by the war. */
    [path: `do_collect_battle_arena/${string}`]: ResultAnswer;
    'get_battle_arena_fight_list_data/': ArenaList;
    'get_battle_arena_fight_list_data_refresh/': ArenaList;
    'get_battle_arena_saved_list_data/': ArenaList;
    /** Followed by opponent and stamina. */
    [path: `do_attack_battle_arena/${string}`]: ArenaFightAnswer;
    'battle_arena_revive/': Envelope;
    [path: `do_save_arena_target/${string}`]: ResultAnswer;
    [path: `do_remove_arena_target/${string}`]: ResultAnswer;
    /** The player's own profile. For that of an earlier war, their id there and the war follow. */
    'get_battle_arena_profile/': ArenaProfileAnswer;
    [path: `get_battle_arena_profile/${string}`]: ArenaProfileAnswer;
    /** Followed by the fighter and, for an earlier war, by that war. */
    [path: `get_battle_arena_opp_profile/${string}`]: ArenaProfileAnswer;
    'toggle_battle_arena_identity/': Envelope & { txn: Flag; hidden?: Flag };
    'get_defensive_stance/': StanceAnswer;
    'enable_defensive_stance/': StanceAnswer;
    'disable_defensive_stance/': StanceAnswer;
    /** Followed by the war. */
    [path: `get_battle_arena_feed/${string}`]: WarFeed;
    'get_battle_arena_leaderboard/': Envelope & { is_empty: Flag; groups?: Ranked[]; active?: Flag };
    'get_battle_arena_rewards/': Rewards;

    'get_faction_war_header_data/': Envelope & GuildWarHeader;
    'get_faction_war_lobby_data/': LobbyAnswer;
    'do_join_faction_war/': ResultAnswer;
    'do_leave_faction_war/': Envelope;
    /** Followed by the war. */
    [path: `do_collect_faction_war/${string}`]: ResultAnswer;
    'get_faction_war_fight_list_data/': GuildList;
    'get_faction_war_fight_list_data_refresh/': GuildList;
    'get_faction_war_saved_list_data/': GuildList;
    /** Followed by the opponent and the number of tokens, which is also the stamina. */
    [path: `do_attack_faction_war/${string}`]: GuildFightAnswer;
    /** Followed by the war. */
    [path: `get_faction_war_heal_data/${string}`]: HealAnswer;
    'do_heal_faction_war/': GuildFightAnswer;
    [path: `do_save_war_target/${string}`]: ResultAnswer;
    [path: `do_remove_war_target/${string}`]: ResultAnswer;
    /** The profile of the player's guild. For others, the guild follows and, for an earlier war, that war. */
    'get_faction_war_profile/': GuildWarProfileAnswer;
    [path: `get_faction_war_profile/${string}`]: GuildWarProfileAnswer;
    'get_faction_war_member_list_data/': Members;
    /** Followed by an earlier war. */
    [path: `get_faction_war_member_list_data/${string}`]: Members;
    /** Followed by the war. */
    [path: `get_faction_war_feed/${string}`]: WarFeed;
    /** Followed by the war, the page (always 1), "overall" or "division", and the number of the division, 0 to 4. */
    [path: `get_faction_war_leaderboard/${string}`]: Envelope & { logged_in_group?: Ranked; groups?: Ranked[] };
    /** Followed by "overall" or "division" and the number of the division. */
    [path: `get_faction_war_rewards/${string}`]: Rewards;
  }
}
