import './list/answers';

declare module '../../framework/names' {
  interface ViewKeys {
    battle_sub_view: 'BattleSubView';
  }
}

export * from './battle';
export { BossModel } from './boss-model';
export * from './later';
export { BattleSubView } from './list/battle-sub-view';
export * from './raids';
