import './names';

export { InlineCardView } from './inline-card-view';
export { EnergyPanelView, HealthPanelView, StaminaPanelView } from './refills/panels';
