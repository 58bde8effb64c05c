import { opens, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_royale: 'BattleRoyale';
  }
}

export const BattleRoyale = standIn('Battle Royale', { loadBattleRoyale: opens() });
