import type { RefillKind, RefillQuote } from '../../src/game/cards/refills/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { boostRecords, secondsToNext } from './boosts';

/** Price of a refill in Favor Points. */
const PRICE = 10;
/** Refills are free for players below this level. */
const FIRST_PAID_LEVEL = 10;

/** Open offers of refills, by id, with the meter that each one refills. */
const offers = createStore((_player: Player) => ({ open: new Map<string, RefillKind>(), next: 1 }));

export const meters = answers({
  'do_get_energy_cost_and_boosts/': ({ player }) => quote(player, 'energy'),
  'do_get_stamina_cost_and_boosts/': ({ player }) => quote(player, 'stamina'),
  'do_get_energy_cost/': ({ player }) => ({ ...offer(player, 'energy'), en_curr: player.energy.secondsToNext() }),
  'do_get_stamina_cost/': ({ player }) => ({ ...offer(player, 'stamina'), st_curr: player.stamina.secondsToNext() }),
  'do_offer_accept/:offer/:count': ({ player }, id) => ({ offer_response: accept(player, id) }),
  // Sent by pages that offer the refill for free.
  'do_offer_accept/:offer/:count/:free': ({ player }, id) => ({
    offer_response: refusePaidRefill(player) ?? accept(player, id),
  }),
});

const isFree = ({ level }: Player): boolean => level < FIRST_PAID_LEVEL;

/**
 * Refuses a refill that isn't free any more, although the page has offered it for free: the player may have reached a
 * higher level on another device.
 */
export const refusePaidRefill = (player: Player) =>
  isFree(player) ? undefined : refusal(`Refills are only free below level ${FIRST_PAID_LEVEL}.`);

/** Returns the price of a refill, which is the same on all screens. */
export const refillPrice = (player: Player): number => (isFree(player) ? 0 : PRICE);

const quote = (player: Player, kind: RefillKind): RefillQuote => ({
  cost: { cost: PRICE },
  free_refill: isFree(player),
  show_tips: true,
  boosts: { [kind]: boostRecords(player, kind), [`${kind}_blocked`]: secondsToNext(player, kind) > 0 },
});

function offer(player: Player, kind: RefillKind): { oid: string; cost: number } {
  const { open, next } = offers(player);
  offers(player).next += 1;
  open.set(String(next), kind);
  return { oid: String(next), cost: PRICE };
}

function accept(player: Player, id: string): { txn: boolean; msg?: string } {
  const { open } = offers(player);
  // Each offer can be accepted once, even if the request is repeated.
  const kind = open.get(id);
  if (!kind) return refusal('This offer is no longer available.');
  if (player[kind].secondsToNext() === 0) return refusal(`Your ${NAMES[kind]} is too high to accept this offer.`);
  const paid = payFavorPoints(player, refillPrice(player));
  if (!paid.txn) return paid;
  open.delete(id);
  player[kind].refill();
  return paid;
}

const NAMES = { energy: 'Energy', stamina: 'Stamina' };
