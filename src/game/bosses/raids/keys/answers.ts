import type { Envelope } from '../../../application/answers';
import type { Count } from '../../../views/reading';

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
  count: Count;
  own: boolean;
  /** The player can go to its location. */
  unlocked: boolean;
  zone: Count;
}

/** Keys that open no raid any more. */
export interface LeftKeys {
  num: Count;
  /** The experience that they bring. */
  reward: Count;
}

interface KeyTradeAnswer extends Envelope {
  raid?: { xp?: Count };
}

declare module '../../../../framework/names' {
  interface Answers {
    'get_raid_boss_key_progress/': RaidKeyProgress;
    'turn_in_raid_keys/': KeyTradeAnswer;
  }
}
