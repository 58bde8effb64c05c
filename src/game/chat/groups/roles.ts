import { flagIn } from '../../views/server-values';
import type { ChatRequests, GroupMember } from '../engine/protocol';

export type Role = 'owner' | 'officer' | 'member';

export const roleOf = ({ is_owner, is_officer }: Pick<GroupMember, 'is_owner' | 'is_officer'>): Role =>
  flagIn(is_owner) ? 'owner' : flagIn(is_officer) ? 'officer' : 'member';

/** What can be done to a member, with what the server is told, in this order. */
export const DEEDS = {
  add_officer: ['make_gc_officer'],
  remove_officer: ['rm_gc_officer'],
  transfer: ['transfer_gc_group'],
  block: ['group_remove_user', 'ban_gc_user'],
  remove: ['group_remove_user'],
} as const satisfies Record<string, (keyof ChatRequests)[]>;
export type Deed = keyof typeof DEEDS;

/** Who may do what to whom. */
const RIGHTS: Partial<Record<`${Role} to ${Role}`, Deed[]>> = {
  'owner to officer': ['remove_officer', 'transfer'],
  'owner to member': ['add_officer', 'block', 'remove'],
  'officer to member': ['block', 'remove'],
};
export const deedsOf = (own: Role, other: Role): Deed[] => RIGHTS[`${own} to ${other}`] ?? [];
