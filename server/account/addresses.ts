import type { World } from '../world';
import type { Player } from '../world/player';

/** Returns the reason if the player can't use this e-mail address. */
export function emailErrorOf(email: string, { players }: World, player: Player): string | undefined {
  if (!/^\S+@\S+$/.test(email)) return "This isn't a valid e-mail address.";
  const key = email.toLowerCase();
  const isTheirs = (other: Player) => other !== player && [other.account, other.email.toLowerCase()].includes(key);
  return [...players.values()].some(isTheirs) ? 'This e-mail address belongs to another account.' : undefined;
}
