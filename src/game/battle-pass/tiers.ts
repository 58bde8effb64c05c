import { OrrinMobile } from '../application';
import { flagIn, listOf, type Numeric } from '../views/server-values';
import type { BattlePassAnswer, Reward, Tier } from './answers';

/** Tells whether an answer contains a season. If not, there is no battle pass at the moment. */
export const hasSeason = ({ event_info, tiers, challenge_data }: Partial<BattlePassAnswer>) =>
  Boolean(event_info || tiers || challenge_data);

/** Returns the template variables of the season's header. The progress bar has no marks at its two ends. */
export const seasonVars = (pass: BattlePassAnswer): BattlePassAnswer & { marks: Numeric[] } => ({
  ...pass,
  curr_xp_progress: OrrinMobile.commaSplitNumber(pass.curr_xp_progress),
  max_xp_progress: OrrinMobile.commaSplitNumber(pass.max_xp_progress),
  marks: listOf(pass.tier_percent).filter((percent) => Number(percent) > 0 && Number(percent) < 100),
});

const SIDES = ['premium', 'regular'] as const;
export type Side = (typeof SIDES)[number];

const isSameTier = (one: unknown, other: unknown): boolean => Number(one) === Number(other);

/**
 * Returns the tier that the list scrolls to: the last completed one if it has a reward to collect or if the pass is
 * complete, otherwise the current one.
 */
export function tierToShow({ tiers, prev_tier, curr_tier, is_all_complete, is_premium }: BattlePassAnswer): number {
  const reached = listOf(tiers).find(({ tier }) => isSameTier(tier, prev_tier));
  if (!reached) return Number(curr_tier);
  const hasReward =
    flagIn(reached.regular?.can_collect) || (flagIn(is_premium) && flagIn(reached.premium?.can_collect));
  return Number(flagIn(is_all_complete) || hasReward ? prev_tier : curr_tier);
}

export function tierVars(row: Tier, pass: BattlePassAnswer): object {
  const { tier, tier_title, progress_percent } = row;
  const is_complete = flagIn(row.is_complete);
  const is_current = isSameTier(tier, pass.curr_tier) && !is_complete;
  return {
    tier,
    tier_title: tier_title ?? tier,
    progress_percent,
    is_complete,
    is_current,
    is_previous: isSameTier(tier, pass.prev_tier) && !flagIn(pass.is_all_complete),
    is_recent_unlock: flagIn(row.is_recent_unlock),
    can_unlock: is_current && flagIn(pass.is_active),
    rewards: SIDES.map((side) => rewardVars(row[side], side, tier)),
  };
}

function rewardVars(reward: Reward | undefined, side: Side, tier: Tier['tier']): object {
  if (!reward) return { side };
  const { title, images, info_modal_lang, att, def } = reward;
  const can_collect = flagIn(reward.can_collect);
  const has_collected = flagIn(reward.has_collected);
  return {
    side,
    tier,
    premium: Number(side === 'premium'),
    title,
    images: listOf(images),
    info: flagIn(reward.needs_info_modal) && info_modal_lang,
    has_values: att !== undefined && att !== null,
    att: `${att}`,
    def: `${def ?? 0}`,
    can_collect,
    has_collected,
    is_locked: !can_collect && !has_collected,
  };
}
