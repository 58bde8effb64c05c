import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    inline_card: 'InlineCardView';
    energy_panel_view: 'EnergyPanelView';
  }
}

declare module '../../framework/events' {
  interface AppEvents {
    inline_card_dismissed: NoData;
  }
}
