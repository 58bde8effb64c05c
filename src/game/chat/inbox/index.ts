declare module '../../../framework/names' {
  interface ViewKeys {
    conversation_view: 'ConversationView';
    message_panel_view: 'MessagePanelView';
    message_view: 'MessageView';
    public_conversation_view: 'PublicConversationView';
    support_ticket_view: 'SupportTicketView';
  }
}

export { ConversationView } from './conversation-view';
export { MessagePanelView } from './message-panel-view';
export { MessageView } from './message-view';
export { PublicConversationView } from './public/public-conversation-view';
export { SupportTicketView } from './support/support-ticket-view';
