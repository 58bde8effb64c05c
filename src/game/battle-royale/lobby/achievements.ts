import { OrrinMobile } from '../../application';
import { flagIn, isEmpty, numberIn } from '../../views/server-values';
import type { RoyaleAchievement } from '../answers';

/** Returns the achievements sorted by value and formatted for the templates. The original list stays unchanged. */
export const sortedAchievements = (list: readonly RoyaleAchievement[]) =>
  [...list]
    .sort((one, other) => numberIn(one.value) - numberIn(other.value))
    .map(({ cash, exp, ...achievement }) => ({
      ...achievement,
      complete: flagIn(achievement.complete) ?? false,
      progress: Math.max(0, Math.min(100, Math.floor(numberIn(achievement.progress)))),
      cash: amountOf(cash),
      exp: amountOf(exp),
    }));
export type ShownAchievement = ReturnType<typeof sortedAchievements>[number];

const amountOf = (count: unknown): string | false =>
  !isEmpty(count) && String(OrrinMobile.formatNumber(numberIn(count)));

/** Returns the next three open achievements, with the hardest in the middle. */
export function nextThree(sorted: readonly ShownAchievement[]): ShownAchievement[] {
  const next = sorted.findIndex(({ complete }) => !complete);
  const start = Math.max(0, Math.min(next < 0 ? sorted.length : next, sorted.length - 3));
  const [first, second, third] = sorted.slice(start, start + 3);
  return [first, third, second].filter((achievement) => achievement !== undefined);
}
