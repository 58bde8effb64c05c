import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

interface MutedPlayer {
  profile: { u_id: Numeric; name: string; src?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    'load_muted_players/': Envelope & { p_info?: MutedPlayer[] | Record<string, MutedPlayer> };
  }
}
