import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { BossBattleData } from '../record';

export interface BattleRequestAnswer extends Envelope {
  response?: RequestResult;
}

/** The player's power attack, and the next one. Players with more allies unlock stronger ones. */
export interface SpecialAttacks extends Envelope {
  active_special_attack?: SpecialAttack;
  next_special_attack?: SpecialAttack;
}

export interface SpecialAttack {
  /** `image` is a file in the folder "inventory/" of the content network. */
  dataobject: { name: string; image: string };
  attack_strength: Numeric;
  defense_strength: Numeric;
  /** Number of allies required to unlock it. */
  threshold: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    // The path holds the owner, then the boss.
    [path: `do_get_boss_special_attacks/${string}`]: SpecialAttacks;
    // These paths begin with the boss.
    [path: `do_boss_request_help/${string}`]: BattleRequestAnswer;
    /** Here `txn` is outside of `response`. */
    [path: `do_boss_request_collect/${string}`]: BattleRequestAnswer;
    /** Buys more time for a lost battle. */
    [path: `do_extend_boss_new/${string}`]: BattleRequestAnswer & { boss?: BossBattleData; resp?: string };
    [path: `toggle_raid_attack_heal_combo_layout/${string}`]: Envelope;
  }
}
