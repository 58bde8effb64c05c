/*
 * Keeps a short summary of the last player of each network in the device's storage, under keys
 * that begin with the network's name. The accounts screen saves one at each draw, reads those of
 * the other networks, and deletes them all at sign-out.
 */
import type { AuthNetwork } from '../../../framework/auth';
import { OrrinMobile } from '../../application';
import type { PlayerRecord } from '../../models/player-record';
import { NETWORKS } from './networks';

interface AccountSummary {
  name: string;
  src: string;
  lvl: string | false;
}

/** Stores the last player of a network on the device. Other screens read these keys, too. */
export function saveAccountSummary(network: AuthNetwork, player: Partial<PlayerRecord>): void {
  const { framework } = OrrinMobile;
  const { lvl = '', src = '', name = '' } = player;
  // Stored as text: level 12 becomes "12", and a missing level an empty string.
  framework.writeString(`${network}_srv_lvl`, String(lvl));
  framework.writeString(`${network}_srv_img`, src);
  framework.writeString(`${network}_srv_alias`, name);
}

export function savedAccountSummary(network: AuthNetwork): AccountSummary | false {
  const { framework } = OrrinMobile;
  const name = framework.getString(`${network}_srv_alias`);
  const src = framework.getString(`${network}_srv_img`);
  // A summary needs both a name and a picture; the level may be missing.
  return name && src ? { name, src, lvl: framework.getString(`${network}_srv_lvl`) } : false;
}

export function forgetAllAccounts(): void {
  const { framework } = OrrinMobile;
  // Goes through all networks, including those without a switch button: five networks with four
  // keys each make 20 deletions.
  for (const network of Object.keys(NETWORKS)) {
    for (const key of ['previous_login', 'srv_alias', 'srv_img', 'srv_lvl']) framework.deleteItem(`${network}_${key}`);
  }
}
