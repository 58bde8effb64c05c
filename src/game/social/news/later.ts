import { type Outcome, opens, opensAnswer, standIn, standInPanel } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    news_panel_view: 'NewsPanelView';
    news_view: 'NewsView';
    social_feed_view: 'SocialFeedView';
  }
}

/** Shows what came of something that another screen has asked for. `alias` is the player whom it concerns. */
export class NewsPanelView extends standInPanel('News') {
  renderSuccess(_kind: string, record: Outcome & { alias?: string }): void {
    this.say(record);
  }

  renderFailure(_kind: string, record: Outcome & { alias?: string }): void {
    this.say(record);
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
