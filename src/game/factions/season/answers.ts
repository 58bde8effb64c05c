import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** The player's reward for the guild's last season. */
export interface SeasonAnswer extends Envelope {
  /** Experience in total. */
  xp?: Numeric;
  /** The parts for gamer points and for wars. */
  gp?: SeasonPart;
  war?: SeasonPart;
}

export interface SeasonPart {
  /** 0 or null if the guild isn't ranked. */
  rank?: Numeric | null;
  season_percent?: Numeric;
  reward?: Numeric;
}

declare module '../../../framework/names' {
  interface Answers {
    'collect_faction_season_rewards/': SeasonAnswer;
  }
}
