import type { Envelope } from '../application/answers';
import type { MatchResult } from '../cards/fights/royale';
import type { Flag, Numeric } from '../views/server-values';

/** Opens Battle Royale: with the lobby, or with the match that the player is in. */
export interface RoyaleAnswer extends Envelope {
  lobby_view_data?: LobbyData;
  game_view_data?: MatchData;
  /** Result of the last match, until the player has seen it. */
  payout_result?: MatchResult & { show_modal: Flag };
}

export interface MatchData {
  /** Signed request that identifies the player to the match server. */
  sr: string;
  /** Prices, or 0 if something isn't for sale. Running away costs vitality, everything else favor points. */
  cost_values: Partial<Record<'medkit_buy' | 'vitality_buy' | 'medkit' | 'vitality' | 'runaway' | 'repair', Numeric>>;
  /** Experience for each place. False if the match pays none. */
  xp_payouts?: false | Record<string, Numeric>;
}

export interface LobbyData {
  /** Whether players can join matches. */
  is_active_lobby: Flag;
  is_in_maintenance_mode?: Flag;
  maintenance_mode_desc?: string;
  descriptions?: string[];
  lobby_id?: Numeric;
  username?: string;
  joined_lobby?: Flag;
  curr_lobby_size?: Numeric;
  max_lobby_size?: Numeric;
  lobby_join_purchase_type?: 'stamina' | 'fp';
  fp_join_cost?: Numeric | null;
  is_main_event?: Flag;
  has_xp_payout?: Flag;
  /** Experience by buy-in (in stamina) and place. */
  all_xp_payouts_by_rank?: Record<string, Record<string, Numeric>>;
  /** Stamina that the player has paid to join. */
  stamina_join_cost?: Numeric | null;
  default_stamina_buy_in?: Numeric;
  has_auto_start_time?: Flag;
  /** Seconds since 1970. */
  game_start_ts?: Numeric | false;
  achievement_data?: RoyaleAchievement[];
  /** Rewards for each place. */
  ranked_rewards?: Record<string, { item?: RankedItem }>;
}

export interface RoyaleAchievement {
  /** Defines the order of the achievements. */
  value: Numeric;
  complete: Flag;
  image: string;
  name: string;
  description: string;
  cash?: Numeric;
  exp?: Numeric;
  /** Percentage. */
  progress: Numeric;
}

interface RankedItem {
  image: string;
  name: string;
}

/** The lobby after joining, or the reason for a refusal. */
export type JoinAnswer = Envelope & Partial<LobbyData> & { result?: boolean; msg?: string };

export interface LobbyPoll extends Envelope {
  curr_lobby_size?: Numeric;
  max_lobby_size?: Numeric;
  game_started?: Flag;
}

export interface InfoPage extends Envelope {
  blocks?: InfoBlock[];
  tutorial_video_url?: string;
  event_name?: string;
  rows?: { even: Flag; cols: { title: string; amount: Numeric }[] }[];
}

interface InfoBlock {
  id: Numeric;
  /** May contain markup. */
  header: string;
  parts: { message?: string; list?: { message: string }[] }[];
}

/** Players by place, from 1. */
export interface LobbyLeaderboard extends Envelope {
  players?: Record<string, { name: string; kills?: Numeric; time?: string }>;
}

/** Rewards by place, from 1. Null while they are pending. */
export interface LobbyRewards extends Envelope {
  rewards?: Record<string, RankedRewards | null>;
}

export interface RankedRewards {
  ranked_items?: Partial<RankedItem> & { result: Flag };
  ranked_fp?: { result: Flag; quantity?: Numeric };
}

/** The purchased item itself arrives over the match connection. */
export interface MatchPurchase extends Envelope {
  sr?: string;
}

declare module '../../framework/names' {
  interface Answers {
    'load_battle_royale/': RoyaleAnswer;
    [path: `join_battle_royale_lobby/${string}`]: JoinAnswer;
    [path: `battle_royale_lobby_poll/${string}`]: LobbyPoll;
    [path: `get_event_info/${string}`]: InfoPage;
    'get_battle_royale_lobby_leaderboard/': LobbyLeaderboard;
    'get_battle_royale_lobby_rewards/': LobbyRewards;
    [path: `buy_medkit/${string}`]: MatchPurchase;
    [path: `buy_vitality_boost/${string}`]: MatchPurchase;
    [path: `buy_repair/${string}`]: MatchPurchase;
    [path: `payout_game_over_rewards/${string}`]: Envelope & Partial<MatchResult>;
    [path: `leave_game/${string}`]: Envelope & { left_game_completely?: Flag };
  }
}
