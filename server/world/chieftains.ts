import { DAY, HOUR, MINUTE, now } from './clock';
import { escapeHtml } from './escape-html';
import { createStore, type World, whenWelcomed } from './index';
import type { Player } from './player';
import { whenVeteran } from './veterans';

/** The places for elite chieftains: friends who strengthen the player for some days. */
export const CHIEFTAIN_PLACES = ['Elite Purse', 'Elite Attack', 'Elite Defense', 'Elite Ship', 'Elite Hearth'];
/** Index of the place whose chieftain also strengthens the player's attack or defence. */
const FIGHTING_PLACES = { attack: 1, defence: 2 };
/** Bonus from one chieftain. */
const BONUS_PERCENT = 5;
const CONTRACT_TIME = 3 * DAY;
const CALL_COOLDOWN = HOUR;
const ARRIVAL_TIME = MINUTE;

export interface Chieftain {
  friend: Player;
  /** Seconds since 1970. */
  until: number;
  isOff: boolean;
}

const chieftainStates = createStore((_player: Player) => ({
  places: CHIEFTAIN_PLACES.map((): Chieftain | undefined => undefined),
  /** When the player last called for chieftains, in seconds since 1970. */
  calledAt: 0,
  /** The neighbour who is answering that call. */
  arriving: undefined as Player | undefined,
}));

/** Returns the player's elite chieftains by place, without those whose time is over. */
export function chieftainsOf(player: Player): (Chieftain | undefined)[] {
  const state = chieftainStates(player);
  const { places, arriving, calledAt } = state;
  if (arriving && calledAt + ARRIVAL_TIME <= now()) {
    state.arriving = undefined;
    fillFreePlace(player, arriving, calledAt + ARRIVAL_TIME);
  }
  for (const [place, chieftain] of places.entries()) {
    if (chieftain && chieftain.until <= now()) places[place] = undefined;
  }
  return places;
}

/** Makes the friend an elite chieftain of the player. Returns the reason if that isn't possible. */
export function addChieftain(player: Player, friend: Player): string | undefined {
  if (friend === player) return "You can't be your own chieftain.";
  const places = chieftainsOf(player);
  if (places.some((chieftain) => chieftain?.friend === friend))
    return `You're already one of ${escapeHtml(player.name)}'s chieftains.`;
  if (places.every(Boolean)) return `${escapeHtml(player.name)} doesn't need any more chieftains.`;
  fillFreePlace(player, friend, now());
  return undefined;
}

function fillFreePlace(player: Player, friend: Player, since: number): void {
  const { places } = chieftainStates(player);
  const free = places.indexOf(undefined);
  if (free >= 0) places[free] = { friend, until: since + CONTRACT_TIME, isOff: false };
}

/**
 * Calls for elite chieftains. Allies see the call in their feed, and a neighbour comes after a minute. Returns the
 * reason if the player can't call now.
 */
export function callForChieftains({ neighbours }: World, player: Player): string | undefined {
  const places = chieftainsOf(player);
  const state = chieftainStates(player);
  if (places.every(Boolean)) return 'You already have all the Elite Chieftains you need.';
  if (state.calledAt + CALL_COOLDOWN > now()) return 'You can call for chieftains once an hour.';
  const isHere = (friend: Player) => places.some((chieftain) => chieftain?.friend === friend);
  state.arriving = [...player.allies, ...neighbours].find((friend) => friend.isNeighbour && !isHere(friend));
  state.calledAt = now();
  return undefined;
}

/** Returns the time of the player's call if it is less than a day old and the friend can still answer it. */
export function openCallTime(player: Player, friend: Player): number | undefined {
  const places = chieftainsOf(player);
  const isWanted = !places.every(Boolean) && !places.some((chieftain) => chieftain?.friend === friend);
  const { calledAt } = chieftainStates(player);
  return isWanted && calledAt + DAY > now() ? calledAt : undefined;
}

/** Switches a chieftain's bonus off or on again. Returns false if the place is free. */
export function toggleChieftain(player: Player, place: number): boolean {
  const chieftain = chieftainsOf(player)[place];
  if (chieftain) chieftain.isOff = !chieftain.isOff;
  return Boolean(chieftain);
}

export const fighterOf = (player: Player, side: keyof typeof FIGHTING_PLACES): Chieftain | undefined =>
  chieftainsOf(player)[FIGHTING_PLACES[side]];
export const isActive = (chieftain: Chieftain | undefined): boolean => chieftain?.isOff === false;
/** Extra coins from adventures, in percent. */
export const purseBonus = (player: Player): number => BONUS_PERCENT * chieftainsOf(player).filter(isActive).length;
/** Extra attack or defence in fights, in percent. */
export const fightBonus = (player: Player, side: keyof typeof FIGHTING_PLACES): number =>
  isActive(fighterOf(player, side)) ? BONUS_PERCENT : 0;

whenWelcomed((player) => {
  const [friend] = player.allies;
  if (friend) fillFreePlace(player, friend, now());
});

whenVeteran((player, { allies }) => {
  for (const ally of allies.slice(0, CHIEFTAIN_PLACES.length)) addChieftain(player, ally);
});
