import { isEmpty, numberIn } from '../../views/server-values';
import type { InviteAnswer } from './answers';

/** Returns the width of a progress bar in percent. */
export const widthOf = (count: unknown, most: unknown): number =>
  numberIn(most) > 0 ? Math.min(100, Math.round((100 * numberIn(count)) / numberIn(most))) : 0;

/** Returns what the two progress bars show. A bar whose numbers are missing is left out. */
export function growthOf(answer: InviteAnswer) {
  const { hired_count, hired_max, friend_count, friend_max, max, invite_max } = answer;
  const hasFriends = !isEmpty(friend_count) && !isEmpty(max);
  return {
    hired: !isEmpty(hired_count) && { width: widthOf(hired_count, hired_max) },
    hired_full: numberIn(hired_max) > 0 && numberIn(hired_count) >= numberIn(hired_max),
    friends: hasFriends && { width: widthOf(friend_count, friend_max) },
    friends_full: hasFriends && numberIn(invite_max) > 0 && numberIn(friend_count) >= numberIn(invite_max),
  };
}
