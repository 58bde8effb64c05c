import './names';

export { InlineCardView } from './inline-card-view';
export { EnergyPanelView } from './refills/energy-panel-view';
