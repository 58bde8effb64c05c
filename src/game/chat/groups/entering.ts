import { inlineCard } from '../../application/navigation/screens';
import { ZEPLanguage } from '../../plugins';
import { showToast } from '../../views/refusals';
import type { ChatRequests } from '../engine/protocol';
import type { Hearing } from '../frame/chat-page';
import { chatEngine, groups, groupTalk } from '../screens';

/** What leads into a group. */
type Entrance = 'group_switch' | 'group_join' | 'group_accept_invite';

/**
 * Asks to be let in. The conversation opens when its history comes, and no earlier: until then whatever the player
 * wrote would land in the room that they were in before.
 */
export function enterGroup<E extends Entrance>(event: E, ...values: Parameters<ChatRequests[E]>): Promise<boolean> {
  const engine = chatEngine();
  engine.current_room = 'groups';
  engine.groupHistoryData = undefined;
  return tellGroup(event, ...values);
}

/** Says when it didn't leave. */
export async function tellGroup<E extends keyof ChatRequests>(
  event: E,
  ...values: Parameters<ChatRequests[E]>
): Promise<boolean> {
  const left = await chatEngine().emit(event, values);
  if (!left) showToast('failure', ZEPLanguage.fetch('chat.unreachable'));
  return left;
}

/** For each page of the groups. */
export const hearsOfGroups: Hearing = {
  groups_history: (...history) => groupTalk().render(...history),
  group_join_error: () => showToast('failure', ZEPLanguage.fetch('chat.too_many_groups')),
  removed_from_group: (name) => {
    groups().render();
    inlineCard().render('modal', `${ZEPLanguage.fetch('chat.removed_from')} ${name}`);
  },
};
