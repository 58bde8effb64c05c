import { formatFull } from '../../application/formatting/number-formats';
import { faceOf, pictureOf } from '../../shell';
import { isSameId, listOf, numberIn } from '../../views/server-values';
import { guildFaceOf } from '../guild';
import type { Connection, Member, MembersAnswer } from './answers';

/** Returns whether the player may remove officers and ordinary members. Officers can only remove the latter. */
export function removalRights({ members }: MembersAnswer, me: unknown): { officers: boolean; members: boolean } {
  const { leader, officers } = members ?? {};
  if (!leader || officers === undefined) return { officers: false, members: false };
  const isLeader = isSameId(leader.u_id, me);
  return { officers: isLeader, members: isLeader || listOf(officers).some(({ u_id }) => isSameId(u_id, me)) };
}

/** Returns a row of members. A tap on it opens the actions if the member can be removed, or else their profile. */
export const memberRow =
  ({ daily_max }: MembersAnswer, me: unknown, canRemove = false) =>
  (member: Member): object => {
    const { u_id, name, src, daily, season, season_max } = member;
    const isFull = numberIn(daily_max) > 0 && numberIn(daily) >= numberIn(daily_max);
    return {
      ...member,
      ...faceOf({ name, src: pictureOf({ u_id, src }) }),
      tap: canRemove ? 'bb_faction_member_slide_up' : 'bb_faction_profile',
      own: isSameId(u_id, me),
      online: member.online_status === 'online',
      full: isFull,
      daily: formatFull(daily),
      daily_max: formatFull(daily_max),
      season: formatFull(season),
      season_max: formatFull(season_max),
    };
  };

export const connectionRows = (guilds: MembersAnswer['friends'], { con_flags }: MembersAnswer): object[] =>
  listOf<Connection>(guilds).map(({ id, tag }) => ({ id, tag, ...guildFaceOf({ name: tag, flag: con_flags?.[id] }) }));
