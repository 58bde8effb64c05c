import type { NoData } from '../../framework/events';
import { ignores, opens, standIn, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_arena: 'BattleArena';
    /** The war has two keys. */
    faction_wars: 'FactionWars';
    faction_wars_lobby_view: 'FactionWarsLobbyView';
    faction_wars_view: 'FactionWars';
  }
}
declare module '../../framework/events' {
  /** What other screens tell a running war. */
  interface FactionWarsEvents {
    joined_war: NoData;
    render_msg: string;
    /** With what the server says of it. */
    tokens_purchased: string;
    tokens_gifted: { u_id: number | string; qty: number };
    /** The fields that have changed. */
    wars_header_change: object;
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

export const BattleArena = standIn('Battle Arena', { render: opens('battle_arena_view', EVENT) });
export const FactionWars = standIn('Clan Wars', { render: opens('faction_wars_view', EVENT), close: ignores() });
export const FactionWarsLobbyView = standIn('Clan Wars', {
  postInit: ignores<[options: { parent: WarHost }]>(),
  joinWar: tells(),
});
