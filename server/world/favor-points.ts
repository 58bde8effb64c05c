import texts from '../../src/game/texts.en.json';
import { listeners } from './listeners';
import type { Player } from './player';
import { refusal } from './refusal';

/** The favor points that players spend, wherever they do. */
export const [whenPaid, tellOfPayment] = listeners<[Player, points: number]>();

whenPaid((player, points) => {
  player.loyaltyPoints += points;
});

/** Takes favor points, or says why not and takes nothing. Shop rows know the refusal by its words. */
export function payFavorPoints(player: Player, points: number): { txn: boolean; msg?: string } {
  if (points > player.favorPoints) return refusal(texts.shop.offer_error);
  player.favorPoints -= points;
  tellOfPayment(player, points);
  return { txn: true };
}
