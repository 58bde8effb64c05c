import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';

export interface Drop {
  src: string;
  /** How many the player has. */
  qty: Count;
  att: Count;
  def: Count;
}

/** What fights bring in a range of levels. */
export interface DropTier {
  min_level: Count;
  max_level: Count;
  /** Those that the player has found, and all there are. */
  owned_count: Count;
  item_count: Count;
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
  owned_counts: Count;
  total_counts: Count;
  drops: DropTier[];
}

declare module '../../../framework/names' {
  interface Answers {
    'get_fight_drops/': FightDrops;
    /** Also what is beyond the player's level. */
    'get_fight_drops/1': FightDrops;
  }
}
