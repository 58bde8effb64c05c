declare module '../../../framework/names' {
  interface ViewKeys {
    profile_modal: 'ProfileModalView';
    profile_drop_confirmation_panel_view: 'ProfileDropConfirmationPanelView';
    profile_response_panel_view: 'ProfileResponsePanelView';
  }
}

export { ProfileDropConfirmationPanelView } from './profile-drop-confirmation-panel-view';
export { ProfileModalView } from './profile-modal-view';
export { ProfileResponsePanelView } from './profile-response-panel-view';
