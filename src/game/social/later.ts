import { covers, type Outcome, opens, opensAnswer, standIn, standInPanel } from '../shell/stand-in';
import { view, ZEPView } from '../views/zep-view';

declare module '../../framework/names' {
  interface ViewKeys {
    boost_view: 'BoostView';
    clan_view: 'ClanView';
    game_alert_view: 'GameAlertView';
    gifts_share_view: 'GiftsShareView';
    gifts_view: 'GiftsView';
    news_panel_view: 'NewsPanelView';
    news_view: 'NewsView';
    social_feed_view: 'SocialFeedView';
  }
}

export const BoostView = standIn('Boosts', { render: covers<[mode?: 'use' | 'send']>('boosts_modal_view') });
export const ClanView = standIn('Clan', {
  loadInvite: opensAnswer('squad_view'),
  loadSquad: opensAnswer('captains_view'),
  showCaptains: opens('captains_view'),
  showInvite: opens('squad_view'),
  showReferrals: opens('referrals_view'),
  showFtueInvites: opens('squad_view'),
});
export const GameAlertView = standIn('Alerts', { render: opens('game_alerts_view') });
export const GiftsShareView = standIn('Send a Gift', {
  /** For one player alone. */
  reRenderShare: opens<[options: { single_share_modal: true; u_id: number | string }]>('gifts_share_view'),
});
export const GiftsView = standIn('Gifts', {
  render: opens<[tab?: 'received' | 'share' | 'wishlist']>('gifts_share_view'),
});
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

/** A chieftain whom the shop offers. */
interface HiredOffer {
  target: string;
  type: string;
  color: string;
  name: string;
  desc: string;
  src: string;
  icon: string;
  cost: number | string;
}
@view<HiredAllianceItemView>({ tagName: 'li', className: 'hide' })
export class HiredAllianceItemView extends ZEPView {
  /** The shop shows what came of a purchase. */
  postInit(_options: { shop_view?: object }): void {}

  override render(_offer: HiredOffer): this {
    return this;
  }
}
