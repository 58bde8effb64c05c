export { RaidBountiesView } from './bounties/raid-bounties-view';
export { RaidGamesView } from './games/raid-games-view';
export { GuildRaidsView } from './guild-raids/guild-raids-view';
export { KeyTradeView } from './keys/key-trade-view';
export { RaidMedalsView } from './medals/raid-medals-view';
export { RaidShopBannerView } from './shop/raid-shop-banner-view';
export { RaidStatisticsView } from './statistics/raid-statistics-view';
export { RaidTotalizerView } from './totalizer/raid-totalizer-view';
