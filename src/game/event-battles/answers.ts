import type { Envelope } from '../application/answers';
import type { Count, Flag } from '../views/reading';
import type { Verdict } from '../views/refusals';

// The two wars answer alike. Times that end in `_ts` are seconds since 1970, and one of them names a war; an
// `eu_id` names a fighter in it, a player in the arena and a guild in the guild wars.

// --- the header

/** After a fight only what has changed comes. In the guild wars false, too, leaves a value as it was. */
interface WarHeader {
  /** The war runs, and the player fights in it or will. */
  is_active?: Flag;
  is_in?: Flag;
  /** Seconds until it begins, or ends once it runs. */
  time?: Count | false;
  /** False in the guild wars: it is over for this player. */
  health?: Count | false;
  max_health?: Count;
  hp_string?: string | false;
  /** Favor points. */
  offer_points?: Count | false;
  stamina?: Count | false;
  /** Seconds until the next point of it. */
  st_curr?: Count;
  st_timer?: string | false;
  /** When who is down may get up. */
  r_ts?: Count | false;
  /** The war that runs or comes next, and the last one. */
  current_ts?: Count | false;
  last_war_ts?: Count | false;
  /** Who the player is in both. */
  curr_encd_id?: string | false;
  last_encd_id?: string | false;
}

export interface ArenaHeader extends WarHeader {
  b_ts?: Count;
  sudden_death?: Flag;
  /** Unconscious, and out of it for good. */
  dead?: Flag;
  killed?: Flag;
  score?: Count;
  kills?: Count;
}

export interface GuildWarHeader extends WarHeader {
  w_ts?: Count;
  tokens?: Count | false;
  tokens_max?: Count;
  /** Seconds until the next one. */
  token_ts?: Count | false;
  /** "12,345" */
  war_points?: string | false;
  /** The player's own level, and the experience for the next. */
  lvl?: Count;
  lvl_xp?: Count;
  lvl_max?: Count;
  lvl_prog?: Count;
}

// --- the lobby

export interface WarLobby {
  current_data: {
    start_ts: Count;
    end_ts: Count;
    is_active: Flag;
    is_enrolled: Flag;
    /** In the guild wars. */
    is_faction_enrolled?: Flag;
    /** How many take part. */
    count: Count;
  };
  /** Missing: who isn't in can join until it begins. */
  can_join?: Flag;
  flags?: { collect_pending?: Flag; has_last_war?: Flag };
  collect_data?: WarRewards;
  last_war_data?: { rank: Count; xp: Count; w_ts: Count };
  /** The lobby stays as it is. */
  killed?: Flag;
}

export interface WarPay {
  rank?: Count;
  xp?: Count;
  /** Coins. */
  cash?: Count;
  /** Favor points. */
  offer?: Count;
}

/** What waits for the player. */
export interface WarRewards extends WarPay {
  war_ts: Count;
  /** Seconds. */
  expires_in?: Count;
  /** Has done enough to be paid. */
  eligible?: Flag;
  tiered?: Flag;
  division?: WarPay & { name: string };
}

interface LobbyAnswer extends Envelope {
  response?: Verdict & Partial<WarLobby>;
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
  rank?: Count;
  division_rank?: Count;
}

// --- a fight

/** Both sides, for the picture. */
interface FightView {
  our_img?: string;
  our_alias: string;
  our_hp: Count;
  our_max_hp: Count;
  our_alive?: Flag;
  their_img?: string;
  their_alias: string;
  their_hp: Count;
  their_max_hp: Count;
  is_saved?: Flag;
}

interface FightData {
  winner?: Flag;
  /** The other one went down. */
  kill_opp?: Flag;
  xp?: Count;
  stamina?: Count;
  health_lost?: Count;
}

interface Fight<Header, View, Data> extends Verdict {
  /** Why not. What each number means depends on the war. */
  er_code?: Count;
  header?: Header;
  view?: View;
  data?: Data;
  /** When the player, or their guild, is back. */
  r_ts?: Count;
}

export interface ArenaFight extends Fight<ArenaHeader, FightView, FightData & { score?: Count }> {
  /** Out of the arena for good. */
  killed?: Flag;
}

