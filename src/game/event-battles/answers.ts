import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Flag, Numeric } from '../views/server-values';

// The two wars answer alike. Times that end in `_ts` are seconds since 1970, and one of them names a war; an
// `eu_id` names a fighter in it, a player in the arena and a guild in the guild wars.

// --- the header

/** After a fight only what has changed comes. In the guild wars false, too, leaves a value as it was. */
interface WarHeader {
  /** The war runs, and the player fights in it or will. */
  is_active?: Flag;
  is_in?: Flag;
  /** Seconds until it begins, or ends once it runs. */
  time?: Numeric | false;
  /** False in the guild wars: it is over for this player. */
  health?: Numeric | false;
  max_health?: Numeric;
  hp_string?: string | false;
  /** Favor points. */
  offer_points?: Numeric | false;
  stamina?: Numeric | false;
  /** Seconds until the next point of it. */
  st_curr?: Numeric;
  st_timer?: string | false;
  /** When who is down may get up. */
  r_ts?: Numeric | false;
  /** The war that runs or comes next, and the last one. */
  current_ts?: Numeric | false;
  last_war_ts?: Numeric | false;
  /** Who the player is in both. */
  curr_encd_id?: string | false;
  last_encd_id?: string | false;
}

export interface ArenaHeader extends WarHeader {
  b_ts?: Numeric;
  sudden_death?: Flag;
  /** Unconscious, and out of it for good. */
  dead?: Flag;
  killed?: Flag;
  score?: Numeric;
  kills?: Numeric;
}

export interface GuildWarHeader extends WarHeader {
  w_ts?: Numeric;
  tokens?: Numeric | false;
  tokens_max?: Numeric;
  /** Seconds until the next one. */
  token_ts?: Numeric | false;
  /** "12,345" */
  war_points?: string | false;
  /** The player's own level, and the experience for the next. */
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
    /** In the guild wars. */
    is_faction_enrolled?: Flag;
    /** How many take part. */
    count: Numeric;
  };
  /** Missing: who isn't in can join until it begins. */
  can_join?: Flag;
  flags?: { collect_pending?: Flag; has_last_war?: Flag };
  collect_data?: WarRewards;
  last_war_data?: { rank: Numeric; xp: Numeric; w_ts: Numeric };
  /** The lobby stays as it is. */
  killed?: Flag;
}

export interface WarPay {
  rank?: Numeric;
  xp?: Numeric;
  /** Coins. */
  cash?: Numeric;
  /** Favor points. */
  offer?: Numeric;
}

/** What waits for the player. */
export interface WarRewards extends WarPay {
  war_ts: Numeric;
  /** Seconds. */
  expires_in?: Numeric;
  /** Has done enough to be paid. */
  eligible?: Flag;
  tiered?: Flag;
  division?: WarPay & { name: string };
}

interface LobbyAnswer extends Envelope {
  response?: RequestResult & Partial<WarLobby>;
}

interface ArenaJoinAnswer extends Envelope {
  response?: { join_result: Flag; msg?: string };
  /** As it is afterwards. */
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
  /** The player is unconscious, and may get up now. */
  dead?: Flag;
  respawn?: Flag;
}

export interface GuildList extends TargetList {
  rank_available?: Flag;
  rank?: Numeric;
  division_rank?: Numeric;
}

// --- a fight

/** Both sides, for the picture. */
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
  /** The other one went down. */
  kill_opp?: Flag;
  xp?: Numeric;
  stamina?: Numeric;
  health_lost?: Numeric;
}

interface Fight<Header, View, Data> extends RequestResult {
  /** Why not. What each number means depends on the war. */
  er_code?: Numeric;
  header?: Header;
  view?: View;
  data?: Data;
  /** When the player, or their guild, is back. */
  r_ts?: Numeric;
}

export interface ArenaFight extends Fight<ArenaHeader, FightView, FightData & { score?: Numeric }> {
  /** Out of the arena for good. */
  killed?: Flag;
}

interface GuildFightView extends FightView {
  our_div?: string;
  their_div?: string;
  /** War points for who brings them down. */
  their_kill_reward?: Numeric;
}
interface GuildFightData extends FightData {
  /** War points, and war tokens. */
  points?: Numeric;
  token?: Numeric;
  health_gained?: Numeric;
}

/** Healing the guild answers like an attack. */
export interface GuildFight extends Fight<GuildWarHeader, GuildFightView, GuildFightData> {
  /** Without tokens: what so many more cost. */
  refill_cost?: Numeric;
  refill_amount?: Numeric;
}

export interface HealAnswer extends Envelope {
  health?: Numeric;
  max_health?: Numeric;
  /** How often the guild can still be healed, of how many times. */
  heals?: Numeric;
  max_heals?: Numeric;
  /** Until it can be healed as often as ever. Only there while that is so. */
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
    /** In words, and the player's own only. */
    health?: Numeric;
    health_perk?: Numeric;
    min_dmg?: Numeric;
    def_mode_ts?: Numeric;
    def_rchg_ts?: Numeric;
    def_dmg_per?: Numeric;
    strength?: { [Row in StrengthRow]?: Strength } & { basic?: { armed: Strength; total_mod: Strength } };
  };
  stats?: { attacks: Numeric; kills: Numeric; wins: Numeric; loses: Numeric; biggest: Numeric };
  /** On the player's own: the others are told who it is. */
  hidden?: Flag;
  /** On those of others. */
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
  /** The player's own strength, and what it does. */
  self?: { atk_str: Numeric; def_str: Numeric; dmg_perk: Numeric; heal_perk: Numeric };
  /** What the player has done for a reward. */
  total_actions?: Numeric;
  min_actions?: Numeric;
  actions_comp?: Flag;
  actions_perc?: Numeric;
  /** The fights against this guild. */
  vs?: { wins: Numeric; losses: Numeric; kills: Numeric; deaths: Numeric };
  is_saved?: Flag;
  /** Its page can't be opened. */
  hidden?: Flag;
  g_id?: Numeric;
}

