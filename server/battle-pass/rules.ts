import { type ActionCounts, onActions } from '../world/actions';
import { createPeriodStore, DAY, SEASON } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import { announce } from '../world/notices';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { type Challenge, challengesFor, earnedBy } from './challenges';
import { type Reward, TIERS, type Tier } from './rewards';

/** Experience that each tier takes. */
export const TIER_EXPERIENCE = 200;
/** Price of unlocking the next tier in Favor Points. */
export const UNLOCK_PRICE = 15;
const PREMIUM_FROM = 10;

export type Side = keyof Tier;

/** Each player's progress this season. `taken` holds the collected rewards in the form "3/premium". */
export const passOf = createPeriodStore(SEASON, (_player: Player) => ({ experience: 0, taken: new Set<string>() }));

/** Number of actions that the player has done today for each challenge. */
export const actionsDoneBy = createPeriodStore(DAY, (_player: Player) => new Map<Challenge, number>());

export const isPremium = ({ level }: Player): boolean => level >= PREMIUM_FROM;

/** Returns the number of tiers that the player has completed. */
export const tiersDone = (player: Player): number =>
  Math.min(TIERS.length, Math.floor(passOf(player).experience / TIER_EXPERIENCE));

onActions((player, actions: Partial<ActionCounts>) => {
  // Don't disturb the tutorial.
  if (player.extraFields.ftue_key) return;
  const done = actionsDoneBy(player);
  for (const challenge of challengesFor(player)) {
    const before = done.get(challenge) ?? 0;
    const after = before + (actions[challenge.action] ?? 0);
    done.set(challenge, after);
    const [had, has] = [before, after].map((count) => Math.floor(count / challenge.times)) as [number, number];
    if (has === had) continue;
    announceNews(player, 78, { '%challenge%': challenge.title });
    addExperience(player, earnedBy(challenge, has) - earnedBy(challenge, had));
  }
});

function addExperience(player: Player, experience: number): void {
  const pass = passOf(player);
  const before = tiersDone(player);
  pass.experience = Math.min(TIERS.length * TIER_EXPERIENCE, pass.experience + experience);
  if (tiersDone(player) > before) announceNews(player, 76, { '%tier_id%': `${tiersDone(player)}` });
}

/**
 * Announces news of the battle pass. `kind` is the client's number for the regular pass. The next number is for the
 * premium pass.
 */
function announceNews(player: Player, kind: number, event_data_array: Record<string, string>): void {
  announce(player, { event_type_code: `${kind + Number(isPremium(player))}`, event_data_array });
}

export const hasTaken = (player: Player, tier: number, side: Side): boolean =>
  passOf(player).taken.has(`${tier}/${side}`);

/** Gives the player a reward and returns it, or the reason why that isn't possible. */
export function collect(player: Player, tier: number, side: Side): Reward | string {
  const reward = TIERS[tier - 1]?.[side];
  if (!reward || tier > tiersDone(player)) return "You haven't reached this tier yet.";
  if (side === 'premium' && !isPremium(player)) return `Premium rewards are for level ${PREMIUM_FROM} and above.`;
  if (hasTaken(player, tier, side)) return "You've already collected this reward.";
  passOf(player).taken.add(`${tier}/${side}`);
  reward.give(player);
  return reward;
}

/** Unlocks the next tier. Others are refused, so that a double tap doesn't pay for two. */
export function unlock(player: Player, tier: number): { txn: boolean; msg?: string } {
  if (tier !== tiersDone(player) + 1 || tier > TIERS.length) return refusal('You can only unlock the next tier.');
  const paid = payFavorPoints(player, UNLOCK_PRICE);
  if (paid.txn) passOf(player).experience = tier * TIER_EXPERIENCE;
  return paid;
}

whenVeteran((player) => {
  passOf(player).experience = 1900;
});
