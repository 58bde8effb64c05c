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

/** Which war it is, and what shows why the player can't join. */
interface WarHost {
  key: 'faction_wars' | 'battle_arena';
  renderMsg(msg: string): void;
}

export const BattleArena = standIn('Battle Arena', { render: opens(), close: ignores() });
export const FactionWars = standIn('Clan Wars', { render: opens(), close: ignores() });
export const FactionWarsLobbyView = standIn('Clan Wars', {
  postInit: ignores<[options: { parent: WarHost }]>(),
  joinWar: tells(),
});
