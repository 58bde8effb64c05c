import type { Envelope } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

/** The keys that open a raid, and how far the player is with them. */
export interface RaidKeyProgress extends Envelope, Record<`key_${0 | 1 | 2 | 3}`, RaidBossKey> {
  /** The boss. */
  name: string;
  image: string;
  own_all: boolean;
}

export interface RaidBossKey {
  name: string;
  image: string;
  count: Numeric;
  own: boolean;
  /** The player can go to its location. */
  unlocked: boolean;
  zone: Numeric;
}

/** Keys that open no raid any more. */
export interface LeftKeys {
  num: Numeric;
  /** The experience that they bring. */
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
