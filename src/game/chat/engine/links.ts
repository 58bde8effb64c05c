import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';

/** A link into the game. In a message it looks like this: `link{"name":"…","path":"boss/raid/77"}$`. */
export interface ChatGameLink {
  name: string;
  path: string;
  /** Invite code of a player who looks for allies. */
  invite_code?: string;
  /** Invite code of a chat group. */
  gc_code?: string;
}

/** Draws a link. Its content comes from another player, so only known fields are used. */
export function formatLink(link: ChatGameLink, post_uid: number | string, post_ts: unknown, text: string): Markup {
  const vars = { name: link.name, post_uid, post_ts, badge: getLinkTag(text), ...actionOf(link) };
  return OrrinMobile.framework.html('chat_link', vars);
}

/** Returns the link's action, which is a class that `LinkFollower` handles, and the data for it. */
function actionOf({ invite_code, gc_code, path }: ChatGameLink): object {
  if (invite_code) return { action: 'bb_chat_invite', invite: invite_code };
  if (gc_code) return { action: 'bb_group_chat_invite', invite: gc_code };
  const [kind, second, third = '', fourth, fifth] = String(path).replace(/^\//, '').split('/');
  if (kind === 'boss' && second === 'raid') {
    const [raidid, invite = ''] = third.split('?invite=');
    return { action: 'bb_chat_join_raid_battle', raidid, raidinvite: invite.split('&')[0] };
  }
  switch (kind) {
    case 'boss':
      return { action: 'bb_chat_join_boss_battle', bossuid: third, bossid: fourth, bossts: fifth };
    case 'minigame':
      return { action: 'bb_chat_minigame_help', method: second, minigameid: third, uid: fourth, ts: fifth };
    case 'profile':
      return { action: 'bb_chat_view_user', uid: third };
    case 'factions':
      return { action: 'bb_chat_view_faction', fid: third };
    default:
      return {};
  }
}

interface Badge {
  text: string;
  color: string;
}

const RECRUIT: Badge = { text: 'RECRUIT', color: '#A168E8' };
const HELP: Badge = { text: 'HELP', color: '#CAA815' };

/**
 * Badges of links, by which the job room filters them. A message gets the first one whose pattern occurs in it,
 * including the JSON of its link.
 */
const BADGES: [sign: string | RegExp, badge: Badge][] = [
  ['Boss Level', { text: 'BOSS', color: '#7AB645' }],
  ['/boss/raid', { text: 'RAID', color: '#D0721E' }],
  [/^(?!.*Boss).*\(Level /s, RECRUIT],
  [' Elite ', RECRUIT],
  ['/factions/profile', RECRUIT],
  [' Boost Help', HELP],
  [' Help', HELP],
  ['gc_code', { text: 'JOIN GROUP', color: '#EC4848' }],
];

export const getLinkTag = (text: string): Badge | undefined =>
  BADGES.find(([sign]) => (typeof sign === 'string' ? text.includes(sign) : sign.test(text)))?.[1];
