import { OrrinMobile } from '../application';
import { screen } from '../application/navigation/screens';
import type { ChatEngine } from './engine/chat-engine';

// The pages of the chat. Other features only use `chat()`.
export const colors = screen('chat_colors_view', 'ChatColorsView');
export const conversation = screen('conversation_view', 'ConversationView');
export const groupForm = screen('chat_group_form_view', 'ChatGroupFormView');
export const groupInvitations = screen('chat_group_invitations_view', 'ChatGroupInvitationsView');
export const groupSettings = screen('chat_group_settings_view', 'ChatGroupSettingsView');
export const groups = screen('chat_groups_view', 'ChatGroupsView');
export const groupTalk = screen('chat_group_view', 'ChatGroupView');
export const letters = screen('message_view', 'MessageView');
export const mutes = screen('chat_mute', 'ChatMuteView');
export const publicConversation = screen('public_conversation_view', 'PublicConversationView');
export const rooms = screen('chat_room_view', 'ChatRoomView');
export const supportTicket = screen('support_ticket_view', 'SupportTicketView');

export const chatEngine = (): ChatEngine =>
  OrrinMobile.framework.fetchObject('chat_engine', 'ChatEngine') as ChatEngine;
