import { opens, opensAnswer, standIn } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    news_view: 'NewsView';
    social_feed_view: 'SocialFeedView';
  }
}

export const NewsView = standIn('News', {
  render: opensAnswer('news_view'),
  loadSocial: opens('news_view'),
  loadNews: opens('game_news_view'),
});
export const SocialFeedView = standIn('News', {
  parseResponse: opens<[kind: string, answer: object, playerName: string | undefined]>('news_view'),
});
