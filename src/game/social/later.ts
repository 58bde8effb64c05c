import { view, ZEPView } from '../plugins/zep-view';
import { ignores, type Outcome, opens, opensAnswer, standIn, standInPanel } from '../shell/stand-in';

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

export const BoostView = standIn('Boosts', { render: opens<[mode?: 'use' | 'send']>() });
export const ClanView = standIn('Clan', {
  loadInvite: opensAnswer,
  loadSquad: opensAnswer,
  showCaptains: opens(),
  showInvite: opens(),
  showReferrals: opens(),
  showFtueInvites: opens(),
});
export const GameAlertView = standIn('Alerts', { render: opens(), close: ignores() });
export const GiftsShareView = standIn('Send a Gift', {
  /** For one player alone. */
  reRenderShare: opens<[options: { single_share_modal: true; u_id: number | string }]>(),
});
export const GiftsView = standIn('Gifts', { render: opens<[tab?: 'received' | 'share' | 'wishlist']>() });
/** Shows what came of something that another screen has asked for. `alias` is the player whom it concerns. */
export class NewsPanelView extends standInPanel('News') {
  renderSuccess(_kind: string, record: Outcome & { alias?: string }): void {
    this.say(record);
  }

  renderFailure(_kind: string, record: Outcome & { alias?: string }): void {
    this.say(record);
  }
}
export const NewsView = standIn('News', { render: opensAnswer, loadSocial: opens(), loadNews: opens() });
export const SocialFeedView = standIn('News', {
  parseResponse: opens<[kind: string, answer: object, playerName: string | undefined]>(),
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
