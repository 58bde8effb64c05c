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
    /** The variable part is the name, e-mail address and username. */
    [path: `create_discourse_account/${string}`]: Envelope & {
      result?: { account_successfully_created: boolean; message?: string };
    };
    [path: `send_discourse_password_reset_email/${string}`]: Envelope & {
      result?: { password_reset_sent: boolean; message: string };
    };
    /** `response` is the markup of the staff's tools, or true if the player may use the tool with the number `option`. */
    show_forum: Envelope & { response?: string | boolean; option?: Numeric };
  }
}
