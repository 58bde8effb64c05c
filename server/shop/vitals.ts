import type { Vital } from '../../src/game/shop/items/answers';
import { answers } from '../answers';
import { refillPrice, refusePaidRefill } from '../refills/meters';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';

/** Refills in the shop. They are always on offer, unlike those of the refill cards. */
const VITALS = {
  energy: { name: 'Energy', priceFor: refillPrice, offer_id: 5 },
  stamina: { name: 'Stamina', priceFor: refillPrice, offer_id: 6 },
  health: { name: 'Health', priceFor: () => 5, offer_id: 4 },
};
type Kind = keyof typeof VITALS;

export const vitals = answers({
  'do_offer_accept/energy/1': ({ player }) => ({ offer_response: refill(player, 'energy') }),
  'do_offer_accept/stamina/1': ({ player }) => ({ offer_response: refill(player, 'stamina') }),
  'do_offer_accept/health/1': ({ player }) => ({ offer_response: refill(player, 'health') }),
  'do_offer_accept/energy/1/free': ({ player }) => ({
    offer_response: refusePaidRefill(player) ?? refill(player, 'energy'),
  }),
  'do_offer_accept/stamina/1/free': ({ player }) => ({
    offer_response: refusePaidRefill(player) ?? refill(player, 'stamina'),
  }),
});

export const vitalRecords = (player: Player): Vital[] =>
  (Object.keys(VITALS) as Kind[]).map((type) => {
    const { name, priceFor } = VITALS[type];
    const cost = priceFor(player);
    return { type, name, cost, target: `do_offer_accept/${type}/1${cost ? '' : '/free'}` };
  });

function refill(player: Player, kind: Kind) {
  const { name, priceFor, offer_id } = VITALS[kind];
  if (player[kind].secondsToNext() === 0) return refusal(`Your ${name} is already full.`);
  const cost = priceFor(player);
  const paid = payFavorPoints(player, cost);
  if (!paid.txn) return paid;
  player[kind].refill();
  return { txn: true, msg: `Your ${name} is full again.`, offer_id, cost, purchase_type: 'offer' as const };
}
