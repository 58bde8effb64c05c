import { listOf, numberIn } from '../../views/server-values';
import type { OfferedItem, Offers } from './answers';

export type OfferGroup = 'limited_qty' | 'limited_time' | 'remaining';

/** Sorts the offers into the sections of the page. Each section keeps the server's order. */
export function groupOffers(items: Offers['items']): Record<OfferGroup, OfferedItem[]> {
  const groups: Record<OfferGroup, OfferedItem[]> = { limited_qty: [], limited_time: [], remaining: [] };
  for (const item of listOf(items)) groups[groupOf(item)].push(item);
  return groups;
}

/** Offers with an end time are only listed as limited-time offers if the server sends a discount of 0. */
function groupOf({ exp, save, rem }: OfferedItem): OfferGroup {
  if (exp && save !== undefined && save !== null && numberIn(save) <= 0) return 'limited_time';
  return rem === undefined || rem === null ? 'remaining' : 'limited_qty';
}
