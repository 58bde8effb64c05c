declare module '../../framework/names' {
  interface ViewKeys {
    chat: 'ChatView';
    chat_mute: 'ChatMuteView';
    chat_panel_view: 'ChatPanelView';
    chat_room_view: 'ChatRoomView';
  }
}

export { ChatView } from './chat-view';
export { ChatEngine } from './engine/chat-engine';
export { ChatColorsView, ChatGroupsView, MessageView } from './later';
export { ChatMuteView } from './mute/chat-mute-view';
export { ChatPanelView } from './mute/chat-panel-view';
export { ChatRoomView } from './room/chat-room-view';
