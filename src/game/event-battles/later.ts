import { ignores, opens, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_arena: 'BattleArena';
    faction_wars_view: 'FactionWars';
  }
}

export const BattleArena = standIn('Battle Arena', { render: opens(), close: ignores() });
export const FactionWars = standIn('Clan Wars', { render: opens() });
