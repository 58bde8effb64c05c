import type { Envelope } from '../../application/answers';
import type { Campaign, PackageChoice } from '../../cards/rewards/answers';
import type { Numeric } from '../../views/server-values';
import type { GuildRow } from '../answers';

export interface GuildListAnswer extends Envelope {
  faction_list?: GuildPage;
  /** The guilds that the player has asked for a place. */
  requests?: GuildRow[];
  campaign_rewards?: Campaign;
  rewards?: PackageChoice;
}

interface GuildPage {
  page?: Numeric;
  page_count?: Numeric;
  next_pg?: Numeric;
  /** 0 is none. */
  prev_pg?: Numeric;
  factions?: ListedGuild[] | Record<string, ListedGuild>;
}

export interface ListedGuild extends GuildRow {
  /** The player's own, on whichever page it is. */
  in_faction?: unknown;
  ext_msg?: string;
}

/** One that looks for players like this one. */
export interface SuggestedGuild {
  id: Numeric;
  tag: string;
  name: string;
}

declare module '../../application/answers' {
  interface HomeAnswer {
    suggested_faction?: SuggestedGuild;
  }
}
declare module '../../../framework/names' {
  interface Answers {
    /** The page and the order; at the first opening also 1 for who comes from a card. */
    [path: `load_sorted_faction_list/${string}`]: GuildListAnswer;
    [path: `cancel_faction_request/${string}`]: Envelope;
    faction_suggestion_modal_shown: Envelope;
  }
}
