import type { Envelope } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

/** The four keys that open a raid, and which of them the player has. */
export interface RaidKeyProgress extends Envelope, Record<`key_${0 | 1 | 2 | 3}`, RaidBossKey> {
  /** Name and picture of the boss. */
  name: string;
  image: string;
  own_all: boolean;
}

export interface RaidBossKey {
  name: string;
  image: string;
  count: Numeric;
  own: boolean;
  /** Whether the player can travel to the key's location. */
  unlocked: boolean;
  zone: Numeric;
}

/** Keys of past raids, which can be traded in. */
export interface LeftoverKeys {
  num: Numeric;
  /** Experience that the player gets for them. */
  reward: Numeric;
}

interface KeyTradeAnswer extends Envelope {
  raid?: { xp?: Numeric };
}

declare module '../../../../framework/names' {
  interface Answers {
    'get_raid_boss_key_progress/': RaidKeyProgress;
    'turn_in_raid_keys/': KeyTradeAnswer;
  }
}
