// Berserker Boosts: a player offers one to the clan, and the first allies to accept it get stronger for a while.
import { createStore } from '../world';
import { countActions } from '../world/actions';
import { createPeriodStore, DAY, HOUR, now } from '../world/clock';
import type { Player } from '../world/player';

const DURATION = HOUR;
/** Additional attack in percent. */
const BONUS = 5;
const MAX_TAKERS = 20;

/** Each player's offer of today. Neighbours make one automatically, for players who have them in their Inner Circle. */
const offers = createPeriodStore(DAY, ({ isNeighbour }: Player) => ({
  isOpen: isNeighbour,
  since: now(),
  takers: new Set<Player>(),
}));
const berserkerStates = createStore((_player: Player) => ({ until: 0 }));

/** Offers a boost to the clan. Returns false if the player has already done so today. */
export function offerBerserkerBoost(player: Player): boolean {
  const offer = offers(player);
  const isFirst = !offer.isOpen;
  if (isFirst) Object.assign(offer, { isOpen: true, since: now() });
  return isFirst;
}
/** Returns the time of the player's offer. */
export const offerOf = (player: Player): number => offers(player).since;
export const hasOfferedBerserkerBoost = (player: Player): boolean => offers(player).isOpen;

/** Returns the allies whose boost the player can still accept. */
export const berserkerOffersFor = (player: Player): Player[] =>
  [...player.allies].filter((ally) => {
    const { isOpen, takers } = offers(ally);
    const isForPlayer = !ally.isNeighbour || player.circle.has(ally);
    return isOpen && isForPlayer && !takers.has(player) && takers.size < MAX_TAKERS;
  });

export const berserkerSecondsLeft = (player: Player): number => Math.max(0, berserkerStates(player).until - now());
export const berserkerBonus = (player: Player): number => (berserkerSecondsLeft(player) ? BONUS : 0);

/** Accepts an ally's boost. Returns the reason if that isn't possible. */
export function acceptBerserkerBoost(player: Player, from: number): string | undefined {
  const ally = berserkerOffersFor(player).find(({ id }) => id === from);
  if (!ally) return 'This boost is no longer available.';
  if (berserkerSecondsLeft(player)) return "You're already using a Berserker Boost. Keep this one for later.";
  offers(ally).takers.add(player);
  berserkerStates(player).until = now() + DURATION;
  countActions(player, { boosts: 1 });
  return undefined;
}
