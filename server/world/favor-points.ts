import texts from '../../src/game/texts.en.json';
import { createEvent } from './events';
import type { Player } from './player';
import { refusal } from './refusal';

/** Registers a callback for spent favor points. */
export const [whenPaid, tellOfPayment] = createEvent<[Player, points: number]>();

whenPaid((player, points) => {
  player.loyaltyPoints += points;
});

/** Takes favor points, or refuses if there are too few. The shop recognises this refusal by its text. */
export function payFavorPoints(player: Player, points: number): { txn: boolean; msg?: string } {
  if (points > player.favorPoints) return refusal(texts.shop.offer_error);
  player.favorPoints -= points;
  tellOfPayment(player, points);
  return { txn: true };
}
