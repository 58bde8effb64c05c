import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    inline_card: 'InlineCardView';
    energy_panel_view: 'EnergyPanelView';
    health_panel_view: 'HealthPanelView';
    stamina_panel_view: 'StaminaPanelView';
    token_panel_view: 'TokenPanelView';
  }
}

declare module '../../framework/events' {
  interface AppEvents {
    inline_card_dismissed: NoData;
  }
}
