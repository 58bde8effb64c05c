declare module '../../framework/names' {
  interface ViewKeys {
    chat: 'ChatView';
    chat_colors_view: 'ChatColorsView';
    chat_mute: 'ChatMuteView';
    chat_panel_view: 'ChatPanelView';
    chat_room_view: 'ChatRoomView';
  }
}

export { ChatView } from './chat-view';
export { ChatColorsView } from './colors/chat-colors-view';
export { ChatEngine } from './engine/chat-engine';
export * from './groups';
export * from './inbox';
export { ChatMuteView } from './mute/chat-mute-view';
export { ChatPanelView } from './mute/chat-panel-view';
export { ChatRoomView } from './room/chat-room-view';
