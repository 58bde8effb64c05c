import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { showToast } from '../../views/notices';
import type { ChatRequests } from '../engine/protocol';
import type { Hearing } from '../frame/chat-page';
import { chatEngine, groups, groupTalk } from '../screens';

/** What leads into a group. */
type Entrance = 'group_switch' | 'group_join' | 'group_accept_invite';

/**
 * Asks to be let in. The conversation opens when its history comes, and no earlier: until then whatever the player
 * wrote would land in the room that they were in before.
 */
export async function enterGroup<E extends Entrance>(
  event: E,
  ...values: Parameters<ChatRequests[E]>
): Promise<boolean> {
  const engine = chatEngine();
  engine.current_room = 'groups';
  engine.groupHistoryData = undefined;
  if (!(await engine.qSetup(OrrinMobile.framework))) return regret();
  // With a line that came late the player may be in another room by now.
  return engine.getRoom() !== 'groups' || tellGroup(event, ...values);
}

/** Says when it didn't leave. */
export async function tellGroup<E extends keyof ChatRequests>(
  event: E,
  ...values: Parameters<ChatRequests[E]>
): Promise<boolean> {
  return (await chatEngine().emit(event, values)) || regret();
}

function regret(): false {
  showToast('failure', ZEPLanguage.fetch('chat.unreachable'));
  return false;
}

/** For each page of the groups. */
export const hearsOfGroups: Hearing = {
  // With a new line it comes again: nobody is taken from a form for that.
  groups_history: (...history) => {
    if (!chatEngine().groupHistoryData) groupTalk().render(...history);
  },
  group_join_error: () => showToast('failure', ZEPLanguage.fetch('chat.too_many_groups')),
  removed_from_group: (name) => {
    groups().render();
    groups().tellRemoval(name);
  },
};
