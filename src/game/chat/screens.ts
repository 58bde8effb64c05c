import { OrrinMobile } from '../application';
import { screen } from '../application/navigation/screens';
import type { ChatEngine } from './engine/chat-engine';

// What lies behind `chat()`, for the chat's own code.
export const colors = screen('chat_colors_view', 'ChatColorsView');
export const groups = screen('chat_groups_view', 'ChatGroupsView');
export const letters = screen('message_view', 'MessageView');
export const mutes = screen('chat_mute', 'ChatMuteView');
export const rooms = screen('chat_room_view', 'ChatRoomView');

export const chatEngine = (): ChatEngine =>
  OrrinMobile.framework.fetchObject('chat_engine', 'ChatEngine') as ChatEngine;
