declare module '../../framework/names' {
  interface ViewKeys {
    boost_targets_view: 'BoostTargetsView';
    boost_view: 'BoostView';
    cancel_panel_view: 'CancelPanelView';
    clan_view: 'ClanView';
    friend_inviter_view: 'FriendInviterView';
    game_activity_view: 'GameActivityView';
    game_alert_view: 'GameAlertView';
    game_news_view: 'GameNewsView';
    generals_tip_modal: 'GeneralsTipModal';
    gifts_received_view: 'GiftsReceivedView';
    gifts_share_view: 'GiftsShareView';
    gifts_view: 'GiftsView';
    gifts_wishlist_view: 'GiftsWishlistView';
    ignore_confirm_view: 'IgnoreConfirmView';
    invite_input_code_view: 'InviteInputCodeView';
    invite_share_code_view: 'InviteShareCodeView';
    invite_view: 'InviteView';
    news_panel_view: 'NewsPanelView';
    news_view: 'NewsView';
    referrals_view: 'ReferralsView';
    share_gift_sort_filter: 'ShareGiftSortFilterView';
    social_feed_view: 'SocialFeedView';
    squad_inner_circle_view: 'SquadInnerCircleView';
    squad_list_view: 'SquadListView';
    squad_view: 'SquadView';
    x_alliance_sort_filter: 'XAllianceSortFilterView';
  }
}

export { GameAlertView } from './alerts/game-alert-view';
export { IgnoreConfirmView } from './alerts/ignore-confirm-view';
export { BoostTargetsView } from './boosts/boost-targets-view';
export { BoostView } from './boosts/boost-view';
export { CancelPanelView } from './clan/cancel-panel-view';
export { ClanView } from './clan/clan-view';
export { SquadInnerCircleView } from './clan/squad-inner-circle-view';
export { SquadListView } from './clan/squad-list-view';
export { SquadView } from './clan/squad-view';
export { XAllianceSortFilterView } from './clan/x-alliance-sort-filter-view';
export { GiftsReceivedView } from './gifts/gifts-received-view';
export { GiftsShareView } from './gifts/gifts-share-view';
export { GiftsView } from './gifts/gifts-view';
export { GiftsWishlistView } from './gifts/gifts-wishlist-view';
export { FriendInviterView } from './inviter/friend-inviter-view';
export { ShareGiftSortFilterView } from './inviter/share-gift-sort-filter-view';
export { GeneralsTipModal } from './invites/generals-tip-modal';
export { HiredAllianceItemView } from './invites/hired-alliance-item-view';
export { InviteInputCodeView } from './invites/invite-input-code-view';
export { InviteShareCodeView } from './invites/invite-share-code-view';
export { InviteView } from './invites/invite-view';
export { SocialFeedView } from './news/feed/social-feed-view';
export { GameActivityView } from './news/history/game-activity-view';
export { NewsView } from './news/news-view';
export { NewsPanelView } from './news/panel/news-panel-view';
export { GameNewsView } from './news/posts/game-news-view';
export { ReferralsView } from './referrals/referrals-view';
