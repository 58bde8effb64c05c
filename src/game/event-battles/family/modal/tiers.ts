import { listOf, numberIn } from '../../../views/reading';
import type { RewardTier } from '../../answers';
import { ribbonOf } from '../feed/board';

/** For `{{> wars_rewards_item_template}}`: a tier is for one place, or for all from the one before it on. */
export function tiersOf(rewards: RewardTier[] | undefined): (RewardTier & { src?: string; places: string })[] {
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
