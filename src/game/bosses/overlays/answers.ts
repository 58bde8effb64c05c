import type { Envelope } from '../../application/answers';
import type { SocialLinkRecord } from '../../application/formatting/texts';
import type { Numeric } from '../../views/server-values';
import type { BossBattleData, Contribution } from '../record';

/** Players who take part in a battle. */
export interface BattleParticipants {
  /** Pictures by user id. */
  imgs?: Record<string, string> | null;
  /** Ids of all participants. */
  user_ids?: Numeric[];
}

export interface BossFeed extends Envelope, BattleParticipants {
  txn: boolean;
  feed?: BossMessage[];
}

export interface BossMessage {
  u_id: Numeric;
  alias: string;
  /** Text typed by a player, or a message from the server with links. */
  msg: string | SocialLinkRecord;
  /** Time since the message, such as "5m". */
  ts: string;
  sticky?: boolean;
  src?: string;
}

export interface BossSummaryAndInfo extends Envelope {
  boss_summary?: BattleParticipants & { txn: boolean; msg?: string; entries?: BossSummaryEntry[] };
  boss_info?: BossInfo;
}

/** Contribution and earnings of one participant. */
interface BossSummaryEntry {
  u_id: Numeric;
  alias: string;
  dmg: Numeric;
  taken: Numeric;
  xp: Numeric;
  cash: Numeric;
  ts: string;
}

export interface BossInfo extends Envelope {
  is_raid?: boolean;
  /** `ts` is the time since the last attack. */
  contrib?: Pick<Contribution, 'dmg' | 'xp' | 'cash'> & { taken?: Numeric; atk_count?: Numeric; ts?: string };
  weak?: { desc?: string; items?: BossWeakness[] };
}

/** An item that is stronger against this boss: its values, and their increase. */
interface BossWeakness {
  name: string;
  path: string;
  atk: Numeric;
  atk_buff: Numeric;
  def: Numeric;
  def_buff: Numeric;
}

/** Rewards in several groups. A group exists if its first field is present. */
export interface BossRewards extends Envelope, Pick<BossBattleData, 'reward_chance' | 'hlp_req'> {
  txn: boolean;
  min_actions_percent_progress?: Numeric;

  rwrds_txt?: string;
  rwrds_min_desc?: string;
  rwrds_fp?: FavorReward;
  rwds_invt?: BossReward[];
  rwrds_sp?: Numeric;

  owner_kill_rwrd_txt?: string;
  owner_kill_rwrd_desc?: string;
  owner_kill_rwrd_invt?: BossReward[];

  helper_kill_rwrd_txt?: string;
  helper_kill_rwrd_desc?: string;
  helper_kill_rwrd_invt?: BossReward[];

  min_dmg_kill_rwrd_txt?: string;
  min_dmg_kill_rwrd_desc?: string;
  min_dmg_kill_invt?: BossReward[];

  min_lvl_kill_rwrd_txt?: string;
  min_lvl_kill_rwrd_desc?: string;
  min_lvl_invt?: { valid: boolean; item: BossReward }[];

  random_drop_txt?: string;
  random_drop_desc?: string;
  random_drop_fp?: FavorReward;
  random_drop_sp?: Numeric;
  random_drop_invt?: BossReward[];
  is_raid?: boolean;
  /** Common items among the random rewards. */
  random_drop_txt_common?: string;
  random_drop_invt_common?: BossReward[];

  challenge_rwd_txt?: string;
  achv_list?: BossAchievement[];
  challenge_help_rwrd_txt?: string;
  help_achv_list?: BossAchievement[];
}

export type FavorReward = { value: Numeric };

export interface BossReward {
  path: string;
  attack?: Numeric;
  defense?: Numeric;
}

export interface BossAchievement {
  title: string;
  path: string;
  earned?: boolean;
  fp?: Numeric;
  sp?: Numeric;
  cash?: Numeric;
  xp?: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    // These paths hold the owner, then the boss.
    [path: `do_get_boss_feed/${string}`]: BossFeed;
    [path: `do_get_boss_summary_and_info/${string}`]: BossSummaryAndInfo;
    [path: `do_get_boss_info/${string}`]: BossInfo;
    [path: `do_get_boss_rewards/${string}`]: BossRewards;
    [path: `request_boss_help/${string}`]: Envelope & { txn: boolean };
    /** `src` is the player's picture. */
    post_boss_msg_board: Envelope & { txn: boolean; src?: string; msg?: string };

    // These paths hold only the boss, because they change the player's own battle.
    [path: `toggle_public/${string}`]: Envelope & { pub?: boolean; msg?: string };
    [path: `set_max_helper_dmg/${string}`]: Envelope;
    /** The path holds boss, owner, start and tier. `msg` is the new code. */
    [path: `refresh_raid_invite_code/${string}`]: Envelope & { result: boolean; msg?: string };
  }
}
