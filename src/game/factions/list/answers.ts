import type { Envelope } from '../../application/answers';
import type { Campaign, PackageChoice } from '../../cards/rewards/answers';
import type { Numeric } from '../../views/server-values';
import type { GuildRow } from '../answers';

export interface GuildListAnswer extends Envelope {
  faction_list?: GuildPage;
  /** Guilds that the player has asked to join. */
  requests?: GuildRow[];
  campaign_rewards?: Campaign;
  rewards?: PackageChoice;
}

interface GuildPage {
  page?: Numeric;
  page_count?: Numeric;
  next_pg?: Numeric;
  /** 0 if this is the first page. */
  prev_pg?: Numeric;
  factions?: ListedGuild[] | Record<string, ListedGuild>;
}

export interface ListedGuild extends GuildRow {
  /** Set for the player's own guild, which may be on any page. */
  in_faction?: unknown;
  ext_msg?: string;
}

/** A guild that the server recommends to the player. */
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
    /** The path goes on with the page and the order. The first request adds 1 if a card led here, 0 otherwise. */
    [path: `load_sorted_faction_list/${string}`]: GuildListAnswer;
    [path: `cancel_faction_request/${string}`]: Envelope;
    faction_suggestion_modal_shown: Envelope;
  }
}
