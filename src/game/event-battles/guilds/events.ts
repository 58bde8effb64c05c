import type { NoData } from '../../../framework/events';
import type { Numeric } from '../../views/server-values';
import type { WarEvents } from '../family/events';

/** Of a heal that others should hear of. */
export interface Healed {
  msg?: string;
  points?: Numeric;
  xp?: Numeric;
  /** How often the guild can be healed for so many minutes. */
  heals?: Numeric;
  time?: Numeric;
}

export interface GuildWarEvents extends WarEvents {
  /** With what the server says of it. */
  tokens_purchased: string;
  /** The player wants to give some to a member, and has. */
  gift_tokens: { user_id: string; tokens: number };
  tokens_gifted: { u_id: Numeric; qty: Numeric };
  /** A gift of tokens was refused or its answer got lost: the list of members may be out of date. */
  renew_members: NoData;
  heal_faction: NoData;
  faction_healed_modal: Healed;
  /** A member's card, over the war. */
  faction_profile_modal_closed: NoData;
  close_faction_wars: NoData;
}

declare module '../../../framework/events' {
  interface EventChannels {
    faction_wars: GuildWarEvents;
  }
}
