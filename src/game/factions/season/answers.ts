import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** What the guild's last season has brought the player. */
export interface SeasonAnswer extends Envelope {
  /** Experience. */
  xp?: Numeric;
  /** By gamer points, and by the guild's wars. */
  gp?: SeasonPart;
  war?: SeasonPart;
}

export interface SeasonPart {
  /** 0 or null is none. */
  rank?: Numeric | null;
  season_percent?: Numeric;
  reward?: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    'collect_faction_season_rewards/': SeasonAnswer;
  }
}
