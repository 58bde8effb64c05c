import type { Envelope } from '../../application/answers';
import type { Count } from '../../shell';
import type { BossListAnswer } from '../answers';

interface KeyTradeAnswer extends Envelope {
  raid?: { xp?: Count };
  msg?: string;
}

declare module '../../../framework/names' {
  interface Answers {
    buy_raid_pass: BossListAnswer;
    payout_raid_lb_ach: BossListAnswer;
    'turn_in_raid_keys/': KeyTradeAnswer;
  }
}
