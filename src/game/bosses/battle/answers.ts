import type { Envelope } from '../../application/answers';
import type { BossBattleData } from '../record';

interface Told extends Envelope {
  response?: { txn?: boolean; msg?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    // The owner first.
    [path: `do_get_boss_special_attacks/${string}`]: Envelope;
    // The boss first.
    [path: `do_boss_request_help/${string}`]: Told;
    /** Says at its top whether it was done. */
    [path: `do_boss_request_collect/${string}`]: Told & { txn?: boolean };
    /** Buys a lost battle more time. */
    [path: `do_extend_boss_new/${string}`]: Told & { txn?: boolean; boss?: BossBattleData; resp?: string };
    [path: `toggle_raid_attack_heal_combo_layout/${string}`]: Envelope;
  }
}
