import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

export interface Drop {
  src: string;
  /** Number that the player owns. */
  qty: Numeric;
  att: Numeric;
  def: Numeric;
}

/** Battle drops for a range of levels. */
export interface DropTier {
  min_level: Numeric;
  max_level: Numeric;
  /** Number of these drops that the player has found. */
  owned_count: Numeric;
  item_count: Numeric;
  /** Whether the player's level is in this range. */
  current: boolean;
  has_rare: boolean;
  rare: Drop[];
  common: Drop[];
  /** Pictures next to the headings. */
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
    /** Includes drops above the player's level. */
    'get_fight_drops/1': FightDrops;
  }
}
