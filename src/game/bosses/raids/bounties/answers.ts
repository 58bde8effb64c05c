import type { Envelope } from '../../../application/answers';
import type { RequestResult } from '../../../views/refusals';
import type { Numeric } from '../../../views/server-values';

export interface RaidBountyData {
  has_bounty_collect: boolean;
  types: RaidBounty[];
}

export interface RaidBountyStatus {
  type: 'attack' | 'heal' | 'kill';
  can_collect: boolean;
  tier_name: 'bronze' | 'silver' | 'gold';
}

export interface RaidBounty extends RaidBountyStatus {
  title: string;
  desc: string;
  complete_desc: string;
  progress_percent: Numeric;
  /** Whether each of the three stars was earned. */
  level_1_complete?: boolean;
  level_2_complete?: boolean;
  level_3_complete?: boolean;
  /** The hardest bounty, which has one star and other texts. */
  last_bounty?: boolean;
  over_desc?: string;
}

export interface BountyReward {
  image: string;
  name?: string;
  attack?: Numeric;
  defense?: Numeric;
}

interface BountyAnswer extends Envelope {
  result?: RequestResult & { tier?: string; reward_data?: BountyReward };
  raid_bounty?: RaidBountyData;
}

declare module '../../../../framework/names' {
  interface Answers {
    [path: `raid_bounty_collect/${string}`]: BountyAnswer;
  }
}
