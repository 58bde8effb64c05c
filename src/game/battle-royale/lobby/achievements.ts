import { OrrinMobile } from '../../application';
import { flagIn, isEmpty, numberIn } from '../../views/server-values';
import type { RoyaleAchievement } from '../answers';

/** By their value. The data that they came with stays as it was: it may be drawn again. */
export const achievementsIn = (list: readonly RoyaleAchievement[]) =>
  [...list]
    .sort((one, other) => numberIn(one.value) - numberIn(other.value))
    .map(({ cash, exp, ...achievement }) => ({
      ...achievement,
      complete: flagIn(achievement.complete) ?? false,
      progress: Math.max(0, Math.min(100, Math.floor(numberIn(achievement.progress)))),
      cash: amountOf(cash),
      exp: amountOf(exp),
    }));
export type ShownAchievement = ReturnType<typeof achievementsIn>[number];

const amountOf = (count: unknown): string | false =>
  !isEmpty(count) && String(OrrinMobile.formatNumber(numberIn(count)));

/** The next three to do. The one in the middle is the hardest. */
export function nextThree(sorted: readonly ShownAchievement[]): ShownAchievement[] {
  const next = sorted.findIndex(({ complete }) => !complete);
  const start = Math.max(0, Math.min(next < 0 ? sorted.length : next, sorted.length - 3));
  const [first, second, third] = sorted.slice(start, start + 3);
  return [first, third, second].filter((achievement) => achievement !== undefined);
}
