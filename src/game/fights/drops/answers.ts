import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface Drop {
  src: string;
  /** How many the player has. */
  qty: Numeric;
  att: Numeric;
  def: Numeric;
}

/** What fights bring in a range of levels. */
export interface DropTier {
  min_level: Numeric;
  max_level: Numeric;
  /** Those that the player has found, and all there are. */
  owned_count: Numeric;
  item_count: Numeric;
  /** The player's own. */
  current: boolean;
  has_rare: boolean;
  rare: Drop[];
  common: Drop[];
  /** Pictures for the two headings. */
  rare_icon?: string;
  common_icon?: string;
}

export interface FightDrops extends Envelope {
  owned_counts: Numeric;
  total_counts: Numeric;
  drops: DropTier[];
}

declare module '../../../framework/names' {
  interface Answers {
    'get_fight_drops/': FightDrops;
    /** Also what is beyond the player's level. */
    'get_fight_drops/1': FightDrops;
  }
}
