import type { NoData } from '../../framework/events';
import { ignores, opens, standIn, tells } from '../shell/stand-in';
import type { WarEvents } from './family/events';

declare module '../../framework/names' {
  interface ViewKeys {
    /** The war has two keys. */
    faction_wars: 'FactionWars';
    faction_wars_lobby_view: 'FactionWarsLobbyView';
    faction_wars_view: 'FactionWars';
  }
}
declare module '../../framework/events' {
  interface FactionWarsEvents extends WarEvents {
    /** With what the server says of it. */
    tokens_purchased: string;
    tokens_gifted: { u_id: number | string; qty: number };
    faction_profile_modal_closed: NoData;
  }
  interface EventChannels {
    faction_wars: FactionWarsEvents;
  }
}

/** Which war it is, and what shows why the player can't join. */
interface WarHost {
  key: 'faction_wars' | 'battle_arena';
  renderMsg(msg: string): void;
}

/** Nobody comes back to an event: it may be over by then. */
const EVENT = { kind: 'fullscreen', revertable: false } as const;

export const FactionWars = standIn('Clan Wars', { render: opens('faction_wars_view', EVENT), close: ignores() });
export const FactionWarsLobbyView = standIn('Clan Wars', {
  postInit: ignores<[options: { parent: WarHost }]>(),
  joinWar: tells(),
});
