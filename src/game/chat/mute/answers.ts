import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';

interface MutedPlayer {
  profile: { u_id: Count; name: string; src?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    'load_muted_players/': Envelope & { p_info?: MutedPlayer[] | Record<string, MutedPlayer> };
  }
}
