import { OrrinMobile } from '../application';
import type { ChatRoom } from './chat';

/** Connects to the chat and posts a text to a room. Returns false if it can't have been delivered. */
export async function postToChat(text: string | undefined, room: ChatRoom): Promise<boolean> {
  const { framework } = OrrinMobile;
  const chat = framework.fetchObject('chat_engine');
  if (!text || !chat) return false;
  try {
    if ((await chat.qSetup(framework)) === false) return false;
    // The chat server drops guild messages of players without a guild, without an error.
    if (room === 'faction' && !chat.testIfHasFaction()) return false;
    chat.postDirect(text, room);
    return true;
  } catch (reason) {
    framework.log(`Nothing posted to the chat. ${reason}`);
    return false;
  }
}
