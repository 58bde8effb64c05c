import { type ActionCounts, onActions } from '../world/actions';
import { createPeriodStore, DAY, SEASON } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import { announce } from '../world/notices';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { type Challenge, challengesFor, earnedBy } from './challenges';
import { type Reward, TIERS, type Tier } from './rewards';

/** Experience that a tier takes. */
export const TIER = 200;
/** Favor points for what is missing to the next one. */
export const UNLOCK = 15;
const PREMIUM_FROM = 10;

export type Side = keyof Tier;

/** `taken` are the rewards: "3/premium". */
export const passOf = createPeriodStore(SEASON, (_player: Player) => ({ experience: 0, taken: new Set<string>() }));

/** What was done today for each challenge. */
export const doneBy = createPeriodStore(DAY, (_player: Player) => new Map<Challenge, number>());

export const isPremium = ({ level }: Player): boolean => level >= PREMIUM_FROM;

/** How many tiers the player has behind them. */
export const tiersDone = (player: Player): number =>
  Math.min(TIERS.length, Math.floor(passOf(player).experience / TIER));

onActions((player, deeds: Partial<ActionCounts>) => {
  // Beginners are told of nothing but their next step.
  if (player.extraFields.ftue_key) return;
  const done = doneBy(player);
  for (const challenge of challengesFor(player)) {
    const before = done.get(challenge) ?? 0;
    const after = before + (deeds[challenge.deed] ?? 0);
    done.set(challenge, after);
    const [had, has] = [before, after].map((count) => Math.floor(count / challenge.times)) as [number, number];
    if (has === had) continue;
    tell(player, 78, { '%challenge%': challenge.title });
    gain(player, earnedBy(challenge, has) - earnedBy(challenge, had));
  }
});

function gain(player: Player, experience: number): void {
  const pass = passOf(player);
  const before = tiersDone(player);
  pass.experience = Math.min(TIERS.length * TIER, pass.experience + experience);
  if (tiersDone(player) > before) tell(player, 76, { '%tier_id%': `${tiersDone(player)}` });
}

/** Each kind of news has a number for the regular pass, and the next one for the premium pass. */
function tell(player: Player, kind: number, event_data_array: Record<string, string>): void {
  announce(player, { event_type_code: `${kind + Number(isPremium(player))}`, event_data_array });
}

export const hasTaken = (player: Player, tier: number, side: Side): boolean =>
  passOf(player).taken.has(`${tier}/${side}`);

/** What a player gets who may have it now, or why not. */
export function collect(player: Player, tier: number, side: Side): Reward | string {
  const reward = TIERS[tier - 1]?.[side];
  if (!reward || tier > tiersDone(player)) return 'You are not there yet.';
  if (side === 'premium' && !isPremium(player)) return `Premium rewards are for level ${PREMIUM_FROM} and above.`;
  if (hasTaken(player, tier, side)) return 'You have that already.';
  passOf(player).taken.add(`${tier}/${side}`);
  reward.give(player);
  return reward;
}

/** Only the one that is under way, so that no tap pays for two. */
export function unlock(player: Player, tier: number): { txn: boolean; msg?: string } {
  if (tier !== tiersDone(player) + 1 || tier > TIERS.length) return refusal('That tier is yours already.');
  const paid = payFavorPoints(player, UNLOCK);
  if (paid.txn) passOf(player).experience = tier * TIER;
  return paid;
}

whenVeteran((player) => {
  passOf(player).experience = 1900;
});
