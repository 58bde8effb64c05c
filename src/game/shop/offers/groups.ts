import { listOf, numberIn } from '../../views/server-values';
import type { OfferedItem, Offers } from './answers';

export type Group = 'limited_qty' | 'limited_time' | 'remaining';

/** In the server's order. */
export function sortOffers(items: Offers['items']): Record<Group, OfferedItem[]> {
  const groups: Record<Group, OfferedItem[]> = { limited_qty: [], limited_time: [], remaining: [] };
  for (const item of listOf(items)) groups[groupOf(item)].push(item);
  return groups;
}

/** What ends may be limited in number, too. It is on sale unless the server says that it isn't reduced. */
function groupOf({ exp, save, rem }: OfferedItem): Group {
  if (exp && save !== undefined && save !== null && numberIn(save) <= 0) return 'limited_time';
  return rem === undefined || rem === null ? 'remaining' : 'limited_qty';
}
