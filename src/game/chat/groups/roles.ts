import { flagIn } from '../../views/server-values';
import type { ChatRequests, GroupMember } from '../engine/protocol';

export type Role = 'owner' | 'officer' | 'member';

export const roleOf = ({ is_owner, is_officer }: Pick<GroupMember, 'is_owner' | 'is_officer'>): Role =>
  flagIn(is_owner) ? 'owner' : flagIn(is_officer) ? 'officer' : 'member';

/** The actions for a member, with the requests that each one sends in this order. */
export const MEMBER_ACTIONS = {
  add_officer: ['make_gc_officer'],
  remove_officer: ['rm_gc_officer'],
  transfer: ['transfer_gc_group'],
  block: ['group_remove_user', 'ban_gc_user'],
  remove: ['group_remove_user'],
} as const satisfies Record<string, (keyof ChatRequests)[]>;
export type MemberAction = keyof typeof MEMBER_ACTIONS;

/** The allowed actions, by the roles of the player and the member. */
const RIGHTS: Partial<Record<`${Role} to ${Role}`, MemberAction[]>> = {
  'owner to officer': ['remove_officer', 'transfer'],
  'owner to member': ['add_officer', 'block', 'remove'],
  'officer to member': ['block', 'remove'],
};
export const allowedActions = (own: Role, other: Role): MemberAction[] => RIGHTS[`${own} to ${other}`] ?? [];
