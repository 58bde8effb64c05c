import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';

/** What the guild's last season has brought the player. */
export interface SeasonAnswer extends Envelope {
  /** Experience. */
  xp?: Count;
  /** By gamer points, and by the guild's wars. */
  gp?: SeasonPart;
  war?: SeasonPart;
}

export interface SeasonPart {
  /** 0 or null is none. */
  rank?: Count | null;
  season_percent?: Count;
  reward?: Count;
}

declare module '../../../framework/names' {
  interface Answers {
    'collect_faction_season_rewards/': SeasonAnswer;
  }
}