export interface GuildMate {
  /** Their place in the list. */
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
  /** In the arena: the player, how it ended for them, and how often it has ended so. */
  defender_alias?: string;
  win?: Flag;
  lose?: Flag;
  count?: Numeric;
}

export interface WarFeed extends Envelope {
  is_empty?: Flag;
  messages?: WarMessage[];
  /** The player can fight now. */
  active?: Flag;
}

export interface Ranked {
  eu_id: string;
  alias: string;
  rank: Numeric;
  war_points: Numeric;
}

export interface RewardTier {
  /** The last one that it is for. */
  rank: Numeric;
  fp?: Numeric;
  /** So many times the player's income. */
  cash: Numeric;
  /** In percent of what the next level takes. */
  xp: Numeric;
}

interface Rewards extends Envelope {
  rewards?: RewardTier[];
}

// --- what the player switches

export interface StanceAnswer extends Envelope {
  txn: Flag;
  /** False means that it is on. */
  response?: { status: Flag; delay?: Numeric };
}

type ArenaFightAnswer = Envelope & { response?: ArenaFight };
type GuildFightAnswer = Envelope & { response?: GuildFight };
type ArenaProfileAnswer = Envelope & { response?: RequestResult & ArenaProfile };
type GuildWarProfileAnswer = Envelope & { response?: RequestResult & { data?: GuildWarProfile } };
type Members = Envelope & { is_empty?: Flag; members?: GuildMate[] };
type VerdictAnswer = Envelope & { response?: RequestResult };

declare module '../../framework/names' {
  interface Answers {
    'get_battle_arena_header_data/': Envelope & ArenaHeader;
    'get_battle_arena_lobby_data/': LobbyAnswer;
    'get_battle_arena_chars/': Envelope & { chars?: { id: Numeric; img: string }[] };
    /** The character, then the nickname. */
    [path: `do_join_battle_arena/${string}`]: ArenaJoinAnswer;
    /** The war. */
    [path: `do_collect_battle_arena/${string}`]: VerdictAnswer;
    'get_battle_arena_fight_list_data/': ArenaList;
    'get_battle_arena_fight_list_data_refresh/': ArenaList;
    'get_battle_arena_saved_list_data/': ArenaList;
    /** Whom, then how much stamina it may take. */
    [path: `do_attack_battle_arena/${string}`]: ArenaFightAnswer;
    'battle_arena_revive/': Envelope;
    [path: `do_save_arena_target/${string}`]: VerdictAnswer;
    [path: `do_remove_arena_target/${string}`]: VerdictAnswer;
    /** Without more the player's own of now, else who they were in the last war, and the war. */
    'get_battle_arena_profile/': ArenaProfileAnswer;
    [path: `get_battle_arena_profile/${string}`]: ArenaProfileAnswer;
    /** Whose, then the war if it is the last one. */
    [path: `get_battle_arena_opp_profile/${string}`]: ArenaProfileAnswer;
    'toggle_battle_arena_identity/': Envelope & { txn: Flag; hidden?: Flag };
    'get_defensive_stance/': StanceAnswer;
    'enable_defensive_stance/': StanceAnswer;
    'disable_defensive_stance/': StanceAnswer;
    /** The war. */
    [path: `get_battle_arena_feed/${string}`]: WarFeed;
    'get_battle_arena_leaderboard/': Envelope & { is_empty: Flag; groups?: Ranked[]; active?: Flag };
    'get_battle_arena_rewards/': Rewards;

    'get_faction_war_header_data/': Envelope & GuildWarHeader;
    'get_faction_war_lobby_data/': LobbyAnswer;
    'do_join_faction_war/': VerdictAnswer;
    'do_leave_faction_war/': Envelope;
    /** The war. */
    [path: `do_collect_faction_war/${string}`]: VerdictAnswer;
    'get_faction_war_fight_list_data/': GuildList;
    'get_faction_war_fight_list_data_refresh/': GuildList;
    'get_faction_war_saved_list_data/': GuildList;
    /** Which guild, then how much stamina and how many tokens it may take. */
    [path: `do_attack_faction_war/${string}`]: GuildFightAnswer;
    /** The war. */
    [path: `get_faction_war_heal_data/${string}`]: HealAnswer;
    'do_heal_faction_war/': GuildFightAnswer;
    [path: `do_save_war_target/${string}`]: VerdictAnswer;
    [path: `do_remove_war_target/${string}`]: VerdictAnswer;
    /** Without more the own guild's of now, else which guild's, then the war if it is the last one. */
    'get_faction_war_profile/': GuildWarProfileAnswer;
    [path: `get_faction_war_profile/${string}`]: GuildWarProfileAnswer;
    'get_faction_war_member_list_data/': Members;
    /** The last war. */
    [path: `get_faction_war_member_list_data/${string}`]: Members;
    /** The war. */
    [path: `get_faction_war_feed/${string}`]: WarFeed;
    /** The war, a 1, "overall" or "division", and which division, 0 to 4. */
    [path: `get_faction_war_leaderboard/${string}`]: Envelope & { logged_in_group?: Ranked; groups?: Ranked[] };
    /** "overall" or "division", and which division. */
    [path: `get_faction_war_rewards/${string}`]: Rewards;
  }
}
