import type { AuthNetwork } from '../../../framework/auth';
import { OrrinMobile } from '../../application';
import type { PlayerRecord } from '../../models/player-record';
import { NETWORKS } from './networks';

interface Summary {
  name: string;
  src: string;
  lvl: string | false;
}

/** Whom the device saw last on a network. Other screens read it too. */
export function remember(network: AuthNetwork, player: Partial<PlayerRecord>): void {
  const { framework } = OrrinMobile;
  const { lvl = '', src = '', name = '' } = player;
  framework.writeString(`${network}_srv_lvl`, String(lvl));
  framework.writeString(`${network}_srv_img`, src);
  framework.writeString(`${network}_srv_alias`, name);
}

export function recall(network: AuthNetwork): Summary | false {
  const { framework } = OrrinMobile;
  const name = framework.getString(`${network}_srv_alias`);
  const src = framework.getString(`${network}_srv_img`);
  return name && src ? { name, src, lvl: framework.getString(`${network}_srv_lvl`) } : false;
}

export function forgetAll(): void {
  const { framework } = OrrinMobile;
  for (const network of Object.keys(NETWORKS)) {
    for (const key of ['previous_login', 'srv_alias', 'srv_img', 'srv_lvl']) framework.deleteItem(`${network}_${key}`);
  }
}
