import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

declare module '../../../framework/names' {
  interface Answers {
    [path: `do_get_gc_invite_code/${string}`]: Envelope & { invite_code?: string };
    [path: `do_update_gc_invite_code/${string}`]: Envelope & { new_code?: string };
    [path: `do_get_gc_invite_url/${string}`]: Envelope & { gc_url?: string };
    [path: `do_join_group_chat_via_code/${string}`]: Envelope & {
      join_response?: { txn_result: boolean; g_id?: Numeric };
    };
  }
}
