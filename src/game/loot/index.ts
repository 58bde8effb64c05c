import './chests/answers';

declare module '../../framework/names' {
  interface ViewKeys {
    loot_chest_view: 'LootChestView';
    loot_view: 'LootView';
  }
}

export { LootChestView } from './chests/loot-chest-view';
export { LootView } from './loot-view';
