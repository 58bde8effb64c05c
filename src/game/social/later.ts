import { ignores, opens, opensAnswer, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    boost_view: 'BoostView';
    clan_view: 'ClanView';
    game_alert_view: 'GameAlertView';
    gifts_view: 'GiftsView';
    news_view: 'NewsView';
    social_feed_view: 'SocialFeedView';
  }
}

export const BoostView = standIn('Boosts', { render: opens<[mode?: 'use' | 'send']>() });
export const ClanView = standIn('Clan', {
  loadInvite: opensAnswer,
  loadSquad: opensAnswer,
  showCaptains: opens(),
  showInvite: opens(),
  showFtueInvites: opens(),
});
export const GameAlertView = standIn('Alerts', { render: opens(), close: ignores() });
export const GiftsView = standIn('Gifts', { render: opens<[tab?: 'received' | 'share' | 'wishlist']>() });
export const NewsView = standIn('News', { render: opensAnswer, loadSocial: opens(), loadNews: opens() });
export const SocialFeedView = standIn('News', {
  parseResponse: opens<[kind: string, answer: object, playerName: string | undefined]>(),
});
