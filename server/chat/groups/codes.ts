import { answers } from '../../answers';
import type { World } from '../../world';
import type { Player } from '../../world/player';
import { addMember, type ChatGroup, canJoinAnother, canManage, groupsIn, newCode, urlOf } from './group';

/** Returns the group if the player can manage it. Only the owner and officers see its code. */
function groupOf(world: World, player: Player, id: string): ChatGroup | undefined {
  const group = groupsIn(world).get(id);
  return group && canManage(group, player) ? group : undefined;
}

export const codes = answers({
  'do_get_gc_invite_code/:group': ({ world, player }, id) => ({ invite_code: groupOf(world, player, id)?.code }),
  'do_get_gc_invite_url/:group': ({ world, player }, id) => {
    const group = groupOf(world, player, id);
    return group ? { gc_url: urlOf(group) } : {};
  },
  'do_update_gc_invite_code/:group': ({ world, player }, id) => {
    const group = groupOf(world, player, id);
    if (!group) return {};
    group.code = newCode();
    return { new_code: group.code };
  },
  'do_join_group_chat_via_code/:code': ({ world, player }, code) => {
    const group = [...groupsIn(world).values()].find((one) => one.code === code);
    const may = group && !group.blocked.has(player) && (group.members.has(player) || canJoinAnother(world, player));
    if (!may) return { join_response: { txn_result: false } };
    addMember(group, player);
    return { join_response: { txn_result: true, g_id: group.id } };
  },
});
