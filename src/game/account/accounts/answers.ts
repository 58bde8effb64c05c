import type { Envelope } from '../../application/answers';

interface Outcome extends Envelope {
  txn?: boolean;
  msg?: string;
}

declare module '../../../framework/names' {
  interface Answers {
    'secure_account/': Outcome;
    'resend_secure_email/': Outcome;
  }
}
