declare module '../../../framework/names' {
  interface ViewKeys {
    chat_group_form_view: 'ChatGroupFormView';
    chat_group_invitations_view: 'ChatGroupInvitationsView';
    chat_group_settings_view: 'ChatGroupSettingsView';
    chat_group_view: 'ChatGroupView';
    chat_groups_view: 'ChatGroupsView';
    chat_settings_user_edit: 'ChatUserEditSlideUp';
  }
}

export { ChatGroupFormView } from './chat-group-form-view';
export { ChatGroupInvitationsView } from './chat-group-invitations-view';
export { ChatGroupSettingsView } from './chat-group-settings-view';
export { ChatGroupView } from './chat-group-view';
export { ChatGroupsView } from './chat-groups-view';
export { ChatUserEditSlideUp } from './chat-user-edit-slide-up';
