import type { Envelope } from '../application/answers';
import type { Count } from '../views/reading';
import type { Verdict } from '../views/refusals';

export interface BankInfo extends Envelope {
  /** Percent. */
  deposit_fee?: Count;
}

/** The player's record brings the new balances. */
export interface BankAnswer extends Envelope {
  response?: Verdict;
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
