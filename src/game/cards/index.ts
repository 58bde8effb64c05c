export { InlineCardView } from './inline-card-view';
export { EnergyPanelView, HealthPanelView, StaminaPanelView } from './refills/panels/panels';
export { TokenPanelView } from './refills/panels/token-panel-view';
