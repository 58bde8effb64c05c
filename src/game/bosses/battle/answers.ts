import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { BossBattleData } from '../record';

export interface Told extends Envelope {
  response?: RequestResult;
}

/** Power attacks grow with the player's allies. */
export interface SpecialAttacks extends Envelope {
  active_special_attack?: SpecialAttack;
  next_special_attack?: SpecialAttack;
}

export interface SpecialAttack {
  /** The picture lies in the content network's "inventory/". */
  dataobject: { name: string; image: string };
  attack_strength: Numeric;
  defense_strength: Numeric;
  /** Allies that it takes. */
  threshold: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    // The owner first.
    [path: `do_get_boss_special_attacks/${string}`]: SpecialAttacks;
    // The boss first.
    [path: `do_boss_request_help/${string}`]: Told;
    /** Says at its top whether it was done. */
    [path: `do_boss_request_collect/${string}`]: Told;
    /** Buys a lost battle more time. */
    [path: `do_extend_boss_new/${string}`]: Told & { boss?: BossBattleData; resp?: string };
    [path: `toggle_raid_attack_heal_combo_layout/${string}`]: Envelope;
  }
}
