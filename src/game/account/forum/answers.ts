import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface ForumAccount {
  name: string;
  email: string;
  username: string;
}

declare module '../../../framework/names' {
  interface Answers {
    get_discourse_account: Envelope & { discourse_account?: { data: ForumAccount } | false };
    /** Name, e-mail and username. */
    [path: `create_discourse_account/${string}`]: Envelope & {
      result?: { account_successfully_created: boolean; message?: string };
    };
    [path: `send_discourse_password_reset_email/${string}`]: Envelope & {
      result?: { password_reset_sent: boolean; message: string };
    };
    /** Markup of the staff's tools; for one of them true, and its number. */
    show_forum: Envelope & { response?: string | boolean; option?: Numeric };
  }
}