interface GuildFightView extends FightView {
  our_div?: string;
  their_div?: string;
  /** War points for who brings them down. */
  their_kill_reward?: Count;
}
interface GuildFightData extends FightData {
  /** War points, and war tokens. */
  points?: Count;
  token?: Count;
  health_gained?: Count;
}

/** Healing the guild answers like an attack. */
export interface GuildFight extends Fight<GuildWarHeader, GuildFightView, GuildFightData> {
  /** Without tokens: what so many more cost. */
  refill_cost?: Count;
  refill_amount?: Count;
}

export interface HealAnswer extends Envelope {
  health?: Count;
  max_health?: Count;
  /** How often the guild can still be healed, of how many times. */
  heals?: Count;
  max_heals?: Count;
  /** Until it can be healed as often as ever. Only there while that is so. */
  seconds_left?: Count;
}

// --- profiles

export interface Strength {
  atk: Count;
  def: Count;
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
    health?: Count;
    health_perk?: Count;
    min_dmg?: Count;
    def_mode_ts?: Count;
    def_rchg_ts?: Count;
    def_dmg_per?: Count;
    strength?: { [Row in StrengthRow]?: Strength } & { basic?: { armed: Strength; total_mod: Strength } };
  };
  stats?: { attacks: Count; kills: Count; wins: Count; loses: Count; biggest: Count };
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
  war_points?: Count;
  attacks?: Count;
  wins?: Count;
  losses?: Count;
  kills?: Count;
  deaths?: Count;
  division_rank?: Count;
  rank?: Count;
  /** The player's own strength, and what it does. */
  self?: { atk_str: Count; def_str: Count; dmg_perk: Count; heal_perk: Count };
  /** What the player has done for a reward. */
  total_actions?: Count;
  min_actions?: Count;
  actions_comp?: Flag;
  actions_perc?: Count;
  /** The fights against this guild. */
  vs?: { wins: Count; losses: Count; kills: Count; deaths: Count };
  is_saved?: Flag;
  /** Its page can't be opened. */
  hidden?: Flag;
  g_id?: Count;
}

export interface GuildMate {
  /** Their place in the list. */
  num: Count;
  u_id: Count;
  alias: string;
  tokens: Count;
  skills: Count;
  points: Count;
  attacks: Count;
  wins: Count;
  losses: Count;
  kills: Count;
  deaths: Count;
  heals: Count;
  refills: Count;
}

// --- feed, leaderboard, rewards

export interface WarMessage {
  feed_ts: Count;
  /** 1 won, 2 killed, 3 lost, 4 was killed. */
  result_id: Count;
  did_initiate: Flag;
  attacker_eu_id: string;
  attacker_alias: string;
  attacker_img?: string;
  is_saved?: Flag;
  /** In the arena: the player, how it ended for them, and how often it has ended so. */
  defender_alias?: string;
  win?: Flag;
  lose?: Flag;
  count?: Count;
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
  rank: Count;
  war_points: Count;
}

export interface RewardTier {
  /** The last one that it is for. */
  rank: Count;
  fp?: Count;
  /** So many times the player's income. */
  cash: Count;
  /** In percent of what the next level takes. */
  xp: Count;
}

interface Rewards extends Envelope {
  rewards?: RewardTier[];
}

// --- what the player switches

export interface StanceAnswer extends Envelope {
  txn: Flag;
  /** False means that it is on. */
  response?: { status: Flag; delay?: Count };
}

type ArenaFightAnswer = Envelope & { response?: ArenaFight };
type GuildFightAnswer = Envelope & { response?: GuildFight };
type ArenaProfileAnswer = Envelope & { response?: Verdict & ArenaProfile };
type GuildWarProfileAnswer = Envelope & { response?: Verdict & { data?: GuildWarProfile } };
type Members = Envelope & { is_empty?: Flag; members?: GuildMate[] };
type VerdictAnswer = Envelope & { response?: Verdict };

declare module '../../framework/names' {
  interface Answers {
    'get_battle_arena_header_data/': Envelope & ArenaHeader;
    'get_battle_arena_lobby_data/': LobbyAnswer;
    'get_battle_arena_chars/': Envelope & { chars?: { id: Count; img: string }[] };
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
