/**
 * Re-exports the loot screens and adds their view keys to the shared `ViewKeys` interface by
 * declaration merging.
 */
declare module '../../framework/names' {
  interface ViewKeys {
    daily_rewards_view: 'DailyRewardsView';
    loot_chest_view: 'LootChestView';
    loot_view: 'LootView';
  }
}

export { LootChestView } from './chests/loot-chest-view';
export { DailyRewardsView } from './daily-rewards/daily-rewards-view';
export { LootView } from './loot-view';
