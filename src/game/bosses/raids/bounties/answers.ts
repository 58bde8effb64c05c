import type { Envelope } from '../../../application/answers';
import type { Count } from '../../../shell';
import type { RaidBountyData } from '../answers';

export interface BountyReward {
  image: string;
  name?: string;
  attack?: Count;
  defense?: Count;
}

export interface BountyAnswer extends Envelope {
  result?: { txn: boolean; msg?: string; tier?: string; reward_data?: BountyReward };
  raid_bounty?: RaidBountyData;
}

declare module '../../../../framework/names' {
  interface Answers {
    [path: `raid_bounty_collect/${string}`]: BountyAnswer;
  }
}
