import type { Envelope } from '../../application/answers';

interface MutedPlayer {
  profile: { u_id: number | string; name: string; src?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    'load_muted_players/': Envelope & { p_info?: MutedPlayer[] | Record<string, MutedPlayer> };
  }
}
