import { OrrinMobile, player } from '../../application';
import { pictureOf } from '../../shell';

/** The player, as described to the chat server. */
export interface Identity {
  handshake?: string;
  userID: number;
  userName?: string;
  install?: number;
  invite?: string;
  level?: number;
  userImage: string;
  networkName: 'facebook' | 'myspace';
  isTP: 0 | 1;
}

/** Returns undefined while no player is signed in. */
export function identify(): Identity | undefined {
  const { u_id, name, install, invite_code, encoded_handshake, lvl, src } = player().attributes;
  if (!player().isSignedIn() || !u_id) return undefined;
  const isFacebook = OrrinMobile.framework.getNetwork() === 'fb';
  return {
    userID: u_id,
    userName: name,
    install,
    invite: invite_code,
    handshake: encoded_handshake,
    level: lvl,
    userImage: pictureOf({ u_id, src }),
    networkName: isFacebook ? 'facebook' : 'myspace',
    isTP: isFacebook ? 0 : 1,
  };
}

/** Returns the arguments of the login. Their order is fixed by the server. */
export const loginOf = (who: Identity): unknown[] => [
  who.handshake,
  who.userID,
  who.userName,
  who.install,
  who.invite,
  who.userImage,
  who.level,
  who.isTP,
  false,
  3,
  who.networkName,
  true,
];
