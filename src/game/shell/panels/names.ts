import type { NoData } from '../../../framework/events';

declare module '../../../framework/names' {
  interface ViewKeys {
    panel: 'PanelView';
    accept_panel: 'AcceptPanelView';
    generic_info_panel_view: 'GenericInfoPanelView';
    generic_response_view: 'GenericResponseView';
    attribute_response_panel_view: 'AttributeResponsePanelView';
    item_purchase_response_view: 'ItemPurchaseResponseView';
    modal_view: 'ModalView';
    full_modal: 'FullModalView';
  }
}

type Panel = 'energy' | 'health' | 'stamina' | 'token' | 'season' | 'hoard' | 'fw_health' | 'quick_view_menu';

declare module '../../../framework/events' {
  /** "launching" is sent before a panel draws, so that open cards close, and "launched" after it has its buttons. */
  interface PanelEvents extends Record<`launching_${Panel}_panel`, NoData> {
    stamina_panel_launched: { context: 'stamina_panel' };
    hoard_panel_launched: { context: 'hoard_panel' };
    quick_view_menu_panel_launched: { context: 'quick_view_menu_panel' };
  }
  interface EventChannels {
    panel: PanelEvents;
  }
}
