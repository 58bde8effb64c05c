import { OrrinMobile } from '../application';
import type { ChatRoom } from './chat';

/** Writes into a room of the chat, connecting first. False when nobody there can have read it. */
export async function postToChat(text: string | undefined, room: ChatRoom): Promise<boolean> {
  const { framework } = OrrinMobile;
  const chat = framework.fetchObject('chat_engine');
  if (!text || !chat) return false;
  try {
    if ((await chat.qSetup(framework)) === false) return false;
    // It would leave, and reach nobody.
    if (room === 'faction' && !chat.testIfHasFaction()) return false;
    chat.postDirect(text, room);
    return true;
  } catch (reason) {
    framework.log(`Nothing posted to the chat. ${reason}`);
    return false;
  }
}
