import { DAY, HOUR, MINUTE, now } from './clock';
import { keep, type World, whenWelcomed } from './index';
import type { Player } from './player';

/** What the places are called. */
export const PLACES = ['Elite Purse', 'Elite Attack', 'Elite Defense', 'Elite Ship', 'Elite Hearth'];
/** From these places they also fight along. */
const FIGHTERS = { attack: 1, defence: 2 };
/** What each brings, in percent. */
const BONUS = 5;
const STAY = 3 * DAY;
const REST = HOUR;
const WAY = MINUTE;

export interface Chieftain {
  friend: Player;
  /** Seconds since 1970. */
  until: number;
  isOff: boolean;
}

const circles = keep((_player: Player) => ({
  places: PLACES.map((): Chieftain | undefined => undefined),
  /** When the player called last, and who has heard it. */
  called: 0,
  coming: undefined as Player | undefined,
}));

/** Friends who stand by the player for some days, by place. */
export function chieftainsOf(player: Player): (Chieftain | undefined)[] {
  const circle = circles(player);
  const { places, coming, called } = circle;
  if (coming && called + WAY <= now()) {
    circle.coming = undefined;
    take(player, coming, called + WAY);
  }
  for (const [place, chieftain] of places.entries()) {
    if (chieftain && chieftain.until <= now()) places[place] = undefined;
  }
  return places;
}

/** Somebody takes the next free place. Says what is in the way, if anything is. */
export function stand(player: Player, friend: Player): string | undefined {
  if (friend === player) return 'You stand by yourself already.';
  const places = chieftainsOf(player);
  if (places.some((chieftain) => chieftain?.friend === friend)) return `You stand by ${player.name} already.`;
  if (places.every(Boolean)) return `${player.name} has no place left at the fire.`;
  take(player, friend, now());
  return undefined;
}

function take(player: Player, friend: Player, since: number): void {
  const { places } = circles(player);
  const free = places.indexOf(undefined);
  if (free >= 0) places[free] = { friend, until: since + STAY, isOff: false };
}

/** Asks the player's allies. A neighbour comes after a while; other players see the call. Says why nobody will, if that is so. */
export function call({ neighbours }: World, player: Player): string | undefined {
  const places = chieftainsOf(player);
  const circle = circles(player);
  if (places.every(Boolean)) return 'All places at your fire are taken.';
  if (circle.called + REST > now()) return 'They heard you the first time. Call again in an hour.';
  const isHere = (friend: Player) => places.some((chieftain) => chieftain?.friend === friend);
  circle.coming = [...player.allies, ...neighbours].find((friend) => friend.isNeighbour && !isHere(friend));
  circle.called = now();
  return undefined;
}

/** When the player called last, while there is still a place for this friend. */
export function callFor(player: Player, friend: Player): number | undefined {
  const places = chieftainsOf(player);
  const isWanted = !places.every(Boolean) && !places.some((chieftain) => chieftain?.friend === friend);
  const { called } = circles(player);
  return isWanted && called + DAY > now() ? called : undefined;
}

/** Off or on again. False where nobody stands. */
export function toggle(player: Player, place: number): boolean {
  const chieftain = chieftainsOf(player)[place];
  if (chieftain) chieftain.isOff = !chieftain.isOff;
  return Boolean(chieftain);
}

export const fighterOf = (player: Player, side: keyof typeof FIGHTERS): Chieftain | undefined =>
  chieftainsOf(player)[FIGHTERS[side]];
export const isOn = (chieftain: Chieftain | undefined): boolean => chieftain?.isOff === false;
/** In percent, for the coins of adventures. */
export const purseBonus = (player: Player): number => BONUS * chieftainsOf(player).filter(isOn).length;
/** In percent, for the strength in fights. */
export const fightBonus = (player: Player, side: keyof typeof FIGHTERS): number =>
  isOn(fighterOf(player, side)) ? BONUS : 0;

whenWelcomed((player) => {
  const [friend] = player.allies;
  if (friend) take(player, friend, now());
});
