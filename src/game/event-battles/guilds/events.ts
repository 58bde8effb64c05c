import type { NoData } from '../../../framework/events';
import type { Numeric } from '../../views/server-values';
import type { WarEvents } from '../family/events';

/** Data of the card that reports a heal. */
export interface HealReport {
  msg?: string;
  points?: Numeric;
  xp?: Numeric;
  /** Number of heals that are left. */
  heals?: Numeric;
  /** Minutes until all heals are available again. */
  time?: Numeric;
}

export interface GuildWarEvents extends WarEvents {
  /** Carries the server's message. */
  tokens_purchased: string;
  /** The player has tapped a member's refill button. `tokens` is what the member has. */
  gift_tokens: { user_id: string; tokens: number };
  /** The member has received the tokens. */
  tokens_gifted: { u_id: Numeric; qty: Numeric };
  /** A gift of tokens was refused or its answer got lost: the list of members may be out of date. */
  refresh_members: NoData;
  heal_faction: NoData;
  faction_healed_modal: HealReport;
  /** The player has closed the profile card of a member. */
  faction_profile_modal_closed: NoData;
  close_faction_wars: NoData;
}

declare module '../../../framework/events' {
  interface EventChannels {
    faction_wars: GuildWarEvents;
  }
}
