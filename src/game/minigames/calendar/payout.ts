import { type Amount, gain } from '../../shell';
import { isEmpty, listOf, numberIn } from '../../views/server-values';
import type { ClearBonus, DoorResponse } from './answers';

/** Returns the prize behind a door, including the bonus if it was the last one. */
export function payoutOf({ payout, clear_payout }: DoorResponse) {
  const bonus = isEmpty(clear_payout) ? undefined : (clear_payout as ClearBonus);
  const sum = (field: 'cash' | 'xp') => numberIn(payout?.[field]) + numberIn(bonus?.[field]);
  const hasCash = !Number.isNaN(Number.parseFloat(String(payout?.cash)));
  const gains: Amount[] = [...(hasCash ? [gain('coin', sum('cash'))] : []), gain('other', sum('xp'), 'XP')];
  const [item] = listOf(bonus?.items);
  return { isClear: bonus !== undefined, gains, item };
}
