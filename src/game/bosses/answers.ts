import type { Envelope } from '../application/answers';
import type { Campaign } from '../cards/rewards/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';
import type { RaidBountyData, RaidBountyMark } from './raids/bounties/answers';
import type { RaidGamesData } from './raids/games/answers';
import type { FactionRaidProgress, FactionRaids } from './raids/guild-raids/answers';
import type { LeftKeys } from './raids/keys/answers';
import type { RaidShop } from './raids/shop/answers';
import type { RaidEventReward, RaidTotalizer } from './raids/totalizer/answers';
import type { BossBattleData, Contribution } from './record';

export type BossType = 'coop' | 'world' | 'raid' | 'squad' | 'active' | 'single';

/** Opens a battle. */
export interface BossLoadAnswer extends Envelope {
  boss?: BossBattleData;
  /** The code that let the player in. It goes along with all that they do there. */
  raid_invite?: string;
  response?: RaidHeader & { txn: boolean; msg?: string };
  /** With the refusal of a link. */
  generic_error?: unknown;
}

/** What stands above a raid, beside the battle itself. */
export interface RaidHeader {
  raid_shop?: RaidTokens;
  raid_bounty?: { types: RaidBountyMark[] };
  faction_raids?: GuildStanding;
}

interface RaidTokens {
  token_prog: Numeric;
  prog_max: Numeric;
  prog_perc: Numeric;
  /** Above 0 while tokens come twice as fast. */
  token_boost?: Numeric;
}

export interface GuildStanding {
  /** Not told after an action. */
  has_faction?: boolean;
  leaderboard_data?: { rank: Numeric; bracket?: Numeric; curr_faction_row_data?: { f_tag: string } };
  faction_raid_progress?: FactionRaidProgress;
}

/** What came of an attack or a heal. */
export interface BossActionAnswer extends Envelope {
  boss?: BossBattleData;
  /** Not 0 when the place in which the player joined is worth telling. */
  num?: Numeric;
  response?: BossActionResponse;
}

export interface BossActionResponse extends RaidHeader {
  txn: boolean;
  /** Why nothing happened. */
  code?: 'stamina' | 'energy_raid' | 'heal' | 'not_an_ally' | (string & {});
  msg?: string;
  /** Spent. */
  stam?: Numeric;
  energy?: Numeric;
  dam?: Numeric;
  heal?: Numeric;
  att_heal_combo?: unknown;
  /** Takes the place of "You dealt" or "You healed". */
  theme_string?: string;
  inv_out?: BossDrop[] | Record<string, BossDrop>;
  cash?: Numeric;
  xp?: Numeric;
  /** Gamer points. */
  gps?: Numeric;
  /** Health that the player lost, or the party did. */
  hp?: Numeric;
  raid_health_loss?: Numeric;
  theme_party_health_icon?: string;
  /** With the words CASHICON and HEALTHICON where the icons go. */
  personal_medic?: { msg?: string };
  /** There, with any value, while the battle goes on for the player. */
  cont?: unknown;
  /** The place in which the player joined. */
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

/** The bosses of one type, with all that stands beside raids. */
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
  turn_in_reward?: LeftKeys;
  leaderboard?: { personal_stats?: RaidStatistic[] };
  raid_active?: unknown;
  raid_intro?: { enabled: boolean; key?: 'raid_shop' | 'raid_bounty' };
  campaign_rewards?: Campaign;
  rewards?: object;
  /** Why a payout or a purchase didn't happen: the list then lacks its bosses. */
  response?: RequestResult;
}

export interface RaidMedals {
  rewards: { title: string; progress_per: Numeric; progress_string: string }[];
}

/** What the player has done in raids. */
export interface RaidStatistic {
  cat_title: string;
  score: Numeric;
}

interface BossCount {
  count: Numeric;
  /** A coop boss waits to be started. */
  can_start?: boolean;
  /** A raid event runs. */
  event?: boolean;
}

export interface RaidPassData {
  raid_pass_enabled: boolean;
  /** In favor points. 0 is a free pass. */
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

    // The battle, then the amount.
    [path: `do_attack_boss_new/${string}`]: BossActionAnswer;
    [path: `do_power_attack_boss_new/${string}`]: BossActionAnswer;
    [path: `do_raid_heal/${string}`]: BossActionAnswer;
    [path: `do_boss_attack_heal_combo/${string}`]: BossActionAnswer;
    [path: `do_collect_boss_new/${string}`]: BossCollectAnswer;
    [path: `do_collect_raid/${string}`]: BossCollectAnswer;
  }
}
