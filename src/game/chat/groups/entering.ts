import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { showToast } from '../../views/notices';
import type { ChatRequests } from '../engine/protocol';
import type { ChatHandlers } from '../frame/chat-page';
import { chatEngine, groups, groupTalk } from '../screens';

/** Requests that let the player into a group. */
type EnterRequest = 'group_switch' | 'group_join' | 'group_accept_invite';

/**
 * Asks to enter a group. The conversation opens only when its history arrives: until then, messages would land in the
 * previous room.
 */
export async function enterGroup<E extends EnterRequest>(
  event: E,
  ...values: Parameters<ChatRequests[E]>
): Promise<boolean> {
  const engine = chatEngine();
  engine.current_room = 'groups';
  engine.groupHistoryData = undefined;
  if (!(await engine.qSetup(OrrinMobile.framework))) return showUnreachable();
  // The player may have entered another room while connecting.
  return engine.getRoom() !== 'groups' || sendGroupRequest(event, ...values);
}

/** Sends a request about a group. Shows an error if that fails. */
export async function sendGroupRequest<E extends keyof ChatRequests>(
  event: E,
  ...values: Parameters<ChatRequests[E]>
): Promise<boolean> {
  return (await chatEngine().emit(event, values)) || showUnreachable();
}

function showUnreachable(): false {
  showToast('failure', ZEPLanguage.fetch('chat.unreachable'));
  return false;
}

/** Handlers that all pages of the groups share. */
export const groupHandlers: ChatHandlers = {
  // After a reconnection the history arrives again. Don't leave an open form for that.
  groups_history: (...history) => {
    if (!chatEngine().groupHistoryData) groupTalk().render(...history);
  },
  group_join_error: () => showToast('failure', ZEPLanguage.fetch('chat.too_many_groups')),
  removed_from_group: (name) => {
    groups().render();
    groups().showRemoval(name);
  },
};
