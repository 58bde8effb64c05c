/*
 * Adds the answers of both e-mail requests to the shared `Answers` interface.
 */
import type { Envelope } from '../../application/answers';

declare module '../../../framework/names' {
  interface Answers {
    'secure_account/': Envelope;
    'resend_secure_email/': Envelope;
  }
}
