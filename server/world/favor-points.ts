import texts from '../../src/game/texts.en.json';
import type { Player } from './player';

const listeners: ((player: Player, points: number) => void)[] = [];

/** For what lives on the favor points that players spend, wherever they do. */
export const whenPaid = (listener: (player: Player, points: number) => void): void => void listeners.push(listener);

whenPaid((player, points) => {
  player.loyaltyPoints += points;
});

/** Takes favor points, or says why not and takes nothing. Shop rows know the refusal by its words. */
export function payFavorPoints(player: Player, points: number): { txn: boolean; msg?: string } {
  if (points > player.favorPoints) return { txn: false, msg: texts.shop.offer_error };
  player.favorPoints -= points;
  for (const hear of listeners) hear(player, points);
  return { txn: true };
}
