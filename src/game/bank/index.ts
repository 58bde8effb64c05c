declare module '../../framework/names' {
  interface ViewKeys {
    bank_view: 'BankView';
    hoard_panel_view: 'HoardPanelView';
  }
}

export { BankView } from './bank-view';
export { HoardPanelView } from './hoard-panel-view';
