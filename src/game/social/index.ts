declare module '../../framework/names' {
  interface ViewKeys {
    cancel_panel_view: 'CancelPanelView';
    clan_view: 'ClanView';
    generals_tip_modal: 'GeneralsTipModal';
    invite_input_code_view: 'InviteInputCodeView';
    invite_share_code_view: 'InviteShareCodeView';
    invite_view: 'InviteView';
    news_panel_view: 'NewsPanelView';
    referrals_view: 'ReferralsView';
    squad_inner_circle_view: 'SquadInnerCircleView';
    squad_list_view: 'SquadListView';
    squad_view: 'SquadView';
    x_alliance_sort_filter: 'XAllianceSortFilterView';
  }
}

export * from './alerts/later';
export * from './boosts/later';
export { CancelPanelView } from './clan/cancel-panel-view';
export { ClanView } from './clan/clan-view';
export { SquadInnerCircleView } from './clan/squad-inner-circle-view';
export { SquadListView } from './clan/squad-list-view';
export { SquadView } from './clan/squad-view';
export { XAllianceSortFilterView } from './clan/x-alliance-sort-filter-view';
export * from './gifts/later';
export { GeneralsTipModal } from './invites/generals-tip-modal';
export { HiredAllianceItemView } from './invites/hired-alliance-item-view';
export { InviteInputCodeView } from './invites/invite-input-code-view';
export { InviteShareCodeView } from './invites/invite-share-code-view';
export { InviteView } from './invites/invite-view';
export * from './news/later';
export { NewsPanelView } from './news/panel/news-panel-view';
export { ReferralsView } from './referrals/referrals-view';
