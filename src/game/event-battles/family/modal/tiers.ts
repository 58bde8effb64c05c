import { listOf, numberIn } from '../../../views/server-values';
import type { RewardTier } from '../../answers';
import { ribbonOf } from '../feed/board';

/** Prepares rewards for `{{> wars_rewards_item_template}}`. Each tier covers the places after the tier before it. */
export function rewardTiersOf(rewards: RewardTier[] | undefined): (RewardTier & { src?: string; places: string })[] {
  let next = 1;
  return listOf(rewards).map((tier) => {
    const first = next;
    const last = numberIn(tier.rank);
    next = last + 1;
    const isOne = first === last;
    return {
      ...tier,
      fp: numberIn(tier.fp) || undefined,
      src: isOne ? ribbonOf(last) : undefined,
      places: isOne ? `${last}` : `${first} - ${last}`,
    };
  });
}
