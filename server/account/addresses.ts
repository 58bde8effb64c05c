import type { World } from '../world';
import type { Player } from '../world/player';

/** Why the player can't have that e-mail address, if so. */
export function faultOf(email: string, { players }: World, player: Player): string | undefined {
  if (!/^\S+@\S+$/.test(email)) return 'That is no e-mail address.';
  const key = email.toLowerCase();
  const isTheirs = (other: Player) => other !== player && [other.account, other.email.toLowerCase()].includes(key);
  return [...players.values()].some(isTheirs) ? 'This e-mail address belongs to another account.' : undefined;
}
