import { answers } from '../answers';
import { keep } from '../world';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { boostRecords, restOf } from './boosts';

/** Favor points. */
const PRICE = 10;
/** Players below this level refill for nothing. */
const PAYS_FROM = 10;

/** The refills that the player was offered and hasn't taken. */
const offers = keep((_player: Player) => ({ open: new Set<string>(), next: 1 }));

export const energy = answers({
  'do_get_energy_cost_and_boosts/': ({ player }) => ({
    cost: { cost: PRICE },
    free_refill: isFree(player),
    show_tips: true,
    can_do_challenge: false,
    boosts: { energy: boostRecords(player, 'energy'), energy_blocked: restOf(player, 'energy') > 0 },
  }),
  'do_get_energy_cost/': ({ player }) => ({ oid: offer(player), cost: PRICE, en_curr: player.energy.next() }),
  'do_offer_accept/:offer/:count': ({ player }, id) => ({ offer_response: accept(player, id) }),
  'do_offer_accept/:offer/:count/:free': ({ player }, id) => ({ offer_response: accept(player, id) }),
});

const isFree = ({ level }: Player): boolean => level < PAYS_FROM;

function offer(player: Player): string {
  const { open, next } = offers(player);
  offers(player).next += 1;
  open.add(String(next));
  return String(next);
}

function accept(player: Player, id: string): { txn: boolean; msg?: string } {
  const { open } = offers(player);
  if (player.energy.next() === 0) return { txn: false, msg: 'Your Energy is too high to accept this offer.' };
  // Each is good for one refill, however often it is sent.
  if (!open.has(id)) return { txn: false, msg: 'This offer is gone.' };
  const paid = payFavorPoints(player, isFree(player) ? 0 : PRICE);
  if (!paid.txn) return paid;
  open.delete(id);
  player.energy.refill();
  return paid;
}
