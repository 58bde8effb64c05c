import { pathSegment } from '../application/navigation/router-requests';
import type { Numeric } from '../views/server-values';

/** Returns the path of a request with these ids, or undefined if one is missing. The ids of items are names. */
export function pathOf<O extends string>(
  operation: O,
  ...ids: (Numeric | null | undefined)[]
): `${O}/${string}` | undefined {
  const pieces = ids.map((id) => pathSegment(`${id ?? ''}`));
  return pieces.includes(undefined) ? undefined : `${operation}/${pieces.join('/')}`;
}
