import type { Feature } from '../../src/game/config/locked-features';
import { createEvent } from './events';
import { isLocked } from './gates';
import type { Player } from './player';

/** Numbers of things that players do. Quests, challenges and statistics count them. */
export interface ActionCounts {
  adventures: number;
  /** Items found on adventures. */
  finds: number;
  stars: number;
  /** Opponents defeated on adventures. */
  kills: number;
  /** Fights that the player started and won. */
  victories: number;
  energy: number;
  boosts: number;
  /** Attacks on other players' co-op bosses and on the world boss. */
  help: number;
  worldAttacks: number;
  /** Defeated bosses whose reward the player has collected. */
  bosses: number;
  raids: number;
  /** Players invited to the clan. */
  invites: number;
  gifts: number;
  sentBoosts: number;
  /** Allies' calls for help that the player answered. */
  answers: number;
  /** Finished battle royale matches. */
  matches: number;
  /** Battle royale matches that the player finished in the top three. */
  podiums: number;
  /** Opponents defeated in battle royale. */
  royaleKills: number;
  pinatas: number;
  /** Minigames played to the end. */
  minigames: number;
  /** Lottery tickets that won a prize. */
  lotteryPrizes: number;
}

/** Features report what a player has done with `countActions(player, { adventures: 1, energy: 5 })`. */
export const [onActions, countActions] = createEvent<[Player, Partial<ActionCounts>]>();

/** Feature that a player must have unlocked for each action. The others are open to everybody. */
const FEATURES: Partial<Record<keyof ActionCounts, Feature>> = {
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

const exhaustedChecks: { [D in keyof ActionCounts]?: (player: Player) => boolean } = {};

/** Registers a check for players who can't do any more of an action: limitAction('stars', hasMasteredAll). */
export function limitAction(action: keyof ActionCounts, isOver: (player: Player) => boolean): void {
  exhaustedChecks[action] = isOver;
}

/** Whether the player can do this now. Check it before giving them such a task. */
export function canDoAction(player: Player, action: keyof ActionCounts): boolean {
  const { [action]: feature } = FEATURES;
  return !(feature && isLocked(player, feature)) && !exhaustedChecks[action]?.(player);
}
