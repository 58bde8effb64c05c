export { ChatEngine } from './engine/chat-engine';
export { ChatView } from './later';
