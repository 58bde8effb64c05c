declare module '../../../framework/names' {
  interface ViewKeys {
    gated_features_view: 'GatedFeaturesView';
    gated_features_info_panel_view: 'GatedFeaturesInfoPanelView';
  }
}

export { GatedFeaturesView } from './gated-features-view';
export { GatedFeaturesInfoPanelView, type GatedInfo, showGatedInfo } from './info-panel-view';
