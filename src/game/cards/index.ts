import './names';

export { InlineCardView } from './inline-card-view';
export { HealthPanelView, StaminaPanelView } from './later';
export { EnergyPanelView } from './refills/energy-panel-view';
