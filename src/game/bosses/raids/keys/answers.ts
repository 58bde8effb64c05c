import type { Envelope } from '../../../application/answers';
import type { Count } from '../../../shell';

interface KeyTradeAnswer extends Envelope {
  raid?: { xp?: Count };
  msg?: string;
}

declare module '../../../../framework/names' {
  interface Answers {
    'turn_in_raid_keys/': KeyTradeAnswer;
  }
}
