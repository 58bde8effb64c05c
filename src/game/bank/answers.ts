import type { Envelope } from '../application/answers';
import type { RequestResult } from '../views/refusals';
import type { Numeric } from '../views/server-values';

export interface BankInfo extends Envelope {
  /** Fee for deposits, in percent. */
  deposit_fee?: Numeric;
}

/** The new balances come with the player's record. */
export interface BankAnswer extends Envelope {
  response?: RequestResult;
}

declare module '../../framework/names' {
  interface Answers {
    load_bank_info: BankInfo;
    'do_withdraw/': BankAnswer;
    'do_withdraw_all/': BankAnswer;
    'do_deposit/': BankAnswer;
    'do_deposit_all/': BankAnswer;
  }
}
