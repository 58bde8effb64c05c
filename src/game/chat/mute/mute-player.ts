import { ZEPLanguage } from '../../plugins';
import { showToast } from '../../views/notices';
import { chatEngine } from '../screens';

/** Mutes a player, and says whether the server received the request. */
export async function mutePlayer(id: number | string): Promise<void> {
  if (await chatEngine().muteUser(id)) showToast('success', ZEPLanguage.fetch('chat.muted'));
  else showToast('failure', ZEPLanguage.fetch('chat.unreachable'));
}
