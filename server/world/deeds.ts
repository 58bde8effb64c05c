import type { Feature } from '../../src/game/config/locked-features';
import { isLocked } from './gates';
import { listeners } from './listeners';
import type { Player } from './player';

/** What players do and others count. Spent energy is a deed too. */
export interface Deeds {
  adventures: number;
  /** Items found on them. */
  finds: number;
  stars: number;
  /** Who stood in the way there. */
  kills: number;
  /** Fights that the player began and won. */
  victories: number;
  energy: number;
  boosts: number;
  /** Attacks on the coop bosses of others, and on the world boss. */
  help: number;
  worldAttacks: number;
  /** Dead bosses that the player was paid for. */
  bosses: number;
  raids: number;
  /** Players who were asked to join the clan. */
  invites: number;
  gifts: number;
  sentBoosts: number;
  /** Calls of allies that were answered. */
  answers: number;
  /** Battle royale: matches that have ended, those among whose last three the player was, and who fell to them. */
  matches: number;
  podiums: number;
  royaleKills: number;
  pinatas: number;
  /** Minigames that were played to their end. */
  minigames: number;
  /** Lottery tickets that turned out to have won something. */
  lotteryPrizes: number;
}

/** The rules of each feature say what was done: `countDeeds(player, { adventures: 1, energy: 5 })`. */
export const [whenDone, countDeeds] = listeners<[Player, Partial<Deeds>]>();

/** Which feature each is done in. Without one it is open to everybody. */
const FEATURES: Partial<Record<keyof Deeds, Feature>> = {
  boosts: 'boosts',
  help: 'boss',
  worldAttacks: 'boss',
  bosses: 'boss',
  raids: 'boss',
  invites: 'mob',
  gifts: 'gifts',
  sentBoosts: 'boosts',
  answers: 'news',
  matches: 'battle_royale',
  podiums: 'battle_royale',
  royaleKills: 'battle_royale',
  pinatas: 'battle_royale',
  minigames: 'challenges',
  lotteryPrizes: 'lottery',
};

const ends: { [D in keyof Deeds]?: (player: Player) => boolean } = {};

/** For what some players have no more of: endsWhen('stars', hasMasteredAll). */
export function endsWhen(deed: keyof Deeds, isOver: (player: Player) => boolean): void {
  ends[deed] = isOver;
}

/** Nobody is asked for what they can't do. */
export function canDo(player: Player, deed: keyof Deeds): boolean {
  const { [deed]: feature } = FEATURES;
  return !(feature && isLocked(player, feature)) && !ends[deed]?.(player);
}
