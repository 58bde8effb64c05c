import { pay } from './money';
import type { Player } from './player';

/** Under a tenth of their health nobody can fight, or be fought. */
export const isDown = ({ health }: Player): boolean => health.value() < health.max / 10;

const hasMedic = ({ medic, cash, healPrice }: Player): boolean => medic && cash >= healPrice;
/** Too weak to fight, with no medic who would see to it afterwards. */
export const needsHealer = (player: Player): boolean => isDown(player) && !hasMedic(player);

/** After a fight the player's own medic comes by himself, and wants as much as any healer. */
export function callMedic(player: Player): { msg: string } | undefined {
  if (!isDown(player) || !hasMedic(player)) return undefined;
  const { health, healPrice } = player;
  const points = health.max - health.value();
  pay(player, 'cash', healPrice);
  health.refill();
  return { msg: `Your medic was quick: HEALTHICON +${points} for CASHICON ${healPrice.toLocaleString('en')}.` };
}
