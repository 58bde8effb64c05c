declare module '../../framework/names' {
  interface ViewKeys {
    chat: 'ChatView';
    chat_room_view: 'ChatRoomView';
  }
}

export { ChatView } from './chat-view';
export { ChatEngine } from './engine/chat-engine';
export { ChatColorsView, ChatGroupsView, ChatMuteView, MessageView } from './later';
export { ChatRoomView } from './room/chat-room-view';
