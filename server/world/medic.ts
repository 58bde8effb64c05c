import { pay } from './money';
import type { Player } from './player';

/** Whether the player has less than a tenth of their health, and can neither attack nor be attacked. */
export const isKnockedOut = ({ health }: Player): boolean => health.value() < health.max / 10;

const hasMedic = ({ medic, cash, healPrice }: Player): boolean => medic && cash >= healPrice;
/** Whether the player is knocked out and has no medic, or can't pay for one. */
export const needsHealer = (player: Player): boolean => isKnockedOut(player) && !hasMedic(player);

/** Has the player's medic heal them after a fight, at the usual price. Returns a message if that happened. */
export function callMedic(player: Player): { msg: string } | undefined {
  if (!isKnockedOut(player) || !hasMedic(player)) return undefined;
  const { health, healPrice } = player;
  const points = health.max - health.value();
  pay(player, 'cash', healPrice);
  health.refill();
  return { msg: `Your medic was quick: HEALTHICON +${points} for CASHICON ${healPrice.toLocaleString('en')}.` };
}
