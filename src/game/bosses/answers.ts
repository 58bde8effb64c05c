import type { Envelope } from '../application/answers';
import type { Campaign } from '../cards/rewards/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';
import type { RaidBountyData, RaidBountyStatus } from './raids/bounties/answers';
import type { RaidGamesData } from './raids/games/answers';
import type { FactionRaidProgress, FactionRaids } from './raids/guild-raids/answers';
import type { LeftoverKeys } from './raids/keys/answers';
import type { RaidShop } from './raids/shop/answers';
import type { RaidEventReward, RaidTotalizer } from './raids/totalizer/answers';
import type { BossBattleData, Contribution } from './record';

export type BossType = 'coop' | 'world' | 'raid' | 'squad' | 'active' | 'single';

/** Answer that opens a battle. */
export interface BossLoadAnswer extends Envelope {
  boss?: BossBattleData;
  /** Invite code with which the player has joined. Every action in the battle sends it again. */
  raid_invite?: string;
  response?: RaidHeader & { txn: boolean; msg?: string };
  /** Present if a link can't be opened. */
  generic_error?: unknown;
}

/** Information in the header of a raid, in addition to the battle. */
export interface RaidHeader {
  raid_shop?: RaidTokens;
  raid_bounty?: { types: RaidBountyStatus[] };
  faction_raids?: GuildStanding;
}

interface RaidTokens {
  token_prog: Numeric;
  prog_max: Numeric;
  prog_perc: Numeric;
  /** Above 0 while the player earns twice as many tokens. */
  token_boost?: Numeric;
}

export interface GuildStanding {
  /** Missing in the answers to actions. */
  has_faction?: boolean;
  leaderboard_data?: { rank: Numeric; bracket?: Numeric; curr_faction_row_data?: { f_tag: string } };
  faction_raid_progress?: FactionRaidProgress;
}

/** Answer to an attack or heal. */
export interface BossActionAnswer extends Envelope {
  boss?: BossBattleData;
  /** If this isn't 0, the result may say "You are the 5th norrik to join". The response has the number. */
  num?: Numeric;
  response?: BossActionResponse;
}

export interface BossActionResponse extends RaidHeader {
  txn: boolean;
  /** Reason for a refusal. */
  code?: 'stamina' | 'energy_raid' | 'heal' | 'not_an_ally' | (string & {});
  msg?: string;
  /** Stamina and energy that were spent. */
  stam?: Numeric;
  energy?: Numeric;
  dam?: Numeric;
  heal?: Numeric;
  att_heal_combo?: unknown;
  /** Replaces "You dealt" or "You healed". */
  theme_string?: string;
  inv_out?: BossDrop[] | Record<string, BossDrop>;
  cash?: Numeric;
  xp?: Numeric;
  /** Gamer points. */
  gps?: Numeric;
  /** Health that the player or the party lost. */
  hp?: Numeric;
  raid_health_loss?: Numeric;
  theme_party_health_icon?: string;
  /** Contains CASHICON and HEALTHICON as placeholders for icons. */
  personal_medic?: { msg?: string };
  /** Present while the battle goes on for the player. The value is ignored. */
  cont?: unknown;
  /** Number of the player among the participants, in the order of joining. */
  num?: Numeric;
  raid_shop?: RaidTokens & { tokens: Numeric };
}

export interface BossDrop {
  src: string;
  name: string;
  qty?: Numeric;
  att?: Numeric;
  def?: Numeric;
}

export interface BossCollectAnswer extends Envelope {
  boss?: BossBattleData;
  response?: RequestResult & Pick<BossActionResponse, 'inv_out'> & Pick<Contribution, 'cash' | 'xp'>;
}

/** The bosses of one type. For raids, also the events around them. */
export interface BossListAnswer extends Envelope, Partial<RaidPassData> {
  bosses?: BossBattleData[];
  active_count?: Partial<Record<'coop' | 'world' | 'raid' | 'ally' | 'single', BossCount>>;
  init_type?: BossType;
  raid_bounty?: RaidBountyData;
  raid_games?: RaidGamesData;
  faction_raids?: FactionRaids;
  event_reward?: RaidEventReward;
  totalizer?: RaidTotalizer;
  raid_ach_collect?: RaidMedals;
  raid_shop?: RaidShop;
  has_turn_in?: boolean;
  raid_keys_enabled?: boolean;
  turn_in_reward?: LeftoverKeys;
  leaderboard?: { personal_stats?: RaidStatistic[] };
  raid_active?: unknown;
  raid_intro?: { enabled: boolean; key?: 'raid_shop' | 'raid_bounty' };
  campaign_rewards?: Campaign;
  rewards?: object;
  /** Reason why a payout or purchase failed. The answer then has no bosses. */
  response?: RequestResult;
}

export interface RaidMedals {
  rewards: { title: string; progress_per: Numeric; progress_string: string }[];
}

/** A statistic of the player's raids. */
export interface RaidStatistic {
  cat_title: string;
  score: Numeric;
}

interface BossCount {
  count: Numeric;
  /** Whether the player can start a coop boss. */
  can_start?: boolean;
  /** Whether a raid event is running. */
  event?: boolean;
}

export interface RaidPassData {
  raid_pass_enabled: boolean;
  /** Price in favor points, 0 for a free pass. */
  raid_pass_cost: Numeric;
  can_buy_pass: boolean;
  can_use_pass: boolean;
  pass_title: string;
  pass_desc: string;
  pass_image: string;
}

declare module '../../framework/names' {
  interface Answers {
    [path: `load_bosses_new/${string}`]: BossListAnswer;
    payout_raid_lb_ach: BossListAnswer;
    buy_raid_pass: BossListAnswer;
    [path: `do_load_boss_new/${string}`]: BossLoadAnswer;
    [path: `do_load_raid/${string}`]: BossLoadAnswer;
    [path: `do_start_boss_new/${string}`]: BossLoadAnswer;
    [path: `do_start_raid_pass/${string}`]: BossLoadAnswer;
    [path: `do_view_collect_raid/${string}`]: BossLoadAnswer;

    // These paths hold the battle, then the amount of stamina or energy.
    [path: `do_attack_boss_new/${string}`]: BossActionAnswer;
    [path: `do_power_attack_boss_new/${string}`]: BossActionAnswer;
    [path: `do_raid_heal/${string}`]: BossActionAnswer;
    [path: `do_boss_attack_heal_combo/${string}`]: BossActionAnswer;
    [path: `do_collect_boss_new/${string}`]: BossCollectAnswer;
    [path: `do_collect_raid/${string}`]: BossCollectAnswer;
  }
}
