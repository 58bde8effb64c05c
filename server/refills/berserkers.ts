// Who offers it makes their whole clan stronger for a while, or those who are quick.
import { createStore } from '../world';
import { countActions } from '../world/actions';
import { createPeriodStore, DAY, HOUR, now } from '../world/clock';
import type { Player } from '../world/player';

const LASTS = HOUR;
/** In percent, for attacks. */
const BONUS = 5;
const PLACES = 20;

/** One a day. Neighbours offer it to whoever has a place for them at the fire. */
const offers = createPeriodStore(DAY, ({ isNeighbour }: Player) => ({
  isOpen: isNeighbour,
  since: now(),
  takers: new Set<Player>(),
}));
const rage = createStore((_player: Player) => ({ until: 0 }));

/** False for a second one that day. */
export function offerRage(player: Player): boolean {
  const offer = offers(player);
  const isFirst = !offer.isOpen;
  if (isFirst) Object.assign(offer, { isOpen: true, since: now() });
  return isFirst;
}
/** When it was made. */
export const offerOf = (player: Player): number => offers(player).since;
export const hasOfferedRage = (player: Player): boolean => offers(player).isOpen;

/** The allies whose offer still has a place for the player. */
export const berserkersFor = (player: Player): Player[] =>
  [...player.allies].filter((ally) => {
    const { isOpen, takers } = offers(ally);
    const isMeant = !ally.isNeighbour || player.circle.has(ally);
    return isOpen && isMeant && !takers.has(player) && takers.size < PLACES;
  });

export const rageLeft = (player: Player): number => Math.max(0, rage(player).until - now());
export const rageBonus = (player: Player): number => (rageLeft(player) ? BONUS : 0);

/** Says why not, if so. */
export function goBerserk(player: Player, from: number): string | undefined {
  const ally = berserkersFor(player).find(({ id }) => id === from);
  if (!ally) return 'Nobody offers that any more.';
  if (rageLeft(player)) return 'You are angry enough. This one will keep.';
  offers(ally).takers.add(player);
  rage(player).until = now() + LASTS;
  countActions(player, { boosts: 1 });
  return undefined;
}
