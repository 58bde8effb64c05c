import { OrrinMobile, player } from '../../application';

export { showPlayer } from '../../application/navigation/router-shortcuts';
export { attackPlayer } from './attack-player';
export { callChieftains } from './call-chieftains';

/**
 * Returns the URL of a player's picture, or an empty text. Players who signed in through the social network see the
 * pictures from there.
 */
export function pictureOf({ u_id, src }: { u_id: number | string; src?: string | null }): string {
  const { framework } = OrrinMobile;
  const access_token = framework.config('graph_access_token');
  if (!access_token || framework.getNetwork() !== 'fb') return src ?? '';
  return `https://graph.facebook.com/${u_id}/picture?${new URLSearchParams({ type: 'square', access_token })}`;
}

const GLOW_COLORS = ['frost', 'ember', 'gold', 'moss'];

/** Returns the variables of `{{> face_template}}`: the picture, or else the first letter of the name and a colour. */
export function faceOf({ name: sent, src }: { name?: string | null; src?: string | null }): { face: object } {
  // The server may send a name of digits as a number.
  const name = `${sent ?? ''}`;
  const sum = [...name].reduce((total, letter) => total + (letter.codePointAt(0) ?? 0), 0);
  // Some names begin with a quotation mark or an invisible character.
  const [letter = ''] = /[\p{L}\p{N}]/u.exec(name) ?? [];
  return { face: { src: src ?? '', letter, glow: GLOW_COLORS[sum % GLOW_COLORS.length] } };
}

interface MessageEntry {
  u_id: number | string;
  alias: string;
  src?: string | null;
  msg?: unknown;
}

/** Returns the variables of `{{> faction_msg_entry_template}}`. A message with links needs its markup as `msg_html`. */
export const messageOf = <M extends MessageEntry>(entry: M): M & { typed: unknown; face: object } => ({
  ...entry,
  typed: entry.msg,
  ...faceOf({ name: entry.alias, src: pictureOf(entry) }),
});

/** Like `messageOf`, for a message that the player has just written. `src` is their picture, if the answer has one. */
export function ownMessage(msg: string, src = player().get('src')): object {
  const { u_id = 0, name: alias = '' } = player().attributes;
  return messageOf({ u_id, alias, src, msg, ts: '1s', arrives: !OrrinMobile.shouldDisableAnimations() });
}
