declare module '../../framework/names' {
  interface ViewKeys {
    battle_view: 'BattleView';
  }
}

export { BattleView } from './battle-view';
export * from './later';
